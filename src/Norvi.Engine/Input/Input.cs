namespace Norvi.Engine;

/// <summary>What the keys do in the present frame, except those that the focused control took for itself or was clicked by.</summary>
public static class Input
{
    private static readonly PerRun<InputState> State = new();

    public static KeyModifiers Modifiers => State.Value.Modifiers;

    public static bool IsDown(Key key) => State.Value.Held.Contains(key);

    /// <summary>The key was pressed since the last frame. Repeats of a held key do not count.</summary>
    public static bool WentDown(Key key) => State.Value.Pressed.Contains(key);

    public static bool WentUp(Key key) => State.Value.Released.Contains(key);

    internal static void BeginFrame()
    {
        State.Value.Pressed.Clear();
        State.Value.Released.Clear();
    }

    internal static void Handle(HostEvent hostEvent)
    {
        var state = State.Value;
        switch (hostEvent)
        {
            case KeyPressed { Down: true } press:
                state.Modifiers = press.Modifiers;
                if (Focus.TakeKey(press)) break;
                if (state.Held.Add(press.Key)) state.Pressed.Add(press.Key);
                if (Focus.UseKey(press)) state.Pressed.Remove(press.Key);
                break;
            case KeyPressed release:
                state.Modifiers = release.Modifiers;
                if (state.Held.Remove(release.Key)) state.Released.Add(release.Key);
                break;
            case TextTyped { Text: var text }:
                Focus.TakeText(taker => taker.OnTyped(text));
                break;
            case TextComposed composition:
                Focus.TakeText(taker => taker.OnComposed(composition));
                break;
            case FocusChanged { Focused: false }:
                // Keys let go in another window are never told: they count as released here.
                foreach (var key in state.Held) state.Released.Add(key);
                state.Held.Clear();
                state.Modifiers = KeyModifiers.None;
                Pointer.Handle(hostEvent);
                break;
            default:
                Pointer.Handle(hostEvent);
                break;
        }
    }

    private sealed class InputState
    {
        public readonly HashSet<Key> Held = [];
        public readonly HashSet<Key> Pressed = [];
        public readonly HashSet<Key> Released = [];
        public KeyModifiers Modifiers;
    }
}
