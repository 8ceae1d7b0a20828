/*
 * Maps one SDL event to one HostEvent and keeps no state: Translate chooses by the event's type,
 * Press sorts out the mouse buttons, and Compose converts the selection of an input method. Null
 * tells WindowHost.Take to drop the event. Positions arrive in window units from the upper edge
 * and leave in pixels from the lower one, so density and height must be those the window has when
 * the event is taken.
 */
using System.Numerics;
using SDL;

namespace Norvi.Engine;

/// <summary>Turns the window system's events into ours.</summary>
internal static class WindowEvents
{
    /// <summary>The event in our terms, or null when it means nothing to the application.</summary>
    /// <param name="given">As the window system gave it; its positions run downwards.</param>
    /// <param name="density">Pixels for one of the window system's units.</param>
    /// <param name="height">The window's height in pixels.</param>
    public static HostEvent? Translate(in SDL_Event given, float density, float height)
    {
        switch (given.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                return new PointerMoved(At(given.motion.x, given.motion.y));
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                return Press(given.button, At(given.button.x, given.button.y));
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                return new PointerScrolled(At(given.wheel.mouse_x, given.wheel.mouse_y), new Vector2(given.wheel.x, given.wheel.y));
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                return new PointerLeft();
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                var key = WindowKeys.Of(given.key.key);
                // A key that WindowKeys maps to None is dropped here, both going down and coming
                // up.
                return key == Key.None ? null : new KeyPressed(key, given.key.down, WindowKeys.Modifiers(given.key.mod), given.key.repeat);
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                return given.text.GetText() is { Length: > 0 } typed ? new TextTyped(typed) : null;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                return Compose(given.edit.GetText() ?? "", given.edit.start, given.edit.length);
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                return new FocusChanged(true);
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                return new FocusChanged(false);
            case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                return new CloseRequested();
            default:
                return null;
        }

        // With a density of 2 and a height of 1200, the point (100, 50) becomes (200, 1100).
        Vector2 At(float x, float y) => new(x * density, height - y * density);
    }

    /// <summary>
    /// The side button X1 becomes a Back key and loses its position; buttons not listed give null.
    /// </summary>
    private static HostEvent? Press(SDL_MouseButtonEvent press, Vector2 position) => press.Button switch
    {
        SDLButton.SDL_BUTTON_LEFT => new PointerPressed(position, PointerButton.Primary, press.down),
        SDLButton.SDL_BUTTON_RIGHT => new PointerPressed(position, PointerButton.Secondary, press.down),
        SDLButton.SDL_BUTTON_MIDDLE => new PointerPressed(position, PointerButton.Middle, press.down),
        SDLButton.SDL_BUTTON_X1 => new KeyPressed(Key.Back, press.down),
        _ => null,
    };

    /// <summary>The selection comes in code points and leaves in characters.</summary>
    private static TextComposed Compose(string text, int start, int length)
    {
        var from = Characters(text, 0, start);
        // In an "a" followed by an emoji that takes two chars, start 1 and length 1 give from 1
        // and a length of 2.
        return new TextComposed(text, from, Characters(text, from, length));
    }

    private static int Characters(string text, int from, int codePoints)
    {
        var end = from;
        // A negative count gives 0, and a count beyond the text stops at its end, so the selection
        // stays inside the string.
        for (; codePoints > 0 && end < text.Length; codePoints--) end += char.IsSurrogatePair(text, end) ? 2 : 1;
        return end - from;
    }
}
