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
    private TextLayout? layout;
    private float layoutWidth;

    /// <summary>Length of the longest line while none is wrapped; negative until somebody asked.</summary>
    private float naturalWidth = -1;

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

    /// <summary>Height of the letters in units.</summary>
    public float Size { get => style.Size; set => Restyle(style with { Size = value }); }

    /// <summary>400, 600 or 700.</summary>
    public int Weight { get => style.Weight; set => Restyle(style with { Weight = value }); }

    public bool Bold { get => Weight >= 600; set => Weight = value ? 700 : 400; }
    public bool Italic { get => style.Italic; set => Restyle(style with { Italic = value }); }

    /// <summary>From line to line, as a multiple of the size.</summary>
    public float LineHeight { get => style.LineHeight; set => Restyle(style with { LineHeight = value }); }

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

    public int LayoutPriority => 0;

    /// <summary>Text that runs over its rectangle shows as long as any of it can.</summary>
    public override float Overhang
    {
        get
        {
            if (text.Length == 0) return 0;
            var over = Laid(Rect.Width).Size - Rect.Size;
            return Math.Max(0, Math.Max(over.X, over.Y)) + Size;
        }
    }

    private SourceText Source => source ??= new SourceText(text, markup);

    /// <summary>The room that the text takes when its lines may be as long as this.</summary>
    public Vector2 Measure(float width = float.PositiveInfinity)
    {
        using var measured = new TextLayout(Source, style, width);
        return measured.Size;
    }

    /// <summary>The index in <see cref="Text"/> whose caret stands nearest to a point, seen from the object's lower left corner.</summary>
    public int CaretAt(Vector2 point) => Laid(Rect.Width).CaretAt(point with { Y = Rect.Height - point.Y }, Rect.Size, align);

    /// <summary>The caret before the character at the index, from the object's lower left corner: as high as the line, without width.</summary>
    public Rect PositionOf(int index)
    {
        var (top, height) = Laid(Rect.Width).PositionOf(index, Rect.Size, align);
        return new Rect(top.X, Rect.Height - top.Y - height, 0, height);
    }

    /// <summary>What the characters from start to end cover, from the object's lower left corner: several rectangles where lines or directions change.</summary>
    public IReadOnlyList<Rect> SelectionOf(int start, int end) =>
        [.. Laid(Rect.Width).SelectionOf(start, end, Rect.Size, align).Select(part => new Rect(part.Left, Rect.Height - part.Bottom, part.Width, part.Height))];

    /// <summary>The first and the last caret index of the line that the caret at the index stands in.</summary>
    public (int Start, int End) LineAround(int index) => Laid(Rect.Width).LineAround(index);

    LayoutLengths ILayoutElement.Measure(int axis) => axis == 0
        ? new LayoutLengths(0, NaturalWidth, 0)
        : new LayoutLengths(0, Laid(Rect.Width).Size.Y, 0);

    public override void Paint(SKCanvas canvas, Vector2 size, Color paintColor)
    {
        if (text.Length > 0) Laid(size.X).Paint(canvas, size, align, paintColor);
    }

    protected override void OnDestroy() => layout?.Dispose();

    private float NaturalWidth => naturalWidth >= 0 ? naturalWidth : naturalWidth = MathF.Ceiling(Laid(float.PositiveInfinity).Size.X);

    private TextLayout Laid(float width)
    {
        // A text that fits is the same at every width.
        if (!wrap || width <= 0 || (naturalWidth >= 0 && width >= naturalWidth)) width = float.PositiveInfinity;
        if (layout is not null && layoutWidth == width) return layout;
        layout?.Dispose();
        layoutWidth = width;
        return layout = new TextLayout(Source, style, width);
    }

    private void Restyle(TextStyle changed)
    {
        if (style == changed) return;
        style = changed;
        Drop();
    }

    private void Drop()
    {
        layout?.Dispose();
        layout = null;
        naturalWidth = -1;
        Relayout();
    }
}
