using System.Numerics;

namespace Norvi.Engine;

/// <summary>Lays a text out for the box that it gets, and keeps what it has laid out: most labels are laid out once.</summary>
internal sealed class FittedText(SourceText text, TextStyle style, bool wrap, TextOverflow overflow, float? smallest)
{
    private TextLayout? natural;
    private TextLayout? wrapped;
    private float wrappedAt;
    private TextLayout? fitted;
    private Vector2 fittedTo;

    /// <summary>Every paragraph in one line.</summary>
    public TextLayout Natural => natural ??= new TextLayout(text, style, float.PositiveInfinity);

    /// <summary>Lines as long as the width, all of them.</summary>
    public TextLayout Wrapped(float width)
    {
        if (!wrap || width <= 0 || Natural.Size.X <= width + 0.01f) return Natural;
        if (wrapped is null || wrappedAt != width) (wrapped, wrappedAt) = (new TextLayout(text, style, width), width);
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
        if (smallest is { } least && least < style.Size) whole = Shrink(box, least);
        return overflow == TextOverflow.Visible || whole.Fits(box) ? whole : whole.CutTo(box, overflow == TextOverflow.Ellipsis);
    }

    /// <summary>The largest whole size that fits, or the least one.</summary>
    private TextLayout Shrink(Vector2 box, float least)
    {
        var (low, high) = (0, (int)MathF.Ceiling(style.Size - least) - 1);
        var best = Sized(least);
        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            var tried = Sized(least + middle);
            if (tried.Fits(box)) (low, best) = (middle, tried);
            else high = middle - 1;
        }
        return best;

        TextLayout Sized(float size) => new(text, style with { Size = size }, wrap && box.X > 0 ? box.X : float.PositiveInfinity);
    }
}
