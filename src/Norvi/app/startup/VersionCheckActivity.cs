/*
 * Stands between the splash screen and the home screen. SplashActivity awaits the version check
 * before it switches here, so Initialise can copy the result into the layout at once. An
 * unsupported version stays on this screen; otherwise ProceedToBrowse waits for the catalogue and
 * opens the layout that CreateLayout derives from the stored profile.
 */
namespace Norvi.app.activities.splash;

/// <summary>Stops a version that the service no longer works with, and otherwise opens the home screen where the learner left off.</summary>
public sealed class VersionCheckActivity : Activity<VersionCheckLayout, VersionCheckUI>
{
    /// <summary>
    /// After a longer absence the learner gets the plain home screen. Exactly four days already
    /// count as a pause; three days and 23 hours do not.
    /// </summary>
    private static readonly TimeSpan LongestPause = TimeSpan.FromDays(4);

    public override async Task Initialise(VersionCheckLayout? layout)
    {
        (ActivityUI, ActivityLayout) = (new VersionCheckUI(), layout ?? new VersionCheckLayout());
        // Passes on the property, not the parameter, which may be null.
        await base.Initialise(ActivityLayout);
        if (SystemManager.Instance.UnsupportedVersion) ActivityLayout.UnsupportedVersion = true;
    }

    public override Task OnActivityLoaded() => SystemManager.Instance.UnsupportedVersion ? Task.CompletedTask : ProceedToBrowse();

    public override void GoBack() => throw new NotImplementedException("There is no way back from the version check.");

    private async Task ProceedToBrowse()
    {
        // A failed catalogue ends the wait too, since only Loading holds it. Removal also ends it,
        // hence the second look at IsRemoved.
        await TaskUtility.WaitUntil(() => IsRemoved || TopicManager.Status != TopicManagerStatus.Loading);
        if (!IsRemoved) await ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>(CreateLayout(), null);
    }

    private static BrowseLayout CreateLayout()
    {
        var profile = UserDataManager.UserProfileData;
        // The catalogue may have changed since.
        var language = TopicManager.Languages.Contains(profile.LastPlayedLanguage) ? profile.LastPlayedLanguage : Language.Unknown;
        var layout = new BrowseLayout(language);
        layout.ShowAfterLogin();
        var hasPaused = profile.TimeLastPlayed <= Clock.UtcNow - LongestPause;
        // One of these reasons is enough to select nothing in advance.
        if (language == Language.Unknown || hasPaused || NotificationManager.HasNotifications || !UserDataManager.Verified) return layout;

        LanguageManager.SelectedLanguage = language;
        layout.BrowseState = BrowseActivity.eBrowseState.LanguageSelected;
        // Code and activity type must both match. Without a match the language stays selected, but
        // no launch dialog appears.
        layout.SelectedTopic = TopicManager.GetTopicsInLanguage(language)
            .FirstOrDefault(topic => topic.TopicCode == profile.LastPlayedTopic && topic.ActivityType == profile.LastPlayedActivityType);
        layout.ShowGameLaunchModal = layout.SelectedTopic is not null;
        return layout;
    }
}
