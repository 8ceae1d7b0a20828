using System.Numerics;

namespace Norvi.Engine;

/// <summary>The one object that the keys work on.</summary>
public static class Focus
{
    private static readonly PerRun<FocusState> State = new();

    /// <summary>The object with the focus, or null. An object that is destroyed or deactivated has lost it.</summary>
    public static SceneObject? Current
    {
        get => State.Value.Current;
        set => State.Value.Move(value, byPointer: false);
    }

    /// <summary>Whether the focus should be shown: it came while the learner used the keys. Whoever uses the pointer does not need to see it.</summary>
    public static bool IsVisible => Current is not null && !State.Value.ByPointer;

    /// <summary>Whether a key was pressed since the pointer was.</summary>
    public static bool KeysInUse => !State.Value.LastUsedPointer;

    /// <summary>Whether Tab and Shift+Tab move the focus in reading order. An application with an order of its own turns it off.</summary>
    public static bool TabMoves { get => State.Value.TabMoves; set => State.Value.TabMoves = value; }

    /// <summary>Controls that can have the focus now, in reading order.</summary>
    public static IReadOnlyList<SceneObject> Order => FocusOrder.Find();

    /// <summary>Moves the focus to the next control in reading order, or to the one before; from the last to the first.</summary>
    public static void MoveOn(bool backwards = false)
    {
        var order = FocusOrder.Find();
        if (order.Count == 0) return;
        var at = Current is { } current ? order.IndexOf(current) : -1;
        if (at < 0 && backwards) at = 0;
        Current = order[(at + (backwards ? -1 : 1) + order.Count) % order.Count];
    }

    /// <summary>The control that lies next in a direction, or null.</summary>
    public static SceneObject? Neighbour(SceneObject from, Vector2 direction) => FocusOrder.Neighbour(from, direction);

    /// <summary>A press: the focus goes to the nearest object there that can have it. Where there is none, nobody has it any longer.</summary>
    internal static void TakePress(SceneObject? hit)
    {
        State.Value.LastUsedPointer = true;
        var target = Routing.FindHandler<ISelect>(hit);
        if (target is null || target.GetAll<ISelect>().All(handler => handler.WantsFocus)) State.Value.Move(target, byPointer: true);
    }

    /// <summary>Answers whether a component took the key for itself.</summary>
    internal static bool TakeKey(KeyPressed key)
    {
        State.Value.LastUsedPointer = false;
        var taken = false;
        Routing.FindHandler<IKeyTaker>(Current, taker => Guard.Run(() => taken = taker.TakeKey(key), taker.GetType().Name) && taken);
        return taken;
    }

    /// <summary>What keys do that nobody took. Answers whether that was all there is to do.</summary>
    internal static bool UseKey(KeyPressed key)
    {
        if (key.Modifiers is not (KeyModifiers.None or KeyModifiers.Shift)) return false;
        if (key.Key == Key.Tab && TabMoves) MoveOn(backwards: key.Modifiers == KeyModifiers.Shift);
        if (key.Key is not (Key.Return or Key.Space) || key.Repeat) return false;
        var used = false;
        Routing.Tell<ISubmit>(Routing.FindHandler<ISubmit>(Current), handler =>
        {
            used |= handler.UsesKey;
            handler.OnSubmit();
        });
        return used;
    }

    internal static void TakeText(Action<ITextTaker> call) => Routing.Tell(Routing.FindHandler<ITextTaker>(Current), call);

    /// <summary>The object can't have the focus any longer.</summary>
    internal static void Leave(SceneObject item)
    {
        if (State.Value.Raw == item) State.Value.Move(null, byPointer: false);
    }

    private sealed class FocusState
    {
        public SceneObject? Raw { get; private set; }
        public SceneObject? Current => Raw is { ActiveInHierarchy: true } ? Raw : null;
        public bool ByPointer { get; private set; }

        /// <summary>Whether a press came after the last key. Before either of them, nobody has asked for the keys.</summary>
        public bool LastUsedPointer { get; set; } = true;

        public bool TabMoves { get; set; } = true;

        public void Move(SceneObject? next, bool byPointer)
        {
            if (next is { ActiveInHierarchy: false }) next = null;
            if (next == Raw) return;
            var former = Raw;
            Raw = next;
            ByPointer = LastUsedPointer;
            Routing.Tell<IDeselect>(former, handler => handler.OnDeselect());
            // Somebody who was told may have moved the focus on.
            if (Raw != next || next is null) return;
            if (!byPointer) next.Parent?.FindUp<ScrollView>()?.Reveal(next);
            Routing.Tell<ISelect>(next, handler => handler.OnSelect());
        }
    }
}
