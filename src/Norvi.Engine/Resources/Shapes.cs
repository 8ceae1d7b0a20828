using System.Runtime.InteropServices;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>
/// White pictures take their colour where they are shown, so their shape alone says everything: a quarter of the memory.
/// Most symbols and patterns are such.
/// </summary>
internal static class Shapes
{
    /// <summary>The picture's shape, if the picture is all white; else the picture itself. Takes the place of what it is given.</summary>
    public static SKImage Slim(SKImage picture)
    {
        using var pixels = picture.PeekPixels();
        if (pixels is null || pixels.BytesPerPixel != 4 || pixels.AlphaType == SKAlphaType.Unpremul) return picture;
        if (ReadShape(pixels) is not { } shape) return picture;
        picture.Dispose();
        return shape;
    }

    private static SKImage? ReadShape(SKPixmap pixels)
    {
        using var shape = new SKBitmap(new SKImageInfo(pixels.Width, pixels.Height, SKColorType.Alpha8, SKAlphaType.Premul));
        var from = pixels.GetPixelSpan();
        var to = shape.GetPixelSpan();
        for (var y = 0; y < pixels.Height; y++)
        {
            var row = MemoryMarshal.Cast<byte, uint>(from.Slice(y * pixels.RowBytes, pixels.Width * 4));
            var target = to.Slice(y * shape.RowBytes, pixels.Width);
            for (var x = 0; x < row.Length; x++)
            {
                // White times alpha has four equal bytes.
                if (row[x] != (row[x] & 0xFF) * 0x01010101u) return null;
                target[x] = (byte)row[x];
            }
        }
        shape.SetImmutable();
        return SKImage.FromBitmap(shape);
    }
}
