using System.Numerics;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>A window that exists in memory only. Tests feed it with events and look at its picture.</summary>
public sealed class OffscreenHost(int width = 1280, int height = 800) : IHost
{
    private readonly Queue<HostEvent> events = new();
    private SKSurface surface = Create(width, height);
    private PaintFrame? unpainted;
    private bool holdsLastPicture;

    public Vector2 PixelSize { get; private set; } = new(width, height);
    public float Dpi { get; set; } = 96;

    public DisplayFacts Display => new(PixelSize, [PixelSize], IsFullScreen: false, "Software");
    public bool Focused { get; private set; } = true;
    public bool IsMinimised { get; set; }
    public string Title { get; set; } = "";
    public string Clipboard { get; set; } = "";
    public CursorShape Cursor { get; private set; }
    public Rect? TextInputCaret { get; private set; }
    public bool Hidden { get; private set; }
    public bool KeepsAwake { get; private set; }

    /// <summary>Frames are painted only when somebody looks at the picture, which lets a game of minutes pass in a second.</summary>
    public bool PaintsWhenAsked { get; set; }

    /// <summary>Frames drawn so far.</summary>
    public int DrawnFrames { get; private set; }

    public void Send(HostEvent hostEvent)
    {
        if (hostEvent is FocusChanged { Focused: var focused }) Focused = focused;
        events.Enqueue(hostEvent);
    }

    public void Resize(int newWidth, int newHeight)
    {
        surface.Dispose();
        surface = Create(newWidth, newHeight);
        holdsLastPicture = false;
        PixelSize = new Vector2(newWidth, newHeight);
        Send(new WindowResized());
    }

    /// <summary>The picture as last drawn.</summary>
    public SKImage Snapshot()
    {
        PaintNow();
        return surface.Snapshot();
    }

    public void SavePicture(string path)
    {
        using var image = Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var file = File.Create(path);
        data.SaveTo(file);
    }

    public IEnumerable<HostEvent> TakeEvents()
    {
        // Exactly those present now: a handler that sends another one finds it in the next frame.
        var taken = events.ToArray();
        events.Clear();
        return taken;
    }

    public void Draw(PaintFrame paint)
    {
        DrawnFrames++;
        unpainted = paint;
        if (!PaintsWhenAsked) PaintNow();
    }

    public void Rest(double seconds) { }

    public void Wake() { }

    public void SetTextInput(Rect? caret) => TextInputCaret = caret;

    public void SetCursor(CursorShape shape) => Cursor = shape;

    public void SetMinimumSize(Vector2 pixels) { }

    public void SetMaximumSize(Vector2 pixels) { }

    public void SetSize(Vector2 pixels) => Resize((int)pixels.X, (int)pixels.Y);

    public void SetFullScreen(bool fullScreen) { }

    /// <summary>Like a desktop without a file dialog.</summary>
    public Task<FileChoice> ChooseFile(string title, string acceptText) => Task.FromResult(new FileChoice(WasShown: false, null));

    public void SetKeepsAwake(bool awake) => KeepsAwake = awake;

    public void Hide() => Hidden = true;

    public void BringToFront() { }

    public void Dispose() => surface.Dispose();

    private void PaintNow()
    {
        unpainted?.Invoke(surface.Canvas, holdsLastPicture);
        holdsLastPicture |= unpainted is not null;
        unpainted = null;
    }

    private static SKSurface Create(int width, int height) =>
        SKSurface.Create(new SKImageInfo(width, height));
}
