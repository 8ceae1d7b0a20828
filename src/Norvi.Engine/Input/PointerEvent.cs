using System.Numerics;

namespace Norvi.Engine;

/// <summary>One thing that the pointer did, as its handlers are told. Positions are window pixels.</summary>
public sealed record PointerEvent
{
    public Vector2 Position { get; init; }

    /// <summary>Where the button went down; the same as <see cref="Position"/> while none is held.</summary>
    public Vector2 PressPosition { get; init; }

    /// <summary>The way since the last event of the same drag.</summary>
    public Vector2 Delta { get; init; }

    /// <summary>Wheel steps: positive y scrolls towards the top.</summary>
    public Vector2 Steps { get; init; }

    public PointerButton Button { get; init; }

    /// <summary>Presses in quick succession on one spot: 2 for a double click.</summary>
    public int Presses { get; init; } = 1;

    /// <summary>The topmost object under the pointer, or null.</summary>
    public SceneObject? Hit { get; init; }
}
