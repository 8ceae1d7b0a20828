namespace Norvi.app.activities.browse;

/// <summary>The medals of a language, earned and still to be earned.</summary>
public sealed class AchievementsActivity : Activity<AchievementsLayout, AchievementsUI>
{
    public override Task Initialise(AchievementsLayout? layout)
    {
        (ActivityUI, ActivityLayout) = (new AchievementsUI(), layout ?? new AchievementsLayout());
        return base.Initialise(ActivityLayout);
    }

    public override void GoBack()
    {
        if (!ActivityUI.TryCloseDetail()) ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>().RunWithoutAwait();
    }
}
