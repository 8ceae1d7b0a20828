using SkiaSharp;

namespace Norvi.ContentBuilder.Pictures;

/// <summary>Turns pictures into small files with the same bytes each time.</summary>
public static class PictureFile
{
    private static readonly SKPngEncoderOptions Png = new(SKPngEncoderFilterFlags.AllFilters, 9);

    public static byte[] ToPng(SKImage image) => Encode(image, pixels => pixels.Encode(Png));

    /// <summary>For flat drawings: the smaller of the two kinds of PNG.</summary>
    public static byte[] ToSmallPng(SKImage image)
    {
        using var pixels = image.PeekPixels();
        var full = ToPng(image);
        return PalettePng.Encode(pixels) is { } small && small.Length < full.Length ? small : full;
    }

    /// <summary>Full colour resolution, so that flat shapes keep clean edges.</summary>
    public static byte[] ToJpeg(SKImage image, int quality)
    {
        var options = new SKJpegEncoderOptions(quality, SKJpegEncoderDownsample.Downsample444, SKJpegEncoderAlphaOption.Ignore);
        return Encode(image, pixels => pixels.Encode(options));
    }

    private static byte[] Encode(SKImage image, Func<SKPixmap, SKData?> encode)
    {
        using var pixels = image.PeekPixels();
        using var data = encode(pixels) ?? throw new ContentFault("a picture cannot be encoded");
        return data.ToArray();
    }
}
