/*
 * Wraps a Skia surface on which SVG texts are scaled and centred. A caller makes one in its final
 * size, uses Lay or draws on Canvas itself, takes the image with Finish and then disposes of the
 * drawing. Later layers cover earlier ones.
 */
using SkiaSharp;
using Svg.Skia;

namespace Norvi.ContentBuilder.Pictures;

/// <summary>A picture in the making: SVG texts laid into boxes.</summary>
public sealed class Drawing : IDisposable
{
    private readonly SKSurface surface;

    public Drawing(int width, int height, string? ground = null)
    {
        surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        if (ground is not null)
            surface.Canvas.Clear(SKColor.Parse(ground));
    }

    public SKCanvas Canvas => surface.Canvas;

    /// <summary>Lays a picture into the middle of a box, as large as fits.</summary>
    public void Lay(string svg, SKRect box)
    {
        using var drawing = Parse(svg);
        var size = drawing.Picture!.CullRect;
        // The smaller ratio keeps the proportions: 24 by 12 in a square of 168 gives min(7, 14) =
        // 7, so 168 by 84, with 42 left above and below.
        var scale = Math.Min(box.Width / size.Width, box.Height / size.Height);
        // Save and Restore keep this shift and scale from reaching the next picture.
        Canvas.Save();
        Canvas.Translate(box.MidX - (size.Width * scale / 2), box.MidY - (size.Height * scale / 2));
        Canvas.Scale(scale);
        Canvas.DrawPicture(drawing.Picture);
        Canvas.Restore();
    }

    public SKImage Finish() => surface.Snapshot();

    public void Dispose() => surface.Dispose();

    /// <summary>A square box around a point.</summary>
    public static SKRect Square(float middleX, float middleY, float side) =>
        SKRect.Create(middleX - (side / 2), middleY - (side / 2), side, side);

    public static SKSize SizeOf(string svg)
    {
        using var drawing = Parse(svg);
        return drawing.Picture!.CullRect.Size;
    }

    /// <summary>
    /// Throws rather than return a drawing without a picture, which is why callers may use Picture
    /// without a check.
    /// </summary>
    private static SKSvg Parse(string svg)
    {
        var drawing = SKSvg.CreateFromSvg(svg);
        return drawing.Picture is not null ? drawing : throw new ContentFault("a drawing cannot be read as SVG");
    }
}
