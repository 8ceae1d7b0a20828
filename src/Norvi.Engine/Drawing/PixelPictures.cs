using SkiaSharp;

namespace Norvi.Engine;

/// <summary>
/// Pictures and gradients made for exactly the pixels that they cover. Drawing them is plain copying: a hundred times
/// quicker than shrinking and colouring in every frame, and crisper.
/// </summary>
internal static class PixelPictures
{
    private const int StripWidth = 64;
    private const int StripEdge = 1;

    private static readonly PerRun<Caches> State = new();

    /// <summary>The picture at this size, each pixel multiplied with the tint.</summary>
    public static SKImage Scaled(SKImage picture, int width, int height, SKColor tint) =>
        State.Value.Scaled.Get(new ScaledKey(picture, width, height, tint), static key => key.Make());

    /// <summary>The picture is about to be released: its copies go with it.</summary>
    public static void Forget(SKImage picture)
    {
        if (State.Exists) State.Value.Scaled.Forget(key => ReferenceEquals(key.Picture, picture));
    }

    /// <summary>Between two screens: keeps only a few of the copies, those drawn last.</summary>
    public static void Trim()
    {
        State.Value.Scaled.TrimTo(3 << 20);
        State.Value.Gradients.TrimTo(1 << 20);
    }

    /// <summary>A gradient from top to bottom, this many pixels high, to be repeated across. Its ends go on for a pixel beyond.</summary>
    public static SKShader Gradient(int height, SKColor upper, SKColor lower, float scale)
    {
        var strip = State.Value.Gradients.Get(new GradientKey(height, upper, lower), static key => key.Make());
        // Only what repeats both ways takes the quick road; the edge rows keep the other end from showing at the rim.
        var place = SKMatrix.CreateScaleTranslation(1 / scale, 1 / scale, 0, -StripEdge / scale);
        return strip.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, new SKSamplingOptions(SKFilterMode.Nearest), place);
    }

    private sealed class Caches : IDisposable
    {
        public readonly PictureCache<ScaledKey> Scaled = new(mostBytes: 32 << 20);
        public readonly PictureCache<GradientKey> Gradients = new(mostBytes: 8 << 20);

        public void Dispose()
        {
            Scaled.Dispose();
            Gradients.Dispose();
        }
    }

    private readonly record struct ScaledKey(SKImage Picture, int Width, int Height, SKColor Tint)
    {
        public SKImage Make()
        {
            using var surface = SKSurface.Create(new SKImageInfo(Width, Height));
            var paint = Brushes.Picture(new Color(Tint.Red / 255f, Tint.Green / 255f, Tint.Blue / 255f));
            var area = SKRect.Create(Width, Height);
            if (Width * 2 >= Picture.Width)
            {
                surface.Canvas.DrawImage(Picture, area, new SKSamplingOptions(SKCubicResampler.Mitchell), paint);
                return surface.Snapshot();
            }
            // Twice the size first: halving that is a true average, where one step alone would blur or flicker.
            using var twice = SKSurface.Create(new SKImageInfo(Width * 2, Height * 2));
            twice.Canvas.DrawImage(Picture, SKRect.Create(Width * 2, Height * 2), Brushes.Quick, paint);
            using var larger = twice.Snapshot();
            surface.Canvas.DrawImage(larger, area, new SKSamplingOptions(SKFilterMode.Linear), null);
            return surface.Snapshot();
        }
    }

    private readonly record struct GradientKey(int Height, SKColor Upper, SKColor Lower)
    {
        public SKImage Make()
        {
            using var surface = SKSurface.Create(new SKImageInfo(StripWidth, Height + 2 * StripEdge));
            using var gradient = SKShader.CreateLinearGradient(new SKPoint(0, StripEdge), new SKPoint(0, Height + StripEdge), [Upper, Lower], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { Shader = gradient, IsDither = true };
            surface.Canvas.DrawPaint(paint);
            return surface.Snapshot();
        }
    }
}
