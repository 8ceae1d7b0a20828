/*
 * Creates and arranges the page of medals for the layout's language. LoadAllPrefabs makes the
 * panel, the progress bar, the grid and the medals and keeps them in fields; LayoutPrefabs then
 * hangs them into the core layout, so it has to come second. A click on a medal goes to the panel,
 * which shows it large, and AchievementsActivity.GoBack asks TryCloseDetail before it leaves the
 * screen.
 */
namespace Norvi.app.activities.browse;

/// <summary>Builds the screen of medals: the language's points and name, and a medal for each of its achievements.</summary>
public sealed class AchievementsUI : ActivityUI<AchievementsLayout>
{
    /// <summary>
    /// Null until the first load, which TryCloseDetail allows for and LayoutPrefabs does not.
    /// </summary>
    private AchievementsPanel? mAchievementsPanel;
    private LanguageProgressBar mLanguageProgressBar = null!;
    private DynamicGridLayout mAchievementIconGrid = null!;
    private AchievementMedal[] mAchievementMedals = [];

    public override Task LoadAllPrefabs(IActivityUIContext<AchievementsLayout> context)
    {
        Remove();
        var (widgets, language) = (context.GameObjectContext, context.Layout.CurrentLanguage);
        NorviLanguageImageColorPallette.SetColorForLanguage(language);
        var panel = mAchievementsPanel = widgets.CreatePrefab<AchievementsPanel>(AchievementsTemplates.PanelPath);
        panel.SetLanguageTitle(language.GetPhraseKey().Translate());
        panel.SetBackgroundImage(language);
        mLanguageProgressBar = widgets.CreatePrefab<LanguageProgressBar>(BrowseTemplates.ProgressBarPath);
        mLanguageProgressBar.SetProgress(UserScoresManager.GetLanguagePointScore(language), UserScoresManager.GetMaxPointScore(language));
        mAchievementIconGrid = widgets.CreatePrefab<DynamicGridLayout>(BrowseTemplates.GridPath);
        mAchievementIconGrid.SetPreset(DynamicLayoutIntData.Preset.Circular_Icon_Large);
        // The spread runs CreateMedal at once for each achievement, in the manager's order, which
        // is also the order in the grid. The panel must exist by then, because the click handlers
        // hold on to it.
        mAchievementMedals = [.. AchievementManager.Instance.GetAchievements(language).Select(CreateMedal)];

        var bar = LayoutManager.CoreLayout!.NavigationBar;
        bar.SetToolbarMode(ToolBarPanel.ToolBarMode.SingleScreen);
        bar.CenterTitle = GUIDictionaryKeys.PhraseKey_Achievements.Translate();
        return Task.CompletedTask;

        AchievementMedal CreateMedal(Achievement achievement)
        {
            var medal = widgets.CreatePrefab<AchievementMedal>(AchievementsTemplates.MedalPath);
            medal.Show(achievement);
            // Uses the local panel and not the field, so a medal keeps to the panel it was built
            // with even after a later load replaces the field.
            medal.Button.Clicked += () => panel.ShowAchievementDetail(achievement);
            return medal;
        }
    }

    public override Task LayoutPrefabs(IActivityUIContext<AchievementsLayout> context)
    {
        var root = LayoutManager.CoreLayout!;
        // Both areas are inactive while the parts are attached, and the block ends before the full
        // update below, so that update works on the finished tree.
        using (root.TemporaryInactive(CorePanelLayout.ePanel.ActivityPanel))
        using (root.TemporaryInactive(CorePanelLayout.ePanel.ActivityArea))
        {
            root.AttachGameObjectToPanel(CorePanelLayout.ePanel.ActivityPanel, mAchievementsPanel!.Object);
            root.AttachGameObjectToPanel(CorePanelLayout.ePanel.ActivityArea, mLanguageProgressBar.Object);
            root.AttachGameObjectToParent(mAchievementsPanel.m_AchievementsPanel, mAchievementIconGrid.Object);
            foreach (var medal in mAchievementMedals) medal.Object.SetParent(mAchievementIconGrid.Object);
        }
        EventQueue.SendEvent(new DisplayLoadingEvent(true));
        return DynamicUIManager.UpdateUIElements(full: true);
    }

    /// <returns>Whether a medal was shown large.</returns>
    public bool TryCloseDetail()
    {
        // A panel that is missing, destroyed or without an open medal gives false, and GoBack then
        // leaves the screen. With a medal open, the first step back closes it and the second
        // leaves.
        if (mAchievementsPanel is not { Alive: true, ShowsDetail: true } panel) return false;
        panel.DismissAchievementDetailView();
        return true;
    }
}
