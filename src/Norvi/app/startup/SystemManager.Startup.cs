/*
 * Holds the numbered start-up steps and the loop that runs them. Start awaits one step after
 * another, logs a step that throws and carries on, so a later step must cope with what an earlier
 * one failed to leave behind. Steps that use RunWithoutAwait or StartCoroutine only set their work
 * going, and it continues beside the steps that follow. Whether the start has succeeded depends
 * only on isScreenShown, which the last two steps set.
 */
using System.Collections;
using Norvi.util.webapi.core;
using Norvi.util.webapi.requests;

namespace Norvi.app.system;

// How the application starts.
public sealed partial class SystemManager
{
    private const int PoolWorkers = 7;

    /// <summary>
    /// Begins as a finished "not shown", so that step 33 has something to await even when step 22
    /// threw before it assigned the real task.
    /// </summary>
    private Task<bool> initialScreen = Task.FromResult(false);
    /// <summary>
    /// Either screen is enough: the steps combine their results with "or", so a splash screen that
    /// fails after the initial one has appeared leaves this true.
    /// </summary>
    private bool isScreenShown;
    private AudioManager? audioManager;

    /// <summary>Numbers are never given anew: a service that is added gets its own step in its place, and the log names them.</summary>
    private StartupStep[] Steps =>
    [
        new(1, "quit requests", () =>
        {
            App.QuitRequested += ApplicationWantsToExit;
            App.HasUnfinishedWork += () => !BackgroundActions.IsIdle;
            // It ends with the program, and shall have the last uploads first.
            App.HasUnfinishedWork += static () => ServiceSettings.UsesBuiltInService && !WebRequestQueue.Instance.IsIdle;
        }),
        new(2, "frame rate", () => (App.TargetFrameRate, App.VSyncFrames) = (60, 0)),
        new(3, "routines", () => scheduler = new CoroutinePool(this, PoolWorkers)),
        new(4, "background queue", () => RootServices.BackgroundActions = BackgroundActionQueueFactory.Create()),
        new(5, "clock baselines", TakeClockBaselines),
        new(6, "root object", () => RootServices.Scheduler = State.Value.Instance = this),
        new(7, "build", ReportBuild),
        new(8, "error reports", () => (appErrorLogHandler = new AppErrorLogHandler()).Enable()),
        new(10, "identity providers", () => SamlClient.LoadIdentityProviders().RunWithoutAwait()),
        new(11, "owner of requests", () => ApiRequest.CoroutineContext = this),
        new(12, "achievements", () => Object.Add<AchievementManager>()),
        new(13, "interface language", UserDataManager.SwitchInterfaceLanguage),
        new(14, "catalogue", () => TopicManager.LoadCoreData(forceReload: false).RunWithoutAwait()),
        new(15, "full screen", () => App.Host.SetFullScreen(false)),
        new(16, "links", ListenForLinks),
        new(17, "server time", SystemCalls.GetServerTime),
        new(18, "sound", () => audioManager = InitializeComponent<AudioManager>()),
        new(19, "web view", CreateWebView),
        new(20, "session state", () => _ = new SessionStateManager()),
        new(21, "keys and timers", () => (inputManager, functionTimerManager) = (new InputManager(SelectionManager), new FunctionTimerManager())),
        // Awaited further down.
        new(22, "initial screen", () => { initialScreen = ActivityManager.TrySwitch<InitialActivity, InitialLayout>(null, null); }),
        new(23, "notices and reminders", () =>
        {
            _ = new NotificationManager();
            // Not awaited, so slow reminders hold up no later step, and a failure in loading them
            // doesn't surface as a failure of step 23.
            UserDataManager.LoadReminders().RunWithoutAwait();
        }),
        new(24, "updates", () => StartCoroutine(AutoUpdateChecker.Init())),
        new(25, "analytics", () => StartCoroutine(InitAnalytics())),
        new(26, "Facebook", FacebookLogin.Initialize),
        new(27, "on-screen keyboard", iOSKeyboardPatch.Apply),
        new(29, "answers and scores", () => LoadCoreComponents(ThrottleTaskPriority.High)),
        new(30, "size of the web view, sound device and theme colour", () =>
        {
            // Both fields come from earlier steps, 19 and 18, and are still null if those threw;
            // the theme colour is set regardless.
            webView?.SetMaxSize(700, 500);
            audioManager?.SetupAudio();
            ColourSwitcher.SwitchColor(NorviColorPallette.Blue);
        }),
        // The pages that need them wait for them.
        new(31, "icon pools", () => BrowseIconUtility.SetupPools().RunWithoutAwait()),
        new(32, "focus", () => OnFocus += SystemFocus),
        new(33, "initial screen is there", async () => isScreenShown |= await initialScreen),
        new(34, "splash screen", async () => isScreenShown |= await ActivityManager.TrySwitch<SplashActivity, SplashLayout>(null, null)),
    ];

    private async Task Start()
    {
        // Step 16 begins to listen for links long before there is a screen to leave. The hold
        // keeps CanFollowLink false until this method returns, and holds are counted, so the
        // splash screen's own may overlap with it.
        using var links = HoldLinks();
        foreach (var step in Steps)
        {
            // Inside the loop, so that one fault costs one step. If the sound fails, the log names
            // "start-up step 18, sound" and step 19 runs next.
            try
            {
                await step.Run();
            }
            catch (Exception fault)
            {
                Log.Exception(fault, step.ToString());
            }
        }
        if (isScreenShown)
        {
            Log.Message("The application has started.");
            return;
        }
        // Reached only when neither the initial nor the splash screen was shown. The exit code 1
        // tells the caller of the process that the start failed.
        MessageBox.Show("Norvi", $"Norvi could not start. The reason is in {Log.FilePath ?? "the messages above"}.");
        App.Quit(1);
    }

    private void ReportBuild()
    {
        var build = Factory.GetProduct<BuildInfoFactory, BuildInfo>();
        ReportTiming(
            $"SystemManager.Awake: Initialising, {build.RuntimePlatform} version {build.Version} from {BuildInfo.ConstantBuildBranch} on {Device.Facts.Model}");
    }

    private void CreateWebView()
    {
        // From this assignment on the WebView property stops throwing, and OnDestroy has something
        // to dispose of.
        webView = new ShowWebViewPlugin(MainThread.Context);
        webView.OnShow += DeviceClassManager.StartedShowingSystemPopup;
        webView.OnHide += DeviceClassManager.FinishedShowingSystemPopup;
    }

    /// <summary>The device is described once it is known whether the service wants that, which may be never.</summary>
    private static IEnumerator InitAnalytics()
    {
        // Made for its effect on the static Status that the loop watches. Each pass yields, so the
        // wait blocks neither the other routines nor the start.
        _ = new AnalyticsOptionsManager();
        while (AnalyticsOptionsManager.Status != AnalyticsOptionsManager.eStatus.Initialized) yield return null;
        AnalyticsHandler.LogDeviceStats();
    }

    /// <summary>The first look at what they hold has them load their files.</summary>
    private static async Task LoadCoreComponents(ThrottleTaskPriority priority)
    {
        // The value is thrown away. Each read has its own throttle scope, given back before the
        // next is asked for. Step 29 awaits both, so the reads are over before the splash screen
        // opens and a sign-in stores the service's answers and scores.
        using (await ThrottleTask.BeginScope(priority)) _ = UserAnswersManager.LastSyncTime;
        using (await ThrottleTask.BeginScope(priority)) _ = UserScoresManager.LastSyncTime;
    }
}
