using System.Numerics;

namespace Norvi.Engine;

/// <summary>The pointer as the application sees it. Components hear of it through <see cref="IPointerClick"/> and its like.</summary>
public static class Pointer
{
    private static readonly PerRun<PointerRouter> State = new();

    /// <summary>In window pixels; where it was last seen when it has left the window.</summary>
    public static Vector2 Position => State.Value.Position;

    /// <summary>The topmost object under the pointer, or null.</summary>
    public static SceneObject? Hit => State.Value.Hit;

    /// <summary>Whether a button of the pointer is held.</summary>
    public static bool IsDown => State.Value.IsDown;

    /// <summary>Does to the object what a click on it would, without the pointer.</summary>
    public static void Click(SceneObject target)
    {
        var center = target.Rect.WorldRect.Center;
        var e = new PointerEvent { Position = center, PressPosition = center, Hit = target };
        Routing.Tell<IPointerClick>(Routing.FindHandler<IPointerClick>(target), handler => handler.OnPointerClick(e));
    }

    internal static void Handle(HostEvent hostEvent) => State.Value.Handle(hostEvent);

    /// <summary>Something visible has changed: another object may lie under the pointer now.</summary>
    internal static void LookAgain() => State.Value.LookAgain();
}
