using System.Numerics;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>A text in lines, for one style and width. It never changes; painting it again costs next to nothing.</summary>
internal sealed class TextLayout
{
    /// <summary>Widths are sums of rounded numbers.</summary>
    public const float Tolerance = 0.01f;

    /// <summary>Tibetan letters stand one below the other: closer lines would run into each other.</summary>
    private const float StackedLetters = 1.6f;

    private readonly TextStyle style;
    private readonly float ascent;
    private readonly float lineHeight;
    private CaretMap? carets;

    /// <param name="paragraphs">Shaped in this style.</param>
    /// <param name="style">What the line height comes from.</param>
    /// <param name="width">Where lines wrap, or infinity.</param>
    public TextLayout(IEnumerable<Paragraph> paragraphs, TextStyle style, float width) : this(Break(paragraphs, width), style) { }

    private TextLayout(IReadOnlyList<TextLine> lines, TextStyle style)
    {
        this.style = style;
        Lines = lines;
        lineHeight = MathF.Max(style.LineHeight, style.Face == FontFace.NotoSansTibetan ? StackedLetters : 0) * style.Size;
        var metrics = Fonts.Get(style.Face, style.Weight, style.Italic).Metrics;
        ascent = (lineHeight + (metrics.Ascent - metrics.Descent) * style.Size) / 2;
        var longest = 0f;
        foreach (var line in lines) longest = MathF.Max(longest, line.Width);
        Size = new Vector2(longest, lines.Count * lineHeight);
    }

    public IReadOnlyList<TextLine> Lines { get; }

    /// <summary>Width of the longest line, height of all.</summary>
    public Vector2 Size { get; }

    private CaretMap Carets => carets ??= new CaretMap(Lines);

    /// <summary>Whether it stays inside the box without a torn word.</summary>
    public bool Fits(Vector2 box) => Size.X <= box.X + Tolerance && Size.Y <= box.Y + Tolerance && !Lines.Any(line => line.Torn);

    /// <summary>As many whole lines as the box is high, at least one. Where text is left out an ellipsis may stand for it.</summary>
    public TextLayout CutTo(Vector2 box, bool ellipsis)
    {
        var count = Math.Clamp((int)((box.Y + 0.5f) / lineHeight), 1, Lines.Count);
        var kept = Lines.Take(count).ToArray();
        for (var index = 0; ellipsis && index < count; index++)
        {
            var last = index == count - 1 && count < Lines.Count;
            if (last || kept[index].Width > box.X + Tolerance) kept[index] = Shorten(kept[index], box.X);
        }
        return new TextLayout(kept, style);
    }

    /// <summary>Draws into a box whose upper left corner is the origin, y downwards.</summary>
    public void Paint(SKCanvas canvas, Vector2 box, Alignment align, SKColorF color)
    {
        using var paint = new SKPaint { ColorF = color, IsAntialias = true };
        var top = Top(box, align);
        var seen = canvas.LocalClipBounds;
        var first = Math.Max(0, (int)((seen.Top - top) / lineHeight) - 1);
        for (var index = first; index < Lines.Count && top + (index - 1) * lineHeight < seen.Bottom; index++)
        {
            var left = Left(Lines[index], box, align);
            var baseLine = top + index * lineHeight + ascent;
            foreach (var (run, x) in Lines[index].Runs) run.Paint(canvas, left + x, baseLine, paint);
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

    private static List<TextLine> Break(IEnumerable<Paragraph> paragraphs, float width)
    {
        var lines = new List<TextLine>();
        foreach (var paragraph in paragraphs) paragraph.AddLines(lines, width + Tolerance);
        return lines;
    }

    private float Top(Vector2 box, Alignment align) => (box.Y - Size.Y) * align.FromTop();

    private static float Left(TextLine line, Vector2 box, Alignment align) => (box.X - line.Width) * align.Horizontal();

    /// <summary>As much of the text from the line's beginning as goes before an ellipsis.</summary>
    private TextLine Shorten(TextLine line, float width)
    {
        for (var room = width; ; room -= style.Size / 4)
        {
            var text = line.Text.WithEllipsis(line.Start, line.Paragraph.LastWithin(line.Start, room));
            var shortened = new TextLayout([new Shaper(text, style).Shape(0, text.Length)], style, float.PositiveInfinity).Lines[0];
            if (shortened.Width <= width || room <= 0) return shortened;
        }
    }
}
