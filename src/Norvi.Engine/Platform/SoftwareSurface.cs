using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Norvi.Engine;

/// <summary>Draws into memory and puts what has changed into the window, where no graphics card helps.</summary>
internal sealed unsafe class SoftwareSurface(SDL_Window* window) : IWindowSurface
{
    private SKSurface? surface;
    private SDL_Surface* pixels;

    public void Draw(int width, int height, PaintFrame paint)
    {
        var fits = surface is not null && pixels->w == width && pixels->h == height;
        if (!fits) Fit(width, height);
        var painted = paint(surface!.Canvas, holdsLastPicture: fits);
        if (painted.Count > 0 && !Show(painted)) throw new InvalidOperationException($"The window takes no picture: {SDL_GetError()}");
    }

    public void Dispose()
    {
        surface?.Dispose();
        if (pixels is not null) SDL_DestroySurface(pixels);
        surface = null;
        pixels = null;
    }

    private bool Show(IReadOnlyList<SKRectI> painted)
    {
        var inWindow = SDL_GetWindowSurface(window);
        if (inWindow is null) return false;
        var areas = stackalloc SDL_Rect[painted.Count];
        for (var index = 0; index < painted.Count; index++)
        {
            var area = painted[index];
            var target = areas[index] = new SDL_Rect { x = area.Left, y = area.Top, w = area.Width, h = area.Height };
            if (!SDL_BlitSurface(pixels, &areas[index], inWindow, &target)) return false;
        }
        return SDL_UpdateWindowSurfaceRects(window, areas, painted.Count);
    }

    private void Fit(int width, int height)
    {
        Dispose();
        // The layout that windows have nearly everywhere, so that the copy is a plain one.
        pixels = SDL_CreateSurface(width, height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888);
        if (pixels is null) throw new InvalidOperationException($"No memory for the window's picture: {SDL_GetError()}");
        surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul), pixels->pixels, pixels->pitch);
    }
}
