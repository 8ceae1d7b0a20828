using System.Numerics;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>Shadows are blurred once and then drawn as nine-slices, at any size and in any colour.</summary>
internal static class ShadowPictures
{
    private static readonly PerRun<ShadowCache> State = new();

    /// <summary>Draws the shadow of a shape that fills (0, 0) to <paramref name="size"/>.</summary>
    public static void Draw(SKCanvas canvas, Vector2 size, Corners corners, Shadow shadow, Color color)
    {
        var picture = State.Value.Get(size, corners.In(size), shadow.Blur);
        var reach = picture.Reach;
        var scale = picture.PixelsPerUnit;
        var middle = new SKRectI(picture.Image.Width / 2, picture.Image.Height / 2, picture.Image.Width / 2 + 1, picture.Image.Height / 2 + 1);
        var place = SKRect.Create(-reach * scale, (shadow.Down - reach) * scale, (size.X + 2 * reach) * scale, (size.Y + 2 * reach) * scale);
        canvas.Save();
        canvas.Scale(1 / scale);
        canvas.DrawImageNinePatch(picture.Image, middle, place, SKFilterMode.Linear, Brushes.Fill(color * shadow.Color));
        canvas.Restore();
    }

    /// <summary>How far a shadow can be seen beyond its shape.</summary>
    public static float ReachOf(float blur) => MathF.Ceiling(blur * 1.5f) + 1;

    private sealed record ShadowPicture(SKImage Image, float Reach, float PixelsPerUnit);

    private sealed class ShadowCache : IDisposable
    {
        private const int MostPictures = 128;
        private readonly Dictionary<(int Width, int Height, Corners Corners, float Blur), ShadowPicture> pictures = [];

        public ShadowPicture Get(Vector2 size, Corners corners, float blur)
        {
            // Beyond this length a side's middle is even and can be stretched; shorter sides get a picture of their own.
            var needed = 2 * (Math.Max(Math.Max(corners.UpperLeft, corners.UpperRight), Math.Max(corners.LowerLeft, corners.LowerRight)) + ReachOf(blur)) + 1;
            var width = (int)MathF.Ceiling(Math.Min(size.X, needed));
            var height = (int)MathF.Ceiling(Math.Min(size.Y, needed));
            var key = (width, height, corners, blur);
            if (pictures.TryGetValue(key, out var known)) return known;
            if (pictures.Count >= MostPictures) Dispose();
            return pictures[key] = Make(width, height, corners, blur);
        }

        public void Dispose()
        {
            foreach (var picture in pictures.Values) picture.Image.Dispose();
            pictures.Clear();
        }

        private static ShadowPicture Make(int width, int height, Corners corners, float blur)
        {
            // A wide blur has no detail that a second pixel could show.
            var scale = blur < 8 ? 2 : 1;
            var reach = ReachOf(blur);
            // Only the opacity is kept: the colour comes with each drawing.
            var info = new SKImageInfo((int)(width + 2 * reach) * scale, (int)(height + 2 * reach) * scale, SKColorType.Alpha8, SKAlphaType.Premul);
            using var surface = SKSurface.Create(info);
            using var filter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, Math.Max(blur / 2, 0.01f));
            using var paint = new SKPaint { IsAntialias = true, MaskFilter = filter };
            using var shape = new SKRoundRect();
            corners.Shape(shape, SKRect.Create(reach, reach, width, height));
            surface.Canvas.Scale(scale);
            surface.Canvas.DrawRoundRect(shape, paint);
            return new ShadowPicture(surface.Snapshot(), reach, scale);
        }
    }
}
