using Norvi.app.activities.browse;
using Norvi.app.ui;
using Norvi.util.tasks;

namespace Norvi.app.activities.score;

/// <summary>Shows how a game went. So far it is an empty page.</summary>
public sealed class ScoreActivity : Activity<ScoreLayout, ScoreUI>
{
    public override Task Initialise(ScoreLayout? layout)
    {
        (ActivityUI, ActivityLayout) = (new ScoreUI(), layout ?? new ScoreLayout(null));
        return base.Initialise(layout);
    }

    public override void GoBack()
    {
        if (!ActivityLayout.GoBack.Override()) ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>().RunWithoutAwait();
    }
}

public sealed class ScoreUI : ActivityUI<ScoreLayout>
{
    public override Task LoadAllPrefabs(IActivityUIContext<ScoreLayout> context) => Task.CompletedTask;

    public override Task LayoutPrefabs(IActivityUIContext<ScoreLayout> context) => DynamicUIManager.UpdateUIElements(full: true);
}
