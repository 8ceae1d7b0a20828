using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Norvi.Engine;

/// <summary>Draws into memory and puts the picture into the window, where no graphics card helps.</summary>
internal sealed unsafe class SoftwareSurface(SDL_Window* window) : IWindowSurface
{
    private SKSurface? surface;
    private SDL_Surface* pixels;

    public void Draw(int width, int height, Action<SKCanvas> paint)
    {
        if (surface is null || pixels->w != width || pixels->h != height) Fit(width, height);
        paint(surface!.Canvas);
        var inWindow = SDL_GetWindowSurface(window);
        if (inWindow is null || !SDL_BlitSurface(pixels, null, inWindow, null) || !SDL_UpdateWindowSurface(window))
            throw new InvalidOperationException($"The window takes no picture: {SDL_GetError()}");
    }

    public void Dispose()
    {
        surface?.Dispose();
        if (pixels is not null) SDL_DestroySurface(pixels);
        surface = null;
        pixels = null;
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
