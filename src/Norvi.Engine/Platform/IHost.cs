using System.Numerics;

namespace Norvi.Engine;

/// <summary>What the application runs in: a window, or in a test a surface in memory.</summary>
public interface IHost : IDisposable
{
    /// <summary>Size of the drawing surface in pixels.</summary>
    Vector2 PixelSize { get; }

    /// <summary>Dots per inch: 96 times the display's scale.</summary>
    float Dpi { get; }

    DisplayFacts Display { get; }

    bool Focused { get; }

    /// <summary>Nothing is drawn while it is.</summary>
    bool IsMinimised { get; }

    string Title { set; }

    string Clipboard { get; set; }

    /// <summary>The events since the last call, oldest first.</summary>
    IEnumerable<HostEvent> TakeEvents();

    /// <summary>Draws one frame and shows it.</summary>
    void Draw(PaintFrame paint);

    /// <summary>Waits for the next frame's moment, or less when events or work come in.</summary>
    void Rest(double seconds);

    /// <summary>Ends a rest. May be called from any thread.</summary>
    void Wake();

    /// <summary>Text input for the focused field: switches the input method on and tells it where the caret is (window pixels), or off with null.</summary>
    void SetTextInput(Rect? caret);

    void SetCursor(CursorShape shape);

    void SetMinimumSize(Vector2 pixels);

    /// <summary>It does not hold for a window that fills the screen.</summary>
    void SetMaximumSize(Vector2 pixels);

    /// <summary>Asks for another size. The window has it once <see cref="WindowResized"/> is told, if the system agrees.</summary>
    void SetSize(Vector2 pixels);

    void SetFullScreen(bool fullScreen);

    /// <summary>Keeps the screen saver away, or leaves it to the system again. For <see cref="ScreenSleep"/>.</summary>
    void SetKeepsAwake(bool awake);

    /// <summary>Asks for one file to open, in the system's own dialog. Frames go on meanwhile.</summary>
    Task<FileChoice> ChooseFile(string title, string acceptText);

    /// <summary>Takes the window off the screen while work behind it is being finished.</summary>
    void Hide();

    void BringToFront();
}

public enum CursorShape
{
    Arrow,
    Hand,
    Text,
}
