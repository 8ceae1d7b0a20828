/*
 * Holds colours as four floats, reads them from hex text and converts them for SkiaSharp. The
 * arithmetic does not keep the parts within 0 to 1, so Shade or Lerp may overshoot; the conversion
 * to SKColor clamps them through ToByte, while SKColorF receives them as they are.
 */
using System.Globalization;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>A colour with parts from 0 to 1.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    /// <summary>Reads "#RRGGBB" or "#RRGGBBAA", with or without the "#".</summary>
    public static Color FromHex(string hex)
    {
        var digits = hex.AsSpan().TrimStart('#');
        if (digits.Length is not (6 or 8)) throw new FormatException($"\"{hex}\" is no colour.");
        // "#FF8000" gives 1, about 0.502 and 0, with alpha 1 because there is no fourth pair.
        return new Color(Part(digits, 0), Part(digits, 1), Part(digits, 2), digits.Length == 8 ? Part(digits, 3) : 1);

        static float Part(ReadOnlySpan<char> digits, int index) =>
            byte.Parse(digits.Slice(index * 2, 2), NumberStyles.HexNumber, CultureInfo.InvariantCulture) / 255f;
    }

    /// <summary>
    /// A share outside 0 to 1 runs on past the ends: between 0.2 and 0.6, a share of 1.5 gives 0.8.
    /// </summary>
    public static Color Lerp(Color from, Color to, float share) => new(
        from.R + (to.R - from.R) * share,
        from.G + (to.G - from.G) * share,
        from.B + (to.B - from.B) * share,
        from.A + (to.A - from.A) * share);

    public Color WithAlpha(float alpha) => this with { A = alpha };

    /// <summary>Red, green and blue times the factor; alpha stays.</summary>
    public Color Shade(float factor) => new(R * factor, G * factor, B * factor, A);

    public static Color operator *(Color left, Color right) => new(left.R * right.R, left.G * right.G, left.B * right.B, left.A * right.A);

    public static implicit operator SKColor(Color color) => new(ToByte(color.R), ToByte(color.G), ToByte(color.B), ToByte(color.A));

    public static implicit operator SKColorF(Color color) => new(color.R, color.G, color.B, color.A);

    /// <summary>
    /// Clamping comes before the cast, so that 1.2, which scales to 306, ends as 255.
    /// </summary>
    private static byte ToByte(float part) => (byte)Math.Clamp(MathF.Round(part * 255), 0, 255);
}
