using SkiaSharp;

namespace Norvi.Engine;

/// <summary>Glyphs of one cut and direction on one line, placed from the line's left end and base line.</summary>
internal sealed class GlyphRun
{
    private SKTextBlob? shape;

    public required FontCut Cut { get; init; }
    public required float Size { get; init; }
    public required ushort[] Glyphs { get; init; }

    /// <summary>From the run's left end.</summary>
    public required SKPoint[] Positions { get; init; }

    /// <summary>The first code point of each glyph's cluster.</summary>
    public required int[] Clusters { get; init; }

    /// <summary>Where each code point begins, from the run's left end: its left edge, or the right one in a run from the right.</summary>
    public required float[] Edges { get; init; }

    /// <summary>The code points that it draws.</summary>
    public required int Start { get; init; }

    public int End => Start + Edges.Length;
    public required float Width { get; init; }
    public required bool RightToLeft { get; init; }

    /// <summary>Spaces at the end of a wrapped line, which take no room and are not drawn.</summary>
    public required bool Trailing { get; init; }

    /// <summary>The left end in the line.</summary>
    public float X { get; set; }

    /// <summary>Where the code point begins, or the run ends, from the run's left end.</summary>
    public float EdgeOf(int codePoint) => codePoint < End ? Edges[codePoint - Start] : RightToLeft ? 0 : Width;

    /// <summary>Width of what is read before the code point.</summary>
    public float Advance(int codePoint) => RightToLeft ? Width - EdgeOf(codePoint) : EdgeOf(codePoint);

    public void Paint(SKCanvas canvas, float x, float baseLine, SKPaint paint)
    {
        if (Trailing || Glyphs.Length == 0) return;
        shape ??= Shape();
        if (shape is not null) canvas.DrawText(shape, x + X, baseLine, paint);
    }

    private SKTextBlob? Shape()
    {
        using var font = Cut.CreateFont(Size);
        using var builder = new SKTextBlobBuilder();
        builder.AddPositionedRun(Glyphs, font, Positions);
        return builder.Build();
    }
}
