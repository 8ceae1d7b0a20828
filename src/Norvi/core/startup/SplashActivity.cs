/*
 * Starts the version check, waits for the interface language to be ready or to have failed, and
 * then switches to VersionCheckActivity. A removed activity stops waiting and does not switch.
 */
using Norvi.app.system;
using Norvi.app.ui.localization;
using Norvi.util.logging;
using Norvi.util.tasks;

namespace Norvi.app.activities.splash;

/// <summary>Waits until everything is there that the first real screen needs, and goes on to it.</summary>
public sealed class SplashActivity : Activity<SplashLayout, SplashUI>
{
    public override Task Initialise(SplashLayout? layout)
    {
        SystemManager.Instance.ReportTiming("SplashActivity.Initialise");
        (ActivityUI, ActivityLayout) = (new SplashUI(), layout ?? new SplashLayout());
        return base.Initialise(layout);
    }

    public override Task OnActivityLoaded() => QueueRequiredActions();

    /// <summary>There is nothing to go back to.</summary>
    public override void GoBack() => App.RequestQuit();

    private async Task QueueRequiredActions()
    {
        var root = SystemManager.Instance;
        // Started before the wait for the language, so that both run side by side. It is awaited
        // only afterwards, and a fault in it surfaces there and prevents the switch.
        var versionCheck = root.VersionCheck();
        await TaskUtility.WaitUntil(() => IsRemoved || GUILang.Ready || GUILang.Failed);
        await versionCheck;
        PlatformDebug.StrippedLog($"Splash activity all actions cleared @ {Clock.Now:0.00}s");
        root.ReportTiming("SplashActivity.CheckFinished: All actions cleared");
        if (!IsRemoved) await ActivityManager.SwitchToActivity<VersionCheckActivity, VersionCheckLayout>(new VersionCheckLayout(), null);
    }
}
