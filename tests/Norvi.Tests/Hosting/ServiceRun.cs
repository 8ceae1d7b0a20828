using System.Collections;
using Norvi.app.system;
using Norvi.Engine;
using Norvi.util.tasks;
using Norvi.util.webapi.platform;

namespace Norvi.Tests.Hosting;

/// <summary>A run with the web client at work, an empty data folder, and a service that a script plays.</summary>
public sealed class ServiceRun : TestRun, ICoroutineScheduler
{
    private readonly ScriptedService service = new();
    private readonly CoroutinePool pool;

    /// <param name="server">A real server on this machine to talk to, in place of the script.</param>
    public ServiceRun(Uri? server = null)
    {
        Folders.Use(Folder.Path);
        if (server is null) ScriptedService.Configure(Folder.Path);
        else ScriptedService.Configure(Folder.Path, server.GetLeftPart(UriPartial.Authority));
        if (server is null) HttpTransfer.Web = service.Web;
        pool = new CoroutinePool(this, 7);
        RootServices.Scheduler = this;
        Scene.Root.Children.Add(new SceneObject("dispatcher") { Components = { Dispatcher } });
    }

    public TemporaryFolder Folder { get; } = new();

    public FrameWebRequestDispatcher Dispatcher { get; } = new();

    /// <summary>Calls that reached the service, oldest first.</summary>
    public List<WebCall> Calls => service.Calls;

    public IEnumerable<string> Paths => service.Paths;

    /// <summary>What the service answers by path. It can't be reached for any other.</summary>
    public Dictionary<string, Func<WebAnswer>> Answers => service.Answers;

    public Routine StartCoroutine(IEnumerator routine) => Routines.Run(routine);

    public Task Run(IEnumerator routine) => pool.Run(routine);

    /// <summary>The reply of the service's clock, so many seconds ahead of the device's.</summary>
    public static WebAnswer ServerTime(double secondsAhead = 0) => ScriptedService.ServerTime(secondsAhead);

    public override void Dispose()
    {
        // Files that are still being written would be written with the next run's settings.
        SpinWait.SpinUntil(() => RootServices.BackgroundActions.IsIdle, TimeSpan.FromSeconds(5));
        base.Dispose();
        Folder.Dispose();
    }
}
