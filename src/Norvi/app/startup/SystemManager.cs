using System.Collections;
using System.Globalization;
using Norvi.util.webapi.controllers;

namespace Norvi.app.system;

public delegate void FocusHandler(bool hasFocus);

/// <summary>
/// The application's root object: it starts every service in a fixed order, steps routines, timers and keys for all others, and
/// decides whether the application may end.
/// </summary>
public sealed partial class SystemManager : Component, ICoroutineScheduler, IComponentInitializer
{
    private static readonly TimeSpan LargestClockDrift = TimeSpan.FromMinutes(1);
    private static readonly PerRun<Root> State = new();

    private readonly List<string> timingReports = [];
    private ITaskScheduler scheduler = null!;
    private AppErrorLogHandler? appErrorLogHandler;
    private InputManager? inputManager;
    private FunctionTimerManager? functionTimerManager;
    private bool hasCheckedVersion;
    private bool isLeavingSession;
    private double realTimeSeconds;
    private long dateTimeTicks;
    private ShowWebViewPlugin? webView;

    /// <summary>The window has gained or lost the input focus.</summary>
    public new event FocusHandler? OnFocus;

    /// <exception cref="InvalidOperationException">The application has not started.</exception>
    public static SystemManager Instance => State.Value.Instance ?? throw new InvalidOperationException("No root object has started yet.");

    public IBackgroundQueue BackgroundActions => RootServices.BackgroundActions;

    /// <summary>The keyboard's focus among the widgets of the screen.</summary>
    public SelectionManager SelectionManager => SelectionManager.Current;

    /// <exception cref="InvalidOperationException">The start has not come that far.</exception>
    public IWebView WebView => webView ?? throw new InvalidOperationException("There is no web view yet.");

    /// <summary>The service knows a newer version.</summary>
    public bool UpdateAvailable { get; private set; }

    /// <summary>The service no longer works with this version.</summary>
    public bool UnsupportedVersion { get; private set; }

    public Routine StartCoroutine(IEnumerator routine) => base.Run(routine);

    /// <summary>Runs a routine on one of the pool's workers.</summary>
    public new Task Run(IEnumerator routine) => scheduler.Run(routine);

    public T InitializeComponent<T>() where T : Component, IInitializedComponent, new()
    {
        var made = Object.Add<T>();
        made.Initialize(this);
        return made;
    }

    /// <summary>Asks the service once a run whether this version may be used. Without an answer it may.</summary>
    public async Task VersionCheck()
    {
        if (hasCheckedVersion) return;
        try
        {
            var reply = await SystemCalls.VersionCheck();
            (UnsupportedVersion, UpdateAvailable) = (reply.UnsupportedVersion, reply.UpdateAvailable);
            hasCheckedVersion = true;
        }
        catch (Exception fault)
        {
            UnsupportedVersion = UpdateAvailable = false;
            Log.Warning($"version check failed: {fault.Message}");
        }
    }

    /// <summary>Notes when something happened; null ends the report.</summary>
    public void ReportTiming(string? message)
    {
        if (message is null) timingReports.Clear();
        else timingReports.Add(string.Create(CultureInfo.CurrentCulture, $"{Clock.UtcNow:u}\t{Clock.Elapsed:n3}\t{message}"));
    }

    protected override void OnCreate()
    {
        App.FocusChanged += focused => Guard.Tell(OnFocus, handler => handler(focused), nameof(OnFocus));
        Start().RunWithoutAwait();
    }

    protected override void OnUpdate() => inputManager?.Update();

    protected override void OnFixedStep() => functionTimerManager?.Update();

    protected override void OnDestroy()
    {
        BackgroundActions.Destroy();
        webView?.Dispose();
        webView = null;
        OnFocus = null;
    }

    private bool ApplicationWantsToExit()
    {
        if (isLeavingSession) return false;
        if (ManagedSession.Current is { } session)
        {
            QuitAfterManagedSessionExits(session).RunWithoutAwait();
            return false;
        }
        appErrorLogHandler?.Disable();
        WindowsLinkHandler.Shutdown();
        AutoUpdateChecker.Shutdown();
        return true;
    }

    private async Task QuitAfterManagedSessionExits(ManagedSession session)
    {
        isLeavingSession = true;
        EventQueue.SendEvent(new DisplayLoadingEvent());
        await session.Exit(ExitKind.ApplicationQuit);
        isLeavingSession = false;
        App.RequestQuit();
    }

    private void SystemFocus(bool hasFocus)
    {
        if (hasFocus)
        {
            ApiRequestController.ResetFailedRequestCount();
            if (ClockDrift() > LargestClockDrift)
            {
                SystemCalls.ResetTimeProvider();
                SystemCalls.GetServerTime();
            }
        }
        TakeClockBaselines();
    }

    private void TakeClockBaselines() => (realTimeSeconds, dateTimeTicks) = (Clock.Now, Clock.UtcNow.Ticks);

    /// <summary>How far somebody has set the device's clock since the baselines were taken.</summary>
    private TimeSpan ClockDrift() =>
        (new TimeSpan(Clock.UtcNow.Ticks - dateTimeTicks) - TimeSpan.FromSeconds(Clock.Now - realTimeSeconds)).Duration();

    private sealed class Root
    {
        public SystemManager? Instance { get; set; }
    }
}
