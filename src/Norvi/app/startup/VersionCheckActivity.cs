namespace Norvi.app.activities.splash;

/// <summary>Stops a version that the service no longer works with, and otherwise opens the home screen where the learner left off.</summary>
public sealed class VersionCheckActivity : Activity<VersionCheckLayout, VersionCheckUI>
{
    private static readonly TimeSpan LongestPause = TimeSpan.FromDays(4);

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
        await TaskUtility.WaitUntil(() => IsRemoved || TopicManager.Status != TopicManagerStatus.Loading);
        if (!IsRemoved) await ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>(CreateLayout(), null);
    }

    private static BrowseLayout CreateLayout()
    {
        var profile = UserDataManager.UserProfileData;
        var layout = new BrowseLayout(profile.LastPlayedLanguage);
        layout.ShowAfterLogin();
        var hasPaused = profile.TimeLastPlayed <= Clock.UtcNow - LongestPause;
        if (hasPaused || NotificationManager.HasNotifications || !UserDataManager.Verified) return layout;

        LanguageManager.SelectedLanguage = profile.LastPlayedLanguage;
        layout.BrowseState = BrowseActivity.eBrowseState.LanguageSelected;
        layout.ShowGameLaunchModal = true;
        layout.SelectedTopic = TopicManager.GetTopic(profile.LastPlayedTopic, profile.LastPlayedActivityType);
        return layout;
    }
}
