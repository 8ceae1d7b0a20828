using System.Numerics;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>
/// Draws text in any script. It is laid out when its text, style or width changes, and kept until then.
/// Only &lt;b&gt; and &lt;i&gt; with their closing tags are markup, anything else is text.
/// For text fields: <see cref="CaretAt"/>, <see cref="PositionOf"/>, <see cref="SelectionOf"/> and <see cref="LineAround"/>
/// speak of indices in <see cref="Text"/>; <see cref="TextBoundaries"/> steps from one to the next.
/// </summary>
public sealed class Label : Graphic, ILayoutElement
{
    private string text = "";
    private TextStyle style = new(FontFace.NotoSans, 17);
    private bool markup = true;
    private bool wrap = true;
    private Alignment align;
    private TextOverflow overflow;
    private SourceText? source;
    private FittedText? fitted;
    private bool autoSize;
    private float minSize = 10;

    public string Text
    {
        get => text;
        set
        {
            if (text == (value ?? "")) return;
            text = value ?? "";
            source = null;
            Drop();
        }
    }

    /// <summary>Whether bold and italics tags count; off where people type.</summary>
    public bool Markup
    {
        get => markup;
        set
        {
            if (markup == value) return;
            markup = value;
            source = null;
            Drop();
        }
    }

    /// <summary>The preferred face. Characters that it lacks come from another one.</summary>
    public FontFace Face { get => style.Face; set => Restyle(style with { Face = value }); }

    /// <summary>Height of the letters in units, at least 1.</summary>
    public float Size { get => style.Size; set => Restyle(style with { Size = MathF.Max(value, 1) }); }

    /// <summary>400, 600 or 700.</summary>
    public int Weight { get => style.Weight; set => Restyle(style with { Weight = value }); }

    public bool Bold { get => Weight >= 600; set => Weight = value ? 700 : 400; }
    public bool Italic { get => style.Italic; set => Restyle(style with { Italic = value }); }

    /// <summary>From line to line, as a multiple of the size.</summary>
    public float LineHeight { get => style.LineHeight; set => Restyle(style with { LineHeight = MathF.Max(value, 0.1f) }); }

    public ReadingDirection Direction { get => style.Direction; set => Restyle(style with { Direction = value }); }

    /// <summary>Where the text stands in its rectangle, whatever its direction.</summary>
    public Alignment Align
    {
        get => align;
        set
        {
            if (align == value) return;
            align = value;
            Repaint();
        }
    }

    /// <summary>Whether lines that are too long go on in the next one.</summary>
    public bool Wrap
    {
        get => wrap;
        set
        {
            if (wrap == value) return;
            wrap = value;
            Drop();
        }
    }

    public TextOverflow Overflow
    {
        get => overflow;
        set
        {
            if (overflow == value) return;
            overflow = value;
            Drop();
        }
    }

    /// <summary>Whether text that does not fit becomes smaller, down to <see cref="MinSize"/>.</summary>
    public bool AutoSize
    {
        get => autoSize;
        set
        {
            if (autoSize == value) return;
            autoSize = value;
            Drop();
        }
    }

    /// <summary>The least size that <see cref="AutoSize"/> goes down to from <see cref="Size"/>.</summary>
    public float MinSize
    {
        get => minSize;
        set
        {
            if (minSize == value) return;
            minSize = value;
            Drop();
        }
    }

    public int LayoutPriority => 0;

    /// <summary>Text that runs over its rectangle shows as long as any of it can.</summary>
    public override float Overhang
    {
        get
        {
            if (text.Length == 0) return 0;
            var over = Laid.Size - Rect.Size;
            return Math.Max(0, Math.Max(over.X, over.Y)) + Size;
        }
    }

    private FittedText Fitted => fitted ??= new FittedText(source ??= new SourceText(text, markup), style, wrap, overflow, autoSize ? minSize : null);

    internal TextLayout Laid => Fitted.In(Rect.Size);

    /// <summary>For words from outside within a text that has markup: their tags are shown. An unseen joiner keeps them from closing.</summary>
    public static string Escape(string words) => words.Replace("</", "<\u2060/", StringComparison.Ordinal);

    /// <summary>The room that the text takes when its lines may be as long as this.</summary>
    public Vector2 Measure(float width = float.PositiveInfinity) => Fitted.Wrapped(width).Size;

    /// <summary>The index in <see cref="Text"/> whose caret stands nearest to a point, seen from the object's lower left corner.</summary>
    public int CaretAt(Vector2 point) => Laid.CaretAt(point with { Y = Rect.Height - point.Y }, Rect.Size, align);

    /// <summary>The caret before the character at the index, from the object's lower left corner: as high as the line, without width.</summary>
    public Rect PositionOf(int index)
    {
        var (top, height) = Laid.PositionOf(index, Rect.Size, align);
        return new Rect(top.X, Rect.Height - top.Y - height, 0, height);
    }

    /// <summary>What the characters from start to end cover, from the object's lower left corner: several rectangles where lines or directions change.</summary>
    public IReadOnlyList<Rect> SelectionOf(int start, int end) =>
        [.. Laid.SelectionOf(start, end, Rect.Size, align).Select(part => new Rect(part.Left, Rect.Height - part.Bottom, part.Width, part.Height))];

    /// <summary>The first and the last caret index of the line that the caret at the index stands in.</summary>
    public (int Start, int End) LineAround(int index) => Laid.LineAround(index);

    LayoutLengths ILayoutElement.Measure(int axis) => axis == 0
        ? new LayoutLengths(0, MathF.Ceiling(Measure().X), -1)
        : new LayoutLengths(0, Measure(Rect.Width).Y, -1);

    public override void Paint(SKCanvas canvas, Vector2 size, Color paintColor)
    {
        if (text.Length == 0) return;
        if (overflow == TextOverflow.Cut)
        {
            canvas.Save();
            canvas.ClipRect(new SKRect(0, 0, size.X, size.Y));
        }
        Fitted.In(size).Paint(canvas, size, align, paintColor);
        if (overflow == TextOverflow.Cut) canvas.Restore();
    }

    private void Restyle(TextStyle changed)
    {
        if (style == changed) return;
        style = changed;
        Drop();
    }

    private void Drop()
    {
        fitted = null;
        Relayout();
    }
}
