using Norvi.app.ui;

namespace Norvi.app.activities.browse;

/// <summary>The home screen. So far it is an empty page.</summary>
public sealed class BrowseActivity : Activity<BrowseLayout, BrowseUI>
{
    public override Task Initialise(BrowseLayout? layout)
    {
        (ActivityUI, ActivityLayout) = (new BrowseUI(), layout ?? new BrowseLayout());
        return base.Initialise(layout);
    }

    /// <summary>Nothing lies behind the home screen.</summary>
    public override void GoBack() { }
}

/// <summary>The state of the home screen.</summary>
public sealed class BrowseLayout : IActivityLayout
{
    public void Initialise(ActivityPage.ePage page) { }
}

public sealed class BrowseUI : ActivityUI<BrowseLayout>
{
    public override Task LoadAllPrefabs(IActivityUIContext<BrowseLayout> context) => Task.CompletedTask;

    public override Task LayoutPrefabs(IActivityUIContext<BrowseLayout> context) => DynamicUIManager.UpdateUIElements(full: true);
}
