namespace Norvi.app.activities.splash;

/// <summary>Waits until everything is there that the first real screen needs, and goes on to it; or says what is missing.</summary>
public sealed partial class SplashActivity : Activity<SplashLayout, SplashUI>
{
    private bool isRunning;
    private bool retryWanted;

    public override Task Initialise(SplashLayout? layout)
    {
        SystemManager.Instance.ReportTiming("SplashActivity.Initialise");
        (ActivityUI, ActivityLayout) = (new SplashUI(), layout ?? new SplashLayout());
        return base.Initialise(layout);
    }

    public override Task OnActivityLoaded() => RunRequiredActions();

    /// <summary>There is nothing to go back to.</summary>
    public override void GoBack() => App.RequestQuit();

    protected override void RenewEventRegistry(IEventRegister eventRegister) =>
        eventRegister.RegisterEventHandler<SplashRetryButtonEvent>(SplashRetryButtonEventHandler);

    /// <summary>A failed state must not come back when the application next begins anew.</summary>
    protected override void AfterRemove() => ActivityManager.ClearCachedLayout<SplashLayout>();

    private void SplashRetryButtonEventHandler(SplashRetryButtonEvent pressed)
    {
        retryWanted = true;
        if (!isRunning) RunRequiredActions().RunWithoutAwait();
    }

    /// <summary>Runs the actions, and once more for a retry that was asked for meanwhile; never twice at a time.</summary>
    private async Task RunRequiredActions()
    {
        isRunning = true;
        using var links = SystemManager.Instance.HoldLinks();
        try
        {
            do
            {
                if (retryWanted) await PrepareRetry();
                await QueueRequiredActions();
            }
            while (retryWanted && !IsRemoved);
        }
        finally
        {
            isRunning = false;
        }
    }

    private async Task PrepareRetry()
    {
        retryWanted = false;
        ActivityLayout = new SplashLayout();
        EventQueue.SendEvent(new DisplayLoadingEvent(true));
        SystemCalls.GetServerTime();
        if (UserDataManager.GetIdentifier() == Guid.Empty) TopicManager.LoadCoreData(forceReload: false).RunWithoutAwait();
        else PlatformDebug.StrippedWarning("Skipping load core data");

        // Awaited, or the old failure would be read as the new one.
        using var loaded = new WaitUntilNext<LocalizationDBLoadedEvent>();
        GUILang.LoadLanguage(GUILang.CurrentLanguage);
        await loaded.Task;
    }

    private async Task QueueRequiredActions()
    {
        var root = SystemManager.Instance;
        // A screen that shows a failure waits for no call: its button is to work at once.
        var hasFailed = ActivityLayout.Failed;
        var versionCheck = hasFailed ? Task.CompletedTask : root.VersionCheck();
        await TaskUtility.WaitUntil(() => IsRemoved || GUILang.Ready || GUILang.Failed);
        if (GUILang.Failed)
        {
            Log.Warning("Localization DB failed to load");
            var failure = LoadingFailure.OfDatabase(GUILang.Fault);
            ActivityLayout = failure == LoadingFailure.Storage ? SplashLayout.Fail(failure) : SplashLayout.Fail();
            await RefreshComponentsAsync(fullLoad: true);
            return;
        }
        if (!hasFailed && UserDataManager.HasLocalProfile && SessionStateManager.State != SessionStateManager.SessionState.LoggedIn)
            await DoAutoLogin();
        else if (!hasFailed && UserDataManager.HasLostSession)
            await AskToSignInAgain();
        await versionCheck;
        PlatformDebug.StrippedLog($"Splash activity all actions cleared @ {Clock.Elapsed:0.00}s");
        root.ReportTiming("SplashActivity.CheckFinished: All actions cleared");
        if (hasFailed)
        {
            // The message stands already. Built anew, its button would lose a press.
            Log.Warning("app failed to load because core data could not be retrieved and none was available offline");
            return;
        }
        // Also when the stored sign-in has led to another screen. After a link that has led nowhere this one is still there.
        await Attempt("the link that the application was opened with", WebLinkHandler.CheckForWebLink);
        if (!IsRemoved) await ActivityManager.SwitchToActivity<VersionCheckActivity, VersionCheckLayout>(new VersionCheckLayout(), null);
    }

    /// <summary>A step that fails costs an entry in the log, and not the start.</summary>
    private static async Task Attempt(string what, Func<Task> step)
    {
        try
        {
            await step();
        }
        catch (Exception fault)
        {
            Log.Exception(fault, what);
        }
    }
}
