using System.Numerics;
using Norvi.Core;
using Norvi.Engine;

Launch.Read(args);
var drawing = Enum.TryParse<WindowDrawing>(Launch.Option("drawing"), ignoreCase: true, out var wanted) ? wanted : WindowDrawing.Best;
try
{
    using var instance = SingleInstance.Claim(Folders.Persistent, Launch.Link);
    if (instance is null) return 0;
    // Read before anything is saved: with an unusable key every learner's file would fail in silence.
    _ = ServiceSettings.Current;
    using var loop = new FrameLoop(new WindowHost("Norvi", new Vector2(1280, 800), drawing));
    StartScenes.Open(Launch.Option("scene"));
    _ = ReportFirstFrame();
    return loop.Run();
}
catch (Exception fault) when (fault is NoWindowException or TimeoutException or InvalidDataException)
{
    MessageBox.Show("Norvi", fault.Message);
    return 1;
}

static async Task ReportFirstFrame()
{
    await Frame.Next;
    Log.Message("The first frame is drawn.");
}
