using Norvi.app.activities;
using Norvi.app.ui;
using Norvi.Core;
using Norvi.Engine;
using Norvi.util;

namespace Norvi.Tests.Hosting;

/// <summary>
/// The whole application, started as its window starts it, with a person's hands on it. Its time is the test's, its files lie in a
/// folder of its own, and a script plays the web. At the end it is closed like a window, and its files are complete.
/// </summary>
public sealed class TestApp : TestScreen
{
    private const string ScriptedHost = "http://service.test";

    private readonly TemporaryFolder? ownFolder;

    /// <param name="dataFolder">Files of an earlier run to start with; without one the run begins with an empty folder, which goes with it.</param>
    /// <param name="service">What the service answers by path, such as "versionCheck/check"; without it no service is configured.</param>
    public TestApp(string? dataFolder = null, Func<string, WebCall, WebAnswer>? service = null, int width = 1280, int height = 800)
        : base(width, height)
    {
        if (dataFolder is null) ownFolder = new TemporaryFolder();
        DataFolder = dataFolder ?? ownFolder!.Path;
        Folders.Use(DataFolder);
        if (service is not null)
        {
            File.WriteAllText(Path.Combine(DataFolder, ServiceSettings.FileName), $$"""
                { "LIVE_API": "{{ScriptedHost}}", "AccessKey": "ABCDEFGHIJ0123456789", "SecretKey": "abcdefghijklmnopqrstuvwxyzABCDEFGHIJ0123" }
                """);
            Web.Script = call => service(call.Address.AbsolutePath.TrimStart('/'), call);
        }
        HttpTransfer.Web = Web;
        StartScenes.Open(null);
    }

    public string DataFolder { get; }

    /// <summary>Everything that the application asked of the web, and what it is answered.</summary>
    public ScriptedWeb Web { get; } = new();

    /// <summary>Runs frames until this kind of screen is there, and can be used.</summary>
    public T UntilShown<T>(double withinSeconds = 60) where T : class, IActivityLoader
    {
        Until(() => ActivityManager.CurrentActivity is T && !LayoutManager.IsLoading, withinSeconds, typeof(T).Name);
        return (T)ActivityManager.CurrentActivity!;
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
