using SkiaSharp;

namespace Norvi.Engine;

/// <summary>How units lie on pixels, on a canvas that is neither turned nor mirrored.</summary>
internal readonly record struct PixelGrid(float ScaleX, float ScaleY, float X, float Y)
{
    public static PixelGrid? Of(SKCanvas canvas)
    {
        var matrix = canvas.TotalMatrix;
        return matrix is { SkewX: 0, SkewY: 0, ScaleX: > 0, ScaleY: > 0 }
            ? new PixelGrid(matrix.ScaleX, matrix.ScaleY, matrix.TransX, matrix.TransY)
            : null;
    }

    /// <summary>The whole pixels nearest to an area.</summary>
    public SKRectI Around(SKRect area) => SKRectI.Create(
        Round(X + area.Left * ScaleX),
        Round(Y + area.Top * ScaleY),
        Math.Max(1, Round(area.Width * ScaleX)),
        Math.Max(1, Round(area.Height * ScaleY)));

    private static int Round(float pixels) => (int)MathF.Round(pixels);
}
