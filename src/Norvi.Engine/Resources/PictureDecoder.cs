using SkiaSharp;

namespace Norvi.Engine;

/// <summary>Turns the bytes of picture files into pixels, and refuses what would harm the program.</summary>
internal static class PictureDecoder
{
    private const long MostPixels = 64_000_000;

    /// <summary>The picture, or null and one log line. May run on any thread.</summary>
    public static SKImage? Decode(string name, byte[] file)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec is null) return Refuse(name, "it is no picture or damaged");
        var claimed = (long)codec.Info.Width * codec.Info.Height;
        if (claimed > MostPixels) return Refuse(name, $"it claims {codec.Info.Width} x {codec.Info.Height} pixels");

        using var bitmap = new SKBitmap(new SKImageInfo(codec.Info.Width, codec.Info.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        var result = codec.GetPixels(bitmap.Info, bitmap.GetPixels());
        if (result != SKCodecResult.Success) return Refuse(name, $"it is damaged ({result})");
        // An immutable bitmap hands its pixels over without a copy.
        bitmap.SetImmutable();
        return Shapes.Slim(SKImage.FromBitmap(bitmap));
    }

    private static SKImage? Refuse(string name, string reason)
    {
        Log.Warning($"The picture \"{name}\" is left out: {reason}.");
        return null;
    }
}
