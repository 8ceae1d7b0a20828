using System.Numerics;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>A text laid out for one style and width. It never changes; painting it again costs next to nothing.</summary>
internal sealed class TextLayout : IDisposable
{
    private const string EllipsisMark = "…";
    private readonly SourceText text;
    private readonly float ascent;
    private readonly float lineHeight;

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

    public void Dispose()
    {
        foreach (var line in Lines)
        {
            foreach (var run in line.Runs) run.Dispose();
        }
    }

    private float Top(Vector2 box, Alignment align) => (box.Y - Size.Y) * align.FromTop();

    private static float Left(TextLine line, Vector2 box, Alignment align) => (box.X - line.Width) * align.Horizontal();
}
