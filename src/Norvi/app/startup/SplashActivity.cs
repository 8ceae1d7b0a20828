using Norvi.api;
using Norvi.app.events;
using Norvi.app.events.splash;
using Norvi.app.system;
using Norvi.app.topics;
using Norvi.app.ui.localization;
using Norvi.app.user;
using Norvi.util.eventsystem;
using Norvi.util.logging;
using Norvi.util.tasks;
using Norvi.util.web;

namespace Norvi.app.activities.splash;

/// <summary>Waits until everything is there that the first real screen needs, and goes on to it; or says what is missing.</summary>
public sealed class SplashActivity : Activity<SplashLayout, SplashUI>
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
        SystemCalls.GetServerTime();
        if (UserDataManager.GetIdentifier() == Guid.Empty) TopicManager.LoadCoreData(forceReload: false).RunWithoutAwait();
        else PlatformDebug.StrippedWarning("Skipping load core data");

        // Awaited, or the old failure would be read as the new one.
        using var loaded = new WaitUntilNext<LocalizationDBLoadedEvent>();
        GUILang.LoadLanguage(GUILang.CurrentLanguage);
        await loaded.Task;
        ActivityLayout = new SplashLayout();
    }

    private async Task QueueRequiredActions()
    {
        var root = SystemManager.Instance;
        var versionCheck = root.VersionCheck();
        await TaskUtility.WaitUntil(() => IsRemoved || GUILang.Ready || GUILang.Failed);
        if (GUILang.Failed)
        {
            Log.Warning("Localization DB failed to load");
            ActivityLayout = SplashLayout.Fail();
            await RefreshComponentsAsync(fullLoad: true);
            return;
        }
        await versionCheck;
        PlatformDebug.StrippedLog($"Splash activity all actions cleared @ {Clock.Elapsed:0.00}s");
        root.ReportTiming("SplashActivity.CheckFinished: All actions cleared");
        if (ActivityLayout.Failed)
        {
            Log.Warning("app failed to load because core data could not be retrieved and none was available offline");
            await RefreshComponentsAsync(fullLoad: true);
            return;
        }
        if (IsRemoved || await OpenedByLink() || IsRemoved) return;
        await ActivityManager.SwitchToActivity<VersionCheckActivity, VersionCheckLayout>(new VersionCheckLayout(), null);
    }

    /// <summary>Whether a link that the application was opened with has led to a screen of its own.</summary>
    private static async Task<bool> OpenedByLink()
    {
        try
        {
            return await WebLinkHandler.CheckForWebLink();
        }
        catch (Exception fault)
        {
            Log.Exception(fault, "the link that the application was opened with");
            return false;
        }
    }
}
