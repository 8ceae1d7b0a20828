using System.Numerics;

namespace Norvi.Engine;

/// <summary>What happens outside and reaches the application through its window, or in its place a test.</summary>
public abstract record HostEvent;

public enum PointerButton
{
    Primary,
    Secondary,
    Middle,
}

[Flags]
public enum KeyModifiers
{
    None = 0,
    Shift = 1,
    Control = 2,
    Alt = 4,
    Command = 8,
}

/// <summary>Positions are window pixels, y upwards.</summary>
public sealed record PointerMoved(Vector2 Position) : HostEvent;

public sealed record PointerPressed(Vector2 Position, PointerButton Button, bool Down) : HostEvent;

public sealed record PointerLeft : HostEvent;

/// <summary>Wheel steps: positive y scrolls towards the top, positive x to the right.</summary>
public sealed record PointerScrolled(Vector2 Position, Vector2 Steps) : HostEvent;

public sealed record KeyPressed(Key Key, bool Down, KeyModifiers Modifiers = KeyModifiers.None, bool Repeat = false) : HostEvent;

public sealed record TextTyped(string Text) : HostEvent;

/// <summary>Text that an input method is still composing; an empty text ends the composition.</summary>
public sealed record TextComposed(string Text, int SelectionStart, int SelectionLength) : HostEvent;

public sealed record WindowResized : HostEvent;

public sealed record FocusChanged(bool Focused) : HostEvent;

public sealed record CloseRequested : HostEvent;

/// <summary>A second start of the program handed its link over.</summary>
public sealed record LinkForwarded(string Link) : HostEvent;
