using SkiaSharp;

namespace Norvi.Engine;

/// <summary>One cut of a face, such as its bold one. Where the face has no such cut, another one is thickened or slanted.</summary>
internal sealed class FontCut(SKTypeface typeface, bool embolden, bool slant)
{
    private const byte Unknown = 0, Present = 1, Absent = 2;
    private const int PageSize = 4096;
    private readonly byte[]?[] coverage = new byte[]?[0x110000 / PageSize];
    private readonly SKFont probe = new(typeface, 1000);

    public SKTypeface Typeface { get; } = typeface;

    /// <summary>Room above and below the base line, both positive, for a size of 1.</summary>
    public (float Ascent, float Descent) Metrics { get; } = Measure(typeface);

    public bool Has(int codePoint)
    {
        var page = coverage[codePoint / PageSize] ??= new byte[PageSize];
        ref var known = ref page[codePoint % PageSize];
        if (known == Unknown) known = probe.GetGlyph(codePoint) == 0 ? Absent : Present;
        return known == Present;
    }

    public SKFont CreateFont(float size) => new(Typeface, size)
    {
        Subpixel = true,
        Edging = SKFontEdging.Antialias,
        Hinting = SKFontHinting.None,
        Embolden = embolden,
        SkewX = slant ? -0.2f : 0,
    };

    private static (float Ascent, float Descent) Measure(SKTypeface typeface)
    {
        using var font = new SKFont(typeface, 1000);
        // Tibetan asks for far more than its letters take.
        return (MathF.Min(-font.Metrics.Ascent / 1000, 1.4f), MathF.Min(font.Metrics.Descent / 1000, 0.95f));
    }
}
