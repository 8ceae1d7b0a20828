using Norvi.app.activities;
using Norvi.app.system;
using Norvi.app.ui;
using Norvi.Engine;

namespace Norvi.Tests.Hosting;

/// <summary>
/// The whole application, started as its window starts it, with a person's hands on it. Its time is the test's, its files lie in a
/// folder of its own, and a script plays the web. At the end it is closed like a window, and its files are complete.
/// </summary>
public sealed class TestApp : TestScreen
{
    private readonly TemporaryFolder? ownFolder;

    /// <param name="dataFolder">Files of an earlier run to start with; without one the run begins with an empty folder, which goes with it.</param>
    /// <param name="service">The web service that the application is set up for; without it there is none.</param>
    /// <param name="online">Has it talk over the real network to the service that the data folder's settings name.</param>
    /// <param name="shipped">What it is shipped with in place of its own content, such as <see cref="BareContent.Folder"/>.</param>
    /// <param name="beforeStart">Sets up what the application finds at its start: a link, another device, another web.</param>
    public TestApp(
        string? dataFolder = null,
        ScriptedService? service = null,
        int width = 1280,
        int height = 800,
        bool online = false,
        string? shipped = null,
        Action? beforeStart = null)
        : base(width, height)
    {
        if (dataFolder is null) ownFolder = new TemporaryFolder();
        DataFolder = dataFolder ?? ownFolder!.Path;
        Folders.Use(DataFolder);
        if (shipped is not null) Folders.Shipped = shipped;
        if (service is not null) ScriptedService.Configure(DataFolder, further: service.Settings);
        if (!online) HttpTransfer.Web = service?.Web ?? new ScriptedWeb();
        beforeStart?.Invoke();
        StartScenes.Open(Launch.Option("scene"));
        NextFrame();
    }

    public string DataFolder { get; }

    /// <summary>Runs frames until this kind of screen is there, and can be used.</summary>
    public T UntilShown<T>(double withinSeconds = 60) where T : class, IActivityLoader
    {
        Until(() => ActivityManager.CurrentActivity is T && !LayoutManager.IsLoading, withinSeconds, typeof(T).Name);
        return (T)ActivityManager.CurrentActivity!;
    }

    /// <summary>Waits until nothing loads, and then so long that another press would count.</summary>
    public void Settle(double seconds = .6)
    {
        Frames(2);
        Until(() => !LayoutManager.IsLoading, what: "The end of the loading overlay");
        Pass(seconds);
    }

    /// <summary>Waits for the invitation to sign up that ends a guest's score screen, and puts it off.</summary>
    public void DeclineInvitation()
    {
        Until(() => Sees("Remind Me Later"), what: "The invitation");
        Pass(1);
        Click("m_ButtonB");
        Pass(1);
    }

    /// <summary>Closes the window and lets the application finish its work.</summary>
    public void Close(double withinSeconds = 20)
    {
        Host.Send(new CloseRequested());
        Until(() => Ended, withinSeconds, "The end of the application");
    }

    public override void Dispose()
    {
        if (!Ended) App.Quit();
        Until(() => Ended, what: "The end of the application");
        base.Dispose();
        ownFolder?.Dispose();
    }
}
