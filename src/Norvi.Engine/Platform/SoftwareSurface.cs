using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Norvi.Engine;

/// <summary>Draws with the processor, where no graphics card helps, and hands the window only what has changed.</summary>
internal sealed unsafe class SoftwareSurface(SDL_Window* window) : IWindowSurface
{
    /// <summary>The layout that windows have nearly everywhere. Such a window is drawn into directly.</summary>
    private const SDL_PixelFormat Usual = SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888;

    private SKSurface? surface;
    private (nint Pixels, int Width, int Height) madeFor;

    /// <summary>The picture, where the window has another layout and gets a converted copy.</summary>
    private SDL_Surface* aside;

    public void Draw(int width, int height, PaintFrame paint)
    {
        var inWindow = SDL_GetWindowSurface(window);
        if (inWindow is null) throw Refusal();
        var fits = surface is not null && madeFor == (inWindow->pixels, inWindow->w, inWindow->h);
        if (!fits) Fit(inWindow);
        // While a resize is on its way the window has another size than the scene, and the picture is no use for the next one.
        var isSceneSize = inWindow->w == width && inWindow->h == height;
        var painted = paint(surface!.Canvas, holdsLastPicture: fits && isSceneSize);
        if (!(isSceneSize ? Show(inWindow, painted) : Show(inWindow, [SKRectI.Create(inWindow->w, inWindow->h)]))) throw Refusal();
    }

    public void Dispose()
    {
        surface?.Dispose();
        if (aside is not null) SDL_DestroySurface(aside);
        surface = null;
        aside = null;
    }

    private static InvalidOperationException Refusal() => new($"The window takes no picture: {SDL_GetError()}");

    private bool Show(SDL_Surface* inWindow, IReadOnlyList<SKRectI> painted)
    {
        var areas = stackalloc SDL_Rect[painted.Count];
        for (var index = 0; index < painted.Count; index++)
        {
            var area = painted[index];
            var target = areas[index] = new SDL_Rect { x = area.Left, y = area.Top, w = area.Width, h = area.Height };
            if (aside is not null && !SDL_BlitSurface(aside, &areas[index], inWindow, &target)) return false;
        }
        return painted.Count == 0 || SDL_UpdateWindowSurfaceRects(window, areas, painted.Count);
    }

    private void Fit(SDL_Surface* inWindow)
    {
        Dispose();
        var target = inWindow->format == Usual ? inWindow : aside = SDL_CreateSurface(inWindow->w, inWindow->h, Usual);
        if (target is null) throw Refusal();
        surface = SKSurface.Create(new SKImageInfo(target->w, target->h, SKColorType.Bgra8888, SKAlphaType.Premul), target->pixels, target->pitch);
        madeFor = (inWindow->pixels, inWindow->w, inWindow->h);
    }
}
