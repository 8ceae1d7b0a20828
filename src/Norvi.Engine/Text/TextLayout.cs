using System.Numerics;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>A text laid out for one style and width. It never changes; painting it again costs next to nothing.</summary>
internal sealed class TextLayout : IDisposable
{
    private readonly SourceText text;
    private readonly float ascent;
    private readonly float lineHeight;
    private CaretMap? carets;

    /// <param name="width">Where lines wrap, or infinity.</param>
    /// <param name="maxLines">Further lines are left out.</param>
    public TextLayout(SourceText text, TextStyle style, float width, int maxLines = int.MaxValue)
    {
        this.text = text;
        var lines = new List<TextLine>();
        var shaper = new Shaper(text, style);
        foreach (var paragraph in text.Paragraphs())
        {
            if (lines.Count >= maxLines)
            {
                Truncated = true;
                break;
            }
            lines.AddRange(shaper.Lay(paragraph, width, maxLines - lines.Count));
        }
        Lines = lines;
        Truncated |= lines[^1].Wrapped;
        lineHeight = style.LineHeight * style.Size;
        var metrics = Fonts.Get(style.Face, style.Weight, style.Italic).Metrics;
        ascent = (lineHeight + (metrics.Ascent - metrics.Descent) * style.Size) / 2;
        Size = new Vector2(lines.Max(line => line.Width), lines.Count * lineHeight);
    }

    public IReadOnlyList<TextLine> Lines { get; }

    /// <summary>Width of the longest line, height of all.</summary>
    public Vector2 Size { get; }

    /// <summary>Whether lines were left out.</summary>
    public bool Truncated { get; }

    /// <summary>Draws into a box whose upper left corner is the origin, y downwards.</summary>
    public void Paint(SKCanvas canvas, Vector2 box, Alignment align, SKColorF color)
    {
        using var paint = new SKPaint { ColorF = color, IsAntialias = true };
        var top = Top(box, align);
        for (var index = 0; index < Lines.Count; index++)
        {
            var line = Lines[index];
            var baseLine = top + index * lineHeight + ascent;
            foreach (var run in line.Runs) run.Paint(canvas, Left(line, box, align), baseLine, paint);
        }
    }

    /// <summary>The index in the original text whose caret stands nearest to the point of the box.</summary>
    public int CaretAt(Vector2 point, Vector2 box, Alignment align)
    {
        var line = Math.Clamp((int)MathF.Floor((point.Y - Top(box, align)) / lineHeight), 0, Lines.Count - 1);
        return Carets.IndexAt(line, point.X - Left(Lines[line], box, align));
    }

    /// <summary>The caret before the character at the index: upper end and height.</summary>
    public (Vector2 Top, float Height) PositionOf(int index, Vector2 box, Alignment align)
    {
        var line = Carets.LineOf(index);
        return (new Vector2(Left(Lines[line], box, align) + Carets.XOf(line, index), Top(box, align) + line * lineHeight), lineHeight);
    }

    /// <summary>Rectangles, y downwards, that cover the characters from start to end: several where directions mix.</summary>
    public IEnumerable<SKRect> SelectionOf(int start, int end, Vector2 box, Alignment align)
    {
        if (end <= start) yield break;
        for (var line = Carets.LineOf(start); line <= Carets.LineOf(end); line++)
        {
            var (x, y) = (Left(Lines[line], box, align), Top(box, align) + line * lineHeight);
            foreach (var (left, right) in Carets.Covered(line, start, end)) yield return new SKRect(x + left, y, x + right, y + lineHeight);
        }
    }

    /// <summary>The first and the last index whose carets stand in the same line as the index.</summary>
    public (int Start, int End) LineAround(int index)
    {
        var line = Carets.LineOf(index);
        return (Carets.StartOf(line), Carets.EndOf(line));
    }

    public void Dispose()
    {
        foreach (var line in Lines)
        {
            foreach (var run in line.Runs) run.Dispose();
        }
    }

    private CaretMap Carets => carets ??= new CaretMap(text, Lines);

    private float Top(Vector2 box, Alignment align) => (box.Y - Size.Y) * align.FromTop();

    private static float Left(TextLine line, Vector2 box, Alignment align) => (box.X - line.Width) * align.Horizontal();
}
