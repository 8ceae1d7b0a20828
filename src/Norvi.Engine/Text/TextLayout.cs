using System.Numerics;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>A text laid out for one style and width. It never changes; painting it again costs next to nothing.</summary>
internal sealed class TextLayout
{
    private readonly TextStyle style;
    private readonly float ascent;
    private readonly float lineHeight;
    private CaretMap? carets;

    /// <param name="text">All of it.</param>
    /// <param name="style">For all but the emphasised parts.</param>
    /// <param name="width">Where lines wrap, or infinity.</param>
    public TextLayout(SourceText text, TextStyle style, float width) : this(new Shaper(text, style).Lay(width), style) { }

    private TextLayout(IReadOnlyList<TextLine> lines, TextStyle style)
    {
        this.style = style;
        Lines = lines;
        lineHeight = style.LineHeight * style.Size;
        var metrics = Fonts.Get(style.Face, style.Weight, style.Italic).Metrics;
        ascent = (lineHeight + (metrics.Ascent - metrics.Descent) * style.Size) / 2;
        Size = new Vector2(lines.Max(line => line.Width), lines.Count * lineHeight);
    }

    public IReadOnlyList<TextLine> Lines { get; }

    /// <summary>Width of the longest line, height of all.</summary>
    public Vector2 Size { get; }

    private CaretMap Carets => carets ??= new CaretMap(Lines);

    /// <summary>Whether it stays inside the box and no line ends within a word.</summary>
    public bool Fits(Vector2 box) => Size.X <= box.X + 0.01f && Size.Y <= box.Y + 0.01f && !Lines.Any(line => line.Wrapped && line.Text.IsWithinWord(line.End));

    /// <summary>As many whole lines as the box is high, at least one. Where text is left out an ellipsis may stand for it.</summary>
    public TextLayout CutTo(Vector2 box, bool ellipsis)
    {
        var count = Math.Clamp((int)((box.Y + 0.5f) / lineHeight), 1, Lines.Count);
        var kept = Lines.Take(count).ToArray();
        for (var index = 0; ellipsis && index < count; index++)
        {
            var cut = index == count - 1 && count < Lines.Count;
            if (cut || kept[index].Width > box.X + 0.01f) kept[index] = Shorten(index, cut, box.X);
        }
        return new TextLayout(kept, style);
    }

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
        return (Lines[line].FirstPlace, Carets.EndOf(line));
    }

    private float Top(Vector2 box, Alignment align) => (box.Y - Size.Y) * align.FromTop();

    private static float Left(TextLine line, Vector2 box, Alignment align) => (box.X - line.Width) * align.Horizontal();

    /// <summary>The line with as much of its text, and of the next line's if that is left out, as goes before an ellipsis.</summary>
    private TextLine Shorten(int index, bool takeNext, float width)
    {
        var line = Lines[index];
        var end = takeNext && line.Wrapped ? Lines[index + 1].End : line.End;
        var whole = new Shaper(line.Text, style).LayOne(line.Start..end);
        for (var room = width; ; room -= style.Size / 4)
        {
            var text = line.Text.WithEllipsis(line.Start, whole.EndWithin(room));
            var shortened = new Shaper(text, style).LayOne(..text.Length);
            if (shortened.Width <= width || room <= 0) return shortened;
        }
    }
}
