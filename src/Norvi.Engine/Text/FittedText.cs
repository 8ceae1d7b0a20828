using System.Numerics;

namespace Norvi.Engine;

/// <summary>A text that is shaped once and laid out for the box that it gets, again only when that changes.</summary>
internal sealed class FittedText(SourceText text, TextStyle style, bool wrap, TextOverflow overflow, float? smallest)
{
    private readonly Paragraph[] paragraphs = new Shaper(text, style).ShapeAll();
    private TextLayout? natural;
    private TextLayout? wrapped;
    private float wrappedAt;
    private TextLayout? fitted;
    private Vector2 fittedTo;

    /// <summary>Every paragraph in one line.</summary>
    private TextLayout Natural => natural ??= new TextLayout(paragraphs, style, float.PositiveInfinity);

    /// <summary>Lines no longer than the width, all of them.</summary>
    public TextLayout Wrapped(float width)
    {
        if (!wrap || width <= 0 || Natural.Size.X <= width + TextLayout.Tolerance) return Natural;
        if (wrapped is null || wrappedAt != width) (wrapped, wrappedAt) = (new TextLayout(paragraphs, style, width), width);
        return wrapped;
    }

    /// <summary>What is drawn in the box.</summary>
    public TextLayout In(Vector2 box)
    {
        if (overflow == TextOverflow.Visible && smallest is null) return Wrapped(box.X);
        if (fitted is null || fittedTo != box) (fitted, fittedTo) = (Fit(box), box);
        return fitted;
    }

    private TextLayout Fit(Vector2 box)
    {
        var whole = Wrapped(box.X);
        if (whole.Fits(box)) return whole;
        if (smallest is { } least && least < style.Size)
        {
            var smaller = style with { Size = LargestSize(box, least) };
            whole = new TextLayout(new Shaper(text, smaller).ShapeAll(), smaller, wrap && box.X > 0 ? box.X : float.PositiveInfinity);
        }
        return overflow == TextOverflow.Visible || whole.Fits(box) ? whole : whole.CutTo(box, overflow == TextOverflow.Ellipsis);
    }

    /// <summary>The largest size, in whole steps from the least one, in which all fits. Text in another size is the same in another box.</summary>
    private float LargestSize(Vector2 box, float least)
    {
        var (low, high) = (0, (int)MathF.Ceiling(style.Size - least) - 1);
        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            var scaled = box * style.Size / (least + middle);
            if (Wrapped(scaled.X).Fits(scaled)) low = middle;
            else high = middle - 1;
        }
        return least + low;
    }
}
