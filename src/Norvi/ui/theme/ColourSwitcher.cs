/*
 * Keeps the present tint, the one before it and the handlers to tell of a change. Subscribers hear
 * only of later switches, so components such as PaperTint also read CurrentColor when they are
 * enabled.
 */
namespace Norvi.app.ui;

/// <summary>The one colour that the whole application is tinted with at present.</summary>
public static class ColourSwitcher
{
    private static readonly PerRun<Tint> State = new();

    public delegate void ColorChanged(Color newColor);

    public static event ColorChanged OnColorChanged { add => State.Value.Changed += value; remove => State.Value.Changed -= value; }

    public static Color CurrentColor => State.Value.Current;
    public static Color PreviousColor => State.Value.Previous;

    public static void SwitchColor(Color newColor)
    {
        // Must come first, as the next line overwrites Current.
        State.Value.Previous = State.Value.Current;
        State.Value.Current = newColor;
        // Told last, so a handler that reads CurrentColor already finds the new colour.
        Guard.Tell(State.Value.Changed, handler => handler(newColor), nameof(OnColorChanged));
    }

    private sealed class Tint
    {
        public Color Current { get; set; } = NorviColorPallette.Blue;
        public Color Previous { get; set; } = NorviColorPallette.Blue;
        public ColorChanged? Changed { get; set; }
    }
}
