using System.Numerics;

NativeHeap.KeepSmall();
Launch.Read(args);
if (StartScenes.Refusal(Launch.Option("scene")) is { } refusal)
{
    StandardError.WriteLine(refusal);
    return 1;
}
var drawing = Enum.TryParse<WindowDrawing>(Launch.Option("drawing"), ignoreCase: true, out var wanted) ? wanted : WindowDrawing.Best;
try
{
    using var instance = SingleInstance.Claim(Folders.Persistent, Launch.Link);
    if (instance is null) return 0;
    WarmUp.RecallLastStart();
    Log.OpenFile(Path.Combine(Folders.Persistent, "norvi.log"));
    var settings = Task.Run(static () => ServiceSettings.Current);
    WarmUp.Begin();
    // The symbols are on every screen: another core reads them while the window opens.
    _ = SpriteAssets.LoadUIAsync();
    var window = new WindowHost("Norvi", new Vector2(1280, 800), drawing);
    using var loop = new FrameLoop(window);
    // Known before anything is saved: with an unusable key every learner's file would fail in silence.
    settings.GetAwaiter().GetResult();
    // Before the scene asks for its first frame: the program starts its work when the window has been painted.
    _ = FinishWindow(window);
    StartScenes.Open(Launch.Option("scene"));
    return loop.Run();
}
catch (Exception fault) when (fault is NoWindowException or TimeoutException or InvalidDataException)
{
    MessageBox.Show("Norvi", fault.Message);
    return 1;
}
catch (Exception fault) when (MissingLibrary.Describe(fault) is { } missing)
{
    MessageBox.Show("Norvi", missing);
    return 1;
}

static async Task FinishWindow(WindowHost window)
{
    await Frame.Next;
    Log.Message("The first frame is drawn.");
    if (await Resources.LoadAsync<Sprite>("AppIcon") is { Picture: { } icon }) window.SetIcon(icon);
}
