namespace Norvi.app.ui;

/// <summary>Colours made of other colours.</summary>
public static class ColorUtil
{
    /// <summary>The same hue, lighter by a share of the way to white.</summary>
    public static Color ShiftToWhite(Color color, float white)
    {
        var share = Math.Clamp(white, 0, 1);
        var (hue, saturation, value) = ToHSV(color);
        return FromHSV(hue, saturation * (1 - share), value + share * (1 - value), color.A);
    }

    /// <summary>The opposite hue.</summary>
    public static Color GetComplimentaryColor(Color color) => TraverseHSVWheel(color, 0.5f, 1)[0];

    /// <summary>The three colours that lie a quarter of the wheel from each other and from this one.</summary>
    public static Color[] GetSquareColors(Color color) => TraverseHSVWheel(color, 0.25f, 3);

    /// <summary>Steps round the wheel of hues, a whole turn being 1.</summary>
    public static Color[] TraverseHSVWheel(Color color, float increment, int steps)
    {
        var (hue, saturation, value) = ToHSV(color);
        return [.. Enumerable.Range(1, steps).Select(step => FromHSV(Fraction(hue + step * increment), saturation, value, 1))];
    }

    /// <summary>A share of the way to the target, or the target itself once no eye tells them apart: what has arrived needs no more drawing.</summary>
    public static Color Approach(Color color, Color target, float share)
    {
        var next = Color.Lerp(color, target, Math.Clamp(share, 0, 1));
        var distance = Math.Abs(next.R - target.R) + Math.Abs(next.G - target.G) + Math.Abs(next.B - target.B) + Math.Abs(next.A - target.A);
        return distance < 0.01f ? target : next;
    }

    public static Color SpecifyAlpha(Color color, float alpha) => color.WithAlpha(alpha);

    public static Color MulitplyAlpha(Color color, float factor) => color.WithAlpha(color.A * factor);

    private static float Fraction(float number) => number - MathF.Floor(number);

    private static (float Hue, float Saturation, float Value) ToHSV(Color color)
    {
        var most = Math.Max(color.R, Math.Max(color.G, color.B));
        var range = most - Math.Min(color.R, Math.Min(color.G, color.B));
        if (range <= 0) return (0, 0, most);
        var sixths = most == color.R ? (color.G - color.B) / range
            : most == color.G ? 2 + (color.B - color.R) / range
            : 4 + (color.R - color.G) / range;
        return (Fraction(sixths / 6), range / most, most);
    }

    private static Color FromHSV(float hue, float saturation, float value, float alpha)
    {
        return new Color(Part(5), Part(3), Part(1), alpha);

        float Part(float offset)
        {
            var place = (offset + hue * 6) % 6;
            return value - value * saturation * Math.Clamp(Math.Min(place, 4 - place), 0, 1);
        }
    }
}
