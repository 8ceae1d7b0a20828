/*
 * Names the fixed colours that the rest of the interface draws on. Blue is also the tint that
 * ColourSwitcher starts with, and the one a language without its own entry gets.
 */
namespace Norvi.app.ui;

/// <summary>The application's fixed colours.</summary>
public static class NorviColorPallette
{
    public static Color Default => Blue;
    public static Color Blue { get; } = Color.FromHex("#0072FF");
    /// <summary>
    /// A quarter of 255 is about 64, or 40 in hexadecimal, so this matches Look.Ink;
    /// DynamicTextStyleTMP uses it for its Black style.
    /// </summary>
    public static Color DarkGrey { get; } = new(0.25f, 0.25f, 0.25f);
    public static Color Grey { get; } = new(0.5f, 0.5f, 0.5f);
    public static Color LightGrey { get; } = new(0.9f, 0.9f, 0.9f);
    public static Color White { get; } = Color.White;
    public static Color Crimson { get; } = Color.FromHex("#D41B65");
    public static Color Purple { get; } = Color.FromHex("#9C3E99");
    public static Color Turqoise { get; } = Color.FromHex("#009799");

    /// <summary>Right answers.</summary>
    public static Color Green { get; } = Color.FromHex("#19B046");
    public static Color Yellow { get; } = Color.FromHex("#F78E14");
    public static Color Orange { get; } = Color.FromHex("#FF6700");

    /// <summary>Wrong answers.</summary>
    public static Color Red { get; } = Color.FromHex("#FF1800");
}
