using SkiaSharp;

namespace Norvi.Engine;

/// <summary>Glyphs of one cut and direction, placed from the run's left end.</summary>
internal sealed class GlyphRun
{
    private SKTextBlob? shape;

    public required FontCut Cut { get; init; }
    public required float Size { get; init; }

    /// <summary>From left to right.</summary>
    public required ArraySegment<ushort> Glyphs { get; init; }

    public required ArraySegment<SKPoint> Positions { get; init; }

    /// <summary>The first code point of what each glyph draws.</summary>
    public required ArraySegment<int> Clusters { get; init; }

    /// <summary>The first code point.</summary>
    public required int Start { get; init; }

    /// <summary>The code point after the last one.</summary>
    public required int End { get; init; }

    public required float Width { get; init; }

    /// <summary>How deep it is nested in text of the other direction: an odd level is read from the right.</summary>
    public required int Level { get; init; }

    /// <summary>Where the positions count from: a run that is part of another one shares them.</summary>
    public float Origin { get; init; }

    public bool RightToLeft => Level % 2 == 1;

    public void Paint(SKCanvas canvas, float x, float baseLine, SKPaint paint)
    {
        if (Glyphs.Count == 0) return;
        shape ??= Shape();
        if (shape is not null) canvas.DrawText(shape, x - Origin, baseLine, paint);
    }

    private SKTextBlob? Shape()
    {
        using var font = Cut.CreateFont(Size);
        using var builder = new SKTextBlobBuilder();
        builder.AddPositionedRun(Glyphs, font, Positions);
        return builder.Build();
    }
}
