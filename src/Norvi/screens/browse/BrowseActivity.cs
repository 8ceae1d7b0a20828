using Norvi.app.ui;
using Norvi.app.ui.localization;

namespace Norvi.app.activities.browse;

/// <summary>The home screen. So far it is an empty page.</summary>
public sealed class BrowseActivity : Activity<BrowseLayout, BrowseUI>
{
    public enum eBrowseState
    {
        BrowseLanguages = 0,
        LanguageSelected = 1,
        LessonPlan = 2,
        Loading = 3,
    }

    public override Task Initialise(BrowseLayout? layout)
    {
        (ActivityUI, ActivityLayout) = (new BrowseUI(), layout ?? new BrowseLayout());
        return base.Initialise(layout);
    }

    /// <summary>Nothing lies behind the home screen.</summary>
    public override void GoBack() { }
}

public sealed class BrowseUI : ActivityUI<BrowseLayout>
{
    public override Task LoadAllPrefabs(IActivityUIContext<BrowseLayout> context)
    {
        var bar = LayoutManager.CoreLayout!.NavigationBar;
        bar.SetToolbarMode(ToolBarPanel.ToolBarMode.Home);
        bar.CenterTitle = GUIDictionaryKeys.PhraseKey_BrowseLanguages.Translate();
        return Task.CompletedTask;
    }

    public override Task LayoutPrefabs(IActivityUIContext<BrowseLayout> context) => DynamicUIManager.UpdateUIElements(full: true);
}
