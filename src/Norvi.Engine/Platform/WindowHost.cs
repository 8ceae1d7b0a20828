/*
 * Runs the application's desktop window on SDL. The constructor sets SDL's hints, starts its video
 * part, and opens a window with an OpenGL surface or, failing that, a software one. TakeEvents
 * collects SDL's events and queued signals, Draw paints at the last size taken, and Rest waits for
 * the next frame, choosing its way of waiting by what TakeEvents last found. Wake ends either way
 * of waiting and is also called from signal handlers, which run on other threads.
 */
using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Norvi.Engine;

/// <summary>What draws a window's picture.</summary>
public enum WindowDrawing
{
    /// <summary>The graphics card where there is one, else the processor.</summary>
    Best,
    /// <summary>
    /// Skips the question whether there is a graphics card and accepts a slow one, but still falls
    /// back to the processor when no OpenGL surface can be made.
    /// </summary>
    OpenGl,
    Software,
}

/// <summary>There can be no window here; the message says in one sentence why.</summary>
public sealed class NoWindowException(string message) : Exception(message);

/// <summary>The application's window on the desktop.</summary>
public sealed unsafe class WindowHost : IHost
{
    /// <summary>
    /// Filled by CloseOnSignal on another thread and emptied by TakeEvents, hence the concurrent
    /// queue.
    /// </summary>
    private readonly ConcurrentQueue<HostEvent> signals = new();
    private readonly List<PosixSignalRegistration> signalHandlers = [];
    /// <summary>
    /// Ends the wait that Rest makes while events stream in; SDL's own wait needs a pushed event
    /// instead.
    /// </summary>
    private readonly ManualResetEventSlim work = new();
    private readonly Dictionary<CursorShape, nint> cursors = [];
    /// <summary>
    /// One list serves each call of TakeEvents, which clears it first: a caller must be done with
    /// the last result by then. Rest reads its count.
    /// </summary>
    private readonly List<HostEvent> taken = [];
    private readonly SDL_Window* window;
    private readonly IWindowSurface surface;
    private CursorShape cursor;
    /// <summary>
    /// Set when SDL's wait in Rest ran out without an event; it spares the next TakeEvents its
    /// polling, once.
    /// </summary>
    private bool wasCalm;
    /// <summary>
    /// Goes to 1 with the first Wake and back to 0 in TakeEvents, so a burst of wakes pushes a
    /// single SDL event.
    /// </summary>
    private int woken;

    /// <summary>Opens the window.</summary>
    /// <param name="size">Its size where one unit of the desktop is one pixel; a desktop that enlarges everything enlarges it too.</param>
    /// <exception cref="NoWindowException">There is no display.</exception>
    public WindowHost(string title, Vector2 size, WindowDrawing drawing = WindowDrawing.Best)
    {
        if (!HasDisplay) throw new NoWindowException("There is no desktop to open the window on: neither DISPLAY nor WAYLAND_DISPLAY is set.");
        Task.Run(Fonts.WarmUp);
        // Hints come before SDL starts. This one leaves the signals to CloseOnSignal.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0"u8);
        // Tells SDL that the application shows unfinished input itself, which it gets as
        // TextComposed.
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);
        // The software surface is for windows without a graphics card: it must not reach for one by itself.
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        // The click that brings the window to the front counts, as it does in other programs.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        // With this extension a short click comes twice where the window manager looks at clicks first.
        SDL_SetHint("SDL_VIDEO_X11_XINPUT2"u8, "0"u8);
        // Where nothing speaks of Wayland, looking for it takes time and leaves complaints on standard error.
        if (OperatingSystem.IsLinux() && IsUnset("WAYLAND_DISPLAY") && IsUnset("SDL_VIDEO_DRIVER")) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11"u8);
        SDL_SetHint(SDL_HINT_APP_ID, title.ToLowerInvariant());
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO)) throw new NoWindowException($"The window can't be opened: {SDL_GetError()}.");
        window = Open(title, FitToDisplay(size), drawing, out surface);
        if (window is null)
        {
            // Read before SDL shuts down, as later SDL calls may replace the message.
            var reason = SDL_GetError();
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
            throw new NoWindowException($"The window can't be opened: {reason}.");
        }
        PixelSize = ReadPixelSize();
        Focused = (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != 0;
        // Hooked up last, so that a failed start leaves no handler behind and Wake finds SDL
        // running.
        foreach (var signal in (PosixSignal[])[PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP])
            signalHandlers.Add(PosixSignalRegistration.Create(signal, CloseOnSignal));
    }

    public Vector2 PixelSize { get; private set; }

    /// <summary>
    /// A scale of 1.5 gives 144; where SDL knows no scale, it is 96.
    /// </summary>
    public float Dpi => 96 * (SDL_GetWindowDisplayScale(window) is > 0 and var scale ? scale : 1);

    public DisplayFacts Display
    {
        get
        {
            var display = SDL_GetDisplayForWindow(window);
            using var modes = SDL_GetFullscreenDisplayModes(display);
            var present = SDL_GetCurrentDisplayMode(display);
            // Modes that differ only in their refresh rate have the same size and are listed once.
            // Without a current mode the window's own size stands in.
            return new DisplayFacts(
                present is null ? PixelSize : SizeOf(*present),
                [.. Enumerable.Range(0, modes?.Count ?? 0).Select(index => SizeOf(modes![index])).Distinct()],
                SDL_GetWindowFlags(window).HasFlag(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN),
                UsesOpenGl ? "OpenGL" : "Software");

            static Vector2 SizeOf(SDL_DisplayMode mode) => new Vector2(mode.w, mode.h) * mode.pixel_density;
        }
    }

    public bool Focused { get; private set; }

    public bool IsMinimised => SDL_GetWindowFlags(window).HasFlag(SDL_WindowFlags.SDL_WINDOW_MINIMIZED);

    public string Title { set => SDL_SetWindowTitle(window, value); }

    public string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    /// <summary>Whether the graphics card draws.</summary>
    public bool UsesOpenGl => surface is OpenGlSurface;

    /// <summary>Whether there may be a desktop to show something on.</summary>
    internal static bool HasDisplay => !OperatingSystem.IsLinux() || !IsUnset("DISPLAY") || !IsUnset("WAYLAND_DISPLAY");

    /// <summary>
    /// Pixels for one window unit; 1 where SDL gives no answer, so the divisions by it never meet
    /// zero.
    /// </summary>
    private float Density => SDL_GetWindowPixelDensity(window) is > 0 and var density ? density : 1;

    public IEnumerable<HostEvent> TakeEvents()
    {
        // Cleared before the queues are read, so what a later wake announces is found now or next
        // time. Were woken cleared first, this reset could wipe out a wake just made, while woken
        // kept others from repeating it.
        work.Reset();
        Volatile.Write(ref woken, 0);
        taken.Clear();
        // A rest that ran its full time has just asked the window system: nothing is there.
        SDL_Event given;
        while (!wasCalm && SDL_PollEvent(&given)) Take(given);
        while (signals.TryDequeue(out var signal)) taken.Add(signal);
        wasCalm = false;
        return taken;
    }

    public void Draw(PaintFrame paint) => surface.Draw((int)PixelSize.X, (int)PixelSize.Y, paint);

    /// <summary>The first event after a calm ends the rest at once; while they stream in, frames keep their even pace.</summary>
    public void Rest(double seconds)
    {
        // Part milliseconds are cut off: 0.0005 seconds become 0 and there is no rest.
        var milliseconds = (int)(seconds * 1000);
        if (milliseconds <= 0 || work.IsSet) return;
        // After a call that brought events only Wake cuts the rest short, and new input stays
        // queued in SDL. After an empty one SDL does the waiting and input ends it; with null in
        // place of an event, SDL leaves what it found in its queue for TakeEvents.
        if (taken.Count > 0) work.Wait(milliseconds);
        else wasCalm = !SDL_WaitEventTimeout(null, milliseconds);
    }

    public void Wake()
    {
        if (Interlocked.Exchange(ref woken, 1) == 1) return;
        work.Set();
        // Ends SDL's wait in Rest, which does not look at work. Translate gives null for this
        // type, so the application never sees it.
        var nudge = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_USER };
        SDL_PushEvent(&nudge);
    }

    public void SetTextInput(Rect? caret)
    {
        if (caret is not { } place)
        {
            SDL_StopTextInput(window);
            return;
        }
        // The caret is in pixels from the lower edge, SDL wants window units from the upper one:
        // with a height of 1200, a Top of 1100 and a density of 2, y is 50.
        var density = Density;
        var area = new SDL_Rect
        {
            x = (int)(place.X / density),
            y = (int)((PixelSize.Y - place.Top) / density),
            w = Math.Max(1, (int)(place.Width / density)),
            h = Math.Max(1, (int)(place.Height / density)),
        };
        SDL_SetTextInputArea(window, &area, 0);
        // While input is active, further calls only move the area.
        if (!SDL_TextInputActive(window)) SDL_StartTextInput(window);
    }

    public void SetCursor(CursorShape shape)
    {
        if (cursor == shape) return;
        cursor = shape;
        if (!cursors.TryGetValue(shape, out var made))
        {
            // A cursor that can't be made is kept as zero, so it is not tried again at each
            // change.
            made = (nint)SDL_CreateSystemCursor(shape switch
            {
                CursorShape.Hand => SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER,
                CursorShape.Text => SDL_SystemCursor.SDL_SYSTEM_CURSOR_TEXT,
                _ => SDL_SystemCursor.SDL_SYSTEM_CURSOR_DEFAULT,
            });
            cursors[shape] = made;
        }
        SDL_SetCursor((SDL_Cursor*)made);
    }

    /// <summary>
    /// Pixels become window units here and in the next two methods: 1600 pixels at a density of 2
    /// are 800 units.
    /// </summary>
    public void SetMinimumSize(Vector2 pixels) => SDL_SetWindowMinimumSize(window, (int)(pixels.X / Density), (int)(pixels.Y / Density));

    public void SetMaximumSize(Vector2 pixels) => SDL_SetWindowMaximumSize(window, (int)(pixels.X / Density), (int)(pixels.Y / Density));

    public void SetSize(Vector2 pixels) => SDL_SetWindowSize(window, (int)(pixels.X / Density), (int)(pixels.Y / Density));

    public void SetFullScreen(bool fullScreen) => SDL_SetWindowFullscreen(window, fullScreen);

    public Task<FileChoice> ChooseFile(string title, string acceptText) => FileDialog.Show(window, title, acceptText);

    /// <summary>
    /// Until the first call the constructor's hint lets the screen saver run.
    /// </summary>
    public void SetKeepsAwake(bool awake) => _ = awake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();

    /// <summary>The picture that the desktop shows for the window.</summary>
    public void SetIcon(SKImage picture)
    {
        using var pixels = new SKBitmap(new SKImageInfo(picture.Width, picture.Height, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        if (!picture.ReadPixels(pixels.Info, pixels.GetPixels(), pixels.RowBytes, 0, 0)) return;
        // The surface borrows the bitmap's memory, so it has to go before the bitmap does.
        // ARGB8888 names the order within a 32-bit number, which on little-endian machines is
        // Skia's byte order BGRA.
        var icon = SDL_CreateSurfaceFrom(pixels.Width, pixels.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888, pixels.GetPixels(), pixels.RowBytes);
        SDL_SetWindowIcon(window, icon);
        SDL_DestroySurface(icon);
    }

    public void Hide() => SDL_HideWindow(window);

    public void BringToFront()
    {
        // It would also end the maximised state.
        if (IsMinimised) SDL_RestoreWindow(window);
        SDL_RaiseWindow(window);
    }

    public void Dispose()
    {
        // Signals are let go first because their handler calls into SDL; the surface goes before
        // the window it draws into, and SDL's video part last.
        foreach (var handler in signalHandlers) handler.Dispose();
        foreach (var made in cursors.Values) SDL_DestroyCursor((SDL_Cursor*)made);
        surface.Dispose();
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    private static bool IsUnset(string variable) => string.IsNullOrEmpty(Environment.GetEnvironmentVariable(variable));

    private static Vector2 FitToDisplay(Vector2 size)
    {
        var display = SDL_GetPrimaryDisplay();
        if (SDL_GetDisplayContentScale(display) is > 0 and var scale) size *= scale;
        SDL_Rect room;
        // At a scale of 1.5, 1280 x 720 grows to 1920 x 1080, and usable bounds of 1920 x 1040 cut
        // it to 1920 x 1040. Without bounds the size stays as scaled.
        return SDL_GetDisplayUsableBounds(display, &room) ? Vector2.Min(size, new Vector2(room.w, room.h)) : size;
    }

    private static SDL_Window* Open(string title, Vector2 size, WindowDrawing drawing, out IWindowSurface surface)
    {
        const SDL_WindowFlags flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        if (drawing == WindowDrawing.OpenGl || (drawing == WindowDrawing.Best && OpenGlSurface.HasGraphicsCard()))
        {
            OpenGlSurface.Prepare();
            var withOpenGl = SDL_CreateWindow(title, (int)size.X, (int)size.Y, flags | SDL_WindowFlags.SDL_WINDOW_OPENGL);
            if (withOpenGl is not null)
            {
                if (OpenGlSurface.TryCreate(withOpenGl, evenIfSlow: drawing == WindowDrawing.OpenGl) is { } quick)
                {
                    surface = quick;
                    return withOpenGl;
                }
                // The software surface gets a window without the OpenGL flag, so this one is given
                // up.
                SDL_DestroyWindow(withOpenGl);
            }
        }
        var plain = SDL_CreateWindow(title, (int)size.X, (int)size.Y, flags);
        // The window may be null here; the constructor checks for that before it uses the surface.
        surface = new SoftwareSurface(plain);
        return plain;
    }

    private void Take(in SDL_Event given)
    {
        switch (given.Type)
        {
            // After a change of size the window has new pixels, also when it is back at its old size.
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED when ReadPixelSize() == PixelSize:
                Scene.Repaint();
                return;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                // Set before the next event is translated, since Translate turns positions over
                // with this height.
                PixelSize = ReadPixelSize();
                taken.Add(new WindowResized());
                return;
        }
        var translated = WindowEvents.Translate(given, Density, PixelSize.Y);
        if (translated is null) return;
        if (translated is FocusChanged change) Focused = change.Focused;
        taken.Add(translated);
    }

    private Vector2 ReadPixelSize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        // At least 1 each way, so a surface is never asked for an empty picture.
        return new Vector2(Math.Max(1, width), Math.Max(1, height));
    }

    private void CloseOnSignal(PosixSignalContext signal)
    {
        // Keeps the system from ending the process at once; the application gets the same request
        // as from the window's close button. It is queued before Wake, so whoever wakes finds it.
        signal.Cancel = true;
        signals.Enqueue(new CloseRequested());
        Wake();
    }
}
