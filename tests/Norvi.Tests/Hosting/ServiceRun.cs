using System.Collections;
using Norvi.app.system;
using Norvi.Engine;
using Norvi.util;
using Norvi.util.tasks;
using Norvi.util.webapi.platform;

namespace Norvi.Tests.Hosting;

/// <summary>A run with the web client at work, an empty data folder, and a service that a script plays.</summary>
public sealed class ServiceRun : TestRun, ICoroutineScheduler
{
    private const string ScriptedHost = "http://service.test";

    private readonly CoroutinePool pool;

    /// <param name="server">A real server on this machine to talk to, in place of the script.</param>
    public ServiceRun(Uri? server = null)
    {
        Folders.Use(Folder.Path);
        File.WriteAllText(Folder[ServiceSettings.FileName], $$"""
            {
              "LIVE_API": "{{server?.GetLeftPart(UriPartial.Authority) ?? ScriptedHost}}",
              "AccessKey": "ABCDEFGHIJ0123456789",
              "SecretKey": "abcdefghijklmnopqrstuvwxyzABCDEFGHIJ0123"
            }
            """);
        if (server is null) HttpTransfer.Web = new ScriptedWeb { Script = Answer };
        pool = new CoroutinePool(this, 7);
        RootServices.Scheduler = this;
        Scene.Root.Children.Add(new SceneObject("dispatcher") { Components = { Dispatcher } });
    }

    public TemporaryFolder Folder { get; } = new();

    public FrameWebRequestDispatcher Dispatcher { get; } = new();

    /// <summary>Calls that reached the service, oldest first.</summary>
    public List<WebCall> Calls { get; } = [];

    public IEnumerable<string> Paths => Calls.Select(PathOf);

    /// <summary>What the service answers by path. It can't be reached for any other.</summary>
    public Dictionary<string, Func<WebAnswer>> Answers { get; } = new() { ["time/get_server_time"] = () => ServerTime() };

    public Routine StartCoroutine(IEnumerator routine) => Routines.Run(routine);

    public Task Run(IEnumerator routine) => pool.Run(routine);

    /// <summary>The reply of the service's clock, so many seconds ahead of the device's.</summary>
    public static WebAnswer ServerTime(double secondsAhead = 0)
    {
        var ticks = Clock.UtcNow.AddSeconds(secondsAhead).Ticks;
        return WebAnswer.Json($$"""{"ServerTicks":{{ticks}},"ServerT2":{{ticks}},"ServerT3":{{ticks}}}""");
    }

    private static string PathOf(WebCall call) => call.Address.AbsolutePath.TrimStart('/');

    private WebAnswer Answer(WebCall call)
    {
        Calls.Add(call);
        return Answers.TryGetValue(PathOf(call), out var answer) ? answer() : WebAnswer.NoConnection;
    }

    public override void Dispose()
    {
        // Files that are still being written would be written with the next run's settings.
        SpinWait.SpinUntil(() => RootServices.BackgroundActions.IsIdle, TimeSpan.FromSeconds(5));
        base.Dispose();
        Folder.Dispose();
    }
}
