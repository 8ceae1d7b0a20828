/*
 * Takes the verdict from SystemManager's UnsupportedVersion flag, which marks the layout and also
 * decides whether to go on. When it is set, loading completes without a switch and this screen
 * stays; otherwise the activity waits for the topics and opens BrowseActivity.
 */
using Norvi.app.activities.browse;
using Norvi.app.system;
using Norvi.app.topics;
using Norvi.util.tasks;

namespace Norvi.app.activities.splash;

/// <summary>Stops a version that the service no longer works with, and otherwise opens the home screen.</summary>
public sealed class VersionCheckActivity : Activity<VersionCheckLayout, VersionCheckUI>
{
    public override async Task Initialise(VersionCheckLayout? layout)
    {
        (ActivityUI, ActivityLayout) = (new VersionCheckUI(), layout ?? new VersionCheckLayout());
        await base.Initialise(ActivityLayout);
        if (SystemManager.Instance.UnsupportedVersion) ActivityLayout.UnsupportedVersion = true;
    }

    public override Task OnActivityLoaded() => SystemManager.Instance.UnsupportedVersion ? Task.CompletedTask : ProceedToBrowse();

    public override void GoBack() => throw new NotImplementedException("There is no way back from the version check.");

    private async Task ProceedToBrowse()
    {
        // Any status but Loading ends the wait, and so does removal, which would otherwise leave
        // this polling for a screen that is gone.
        await TaskUtility.WaitUntil(() => IsRemoved || TopicManager.Status != TopicManagerStatus.Loading);
        if (!IsRemoved) await ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>(new BrowseLayout(), null);
    }
}
