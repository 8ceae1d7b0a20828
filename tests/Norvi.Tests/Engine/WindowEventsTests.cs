/*
 * Feeds hand-made SDL events to WindowEvents.Translate and compares the engine events that come
 * back, so no window is needed. The table covers pointer, wheel, keys and closing, and a separate
 * test covers text that is still being composed.
 */
using System.Runtime.InteropServices;
using Norvi.Engine;
using SDL;

namespace Norvi.Tests.Engine;

public sealed unsafe class WindowEventsTests
{
    /// <summary>
    /// Positions are multiplied by the density and then counted from the bottom: (10, 20) becomes
    /// (20, 800 - 40), which is (20, 760).
    /// </summary>
    private const float Density = 2;
    private const float Height = 800;

    /// <summary>
    /// A y of 400 lands on 0, so those cases can expect the default point. Scrolling is not scaled,
    /// the fourth mouse button acts as the Back key, Num Lock is left out of the modifiers, and
    /// null stands for an event the engine does not get.
    /// </summary>
    public static readonly TheoryData<SDL_Event, HostEvent?> Events = new()
    {
        { new() { motion = new() { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = 10, y = 20 } }, new PointerMoved(new(20, 760)) },
        {
            new() { button = new() { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, button = 3, down = true, y = 400 } },
            new PointerPressed(default, PointerButton.Secondary, true)
        },
        { new() { button = new() { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, button = 4 } }, new KeyPressed(Key.Back, false) },
        { new() { wheel = new() { type = SDL_EventType.SDL_EVENT_MOUSE_WHEEL, x = 1, y = -2, mouse_y = 400 } }, new PointerScrolled(default, new(1, -2)) },
        { Press(SDL_Keycode.SDLK_KP_ENTER, SDL_Keymod.SDL_KMOD_RSHIFT), new KeyPressed(Key.Return, true, KeyModifiers.Shift) },
        { Press(SDL_Keycode.SDLK_Z, SDL_Keymod.SDL_KMOD_LCTRL | SDL_Keymod.SDL_KMOD_NUM), new KeyPressed(Key.Z, true, KeyModifiers.Control) },
        { Press(SDL_Keycode.SDLK_F12, SDL_Keymod.SDL_KMOD_NONE), new KeyPressed(Key.F12, true) },
        { Press(SDL_Keycode.SDLK_VOLUMEUP, SDL_Keymod.SDL_KMOD_NONE), null },
        { new() { quit = new() { type = SDL_EventType.SDL_EVENT_QUIT } }, new CloseRequested() },
    };

    [Theory]
    [MemberData(nameof(Events), DisableDiscoveryEnumeration = true)]
    public void Events_arrive_in_the_engine_s_own_terms(SDL_Event given, HostEvent? expected) =>
        Assert.Equal(expected, WindowEvents.Translate(given, Density, Height));

    /// <summary>The input method counts code points: one for the musical clef that takes two characters.</summary>
    [Fact]
    public void A_composition_s_selection_is_counted_in_characters()
    {
        var text = Marshal.StringToCoTaskMemUTF8("a𝄞bcd");
        // The two code points before the selection take three characters, so it starts at 3. Nine
        // code points would reach past the end, so the length is cut to the three that are left.
        var given = new SDL_Event { edit = new() { type = SDL_EventType.SDL_EVENT_TEXT_EDITING, text = (byte*)text, start = 2, length = 9 } };
        Assert.Equal(new TextComposed("a𝄞bcd", 3, 3), WindowEvents.Translate(given, Density, Height));
        Marshal.FreeCoTaskMem(text);
    }

    private static SDL_Event Press(SDL_Keycode key, SDL_Keymod held) =>
        new() { key = new() { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = key, mod = held, down = true } };
}
