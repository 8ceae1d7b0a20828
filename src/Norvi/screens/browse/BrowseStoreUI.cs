/*
 * Builds the page of one language in two ways: rows of topic icons, or the lesson path of one
 * category. For each, a load step creates the widgets and a layout step attaches and fills them;
 * the load comes first because the layout reads fields it sets. Row icons are created for all of
 * the layout's categories at once and later only shown, hidden or moved between the first row's
 * grid and an inactive cache. Which topic goes into which row is settled last, when the grids know
 * their column counts.
 */
using Category = Norvi.app.topics.Category;
using Topic = Norvi.app.topics.Topic;

namespace Norvi.app.activities.browse;

/// <summary>
/// The page of the selected language: points, the topics played last, those of the chosen category, and the categories; or the
/// lesson path of one category.
/// </summary>
public sealed partial class BrowseStoreUI
{
    private readonly List<TopicButton> recentTopicButtons = [];
    /// <summary>
    /// Keyed by the category's Guid. The icons of all these categories lie together in row2Grid, so
    /// changing the category only changes which are active.
    /// </summary>
    private readonly Dictionary<Guid, List<TopicButton>> buttonsByCategory = [];
    private BrowsePanel browsePanel = null!;
    private DynamicGridLayout row1Grid = null!;
    private DynamicGridLayout row2Grid = null!;
    /// <summary>
    /// Holds the recent icons that don't fit into the first row. It is inactive, so an icon in it
    /// stays out of sight even when its own ActiveSelf is true.
    /// </summary>
    private SceneObject? disabledCategoryTopics;
    private LanguageProgressBar? languageProgressBar;

    /// <summary>The first of each row, of which one shows; null where there is nothing to download.</summary>
    private (BrowserIcon Row1, BrowserIcon Row2)? downloadButtons;
    private LessonPlanPath lessonPlan = null!;

    /// <summary>The category's topics that can be played, by their levels.</summary>
    public static Dictionary<int, List<Topic>> LevelsOf(Category category, Language language) => TopicsOf(category, language)
        .Where(topic => topic.Grouping is not null)
        .GroupBy(topic => topic.Grouping!.Value)
        .ToDictionary(level => level.Key, level => level.ToList());

    /// <summary>
    /// Needs ClearButtons between two loads: recentTopicButtons is only added to here, and a second
    /// load would list its icons twice. The token is checked after the waits, as the page may have
    /// been left meanwhile.
    /// </summary>
    public async Task LoadPrefabs(BrowsePanel panel, IAutoPrefab<ModalPanel> dialog, IActivityUIContext<BrowseLayout> context)
    {
        var (layout, widgets, token) = (context.Layout, context.GameObjectContext, context.CancellationToken);
        (browsePanel, modal) = (panel, dialog);
        await BrowseIconUtility.LoadTopicPool();
        // IsLanguageDownloaded is asked further down, so what is on the device must be known by
        // then.
        await TopicManager.WhenDownloadsAreKnown();
        if (token.Cancelled) return;
        row1Grid = widgets.CreatePrefab<DynamicGridLayout>(BrowseTemplates.GridPath);
        row2Grid = widgets.CreatePrefab<DynamicGridLayout>(BrowseTemplates.GridPath);
        row1Grid.fitOneRow = true;
        // Lies at the top level and not among the page's widgets, which is why ClearButtons
        // destroys it by itself.
        disabledCategoryTopics = new SceneObject("CategoryTopicsCache") { ActiveSelf = false };
        disabledCategoryTopics.SetParent(GameObjectUtils.TopLevel);
        panel.UpdateBanner();
        // The handler is not taken off the panel again; the token keeps it from opening a path for
        // a page that was left.
        panel.OnSelectLessonPlan += category =>
        {
            if (!token.Cancelled) ShowLessonPlan(layout, category);
        };
        CreateGameLaunchModal(widgets);
        languageProgressBar ??= widgets.CreatePrefab<LanguageProgressBar>(BrowseTemplates.ProgressBarPath);
        await Frame.Next;
        if (token.Cancelled) return;

        var language = layout.SelectedLanguage;
        // Copied into a list before the waits below, so the icons made at the end match what the
        // layout holds.
        layout.RecentlyPlayedTopics = [.. RecentTopics(language)];
        // The buttons are added before any topic icon, which puts them first in their grids. One
        // is made for each row, because the row that shows it is known only in UpdateTopicButtons.
        if (SessionStateManager.State == SessionStateManager.SessionState.LoggedIn && !TopicManager.IsLanguageDownloaded(language, wholeLanguage: true))
            downloadButtons = (AddDownloadLanguageButton(row1Grid, widgets), AddDownloadLanguageButton(row2Grid, widgets));
        foreach (var category in layout.Categories)
        {
            // The list is entered before it is filled, so a cancelled load leaves a shorter list
            // and not a missing one for this category.
            var buttons = buttonsByCategory[category.Guid] = [];
            if (!await CreateButtons(TopicsOf(category, language), row2Grid, buttons, isRecent: false)) return;
        }
        await CreateButtons(layout.RecentlyPlayedTopics, row1Grid, recentTopicButtons, isRecent: true);

        // Gives false only when the load was cancelled, and the caller then stops too. A topic for
        // which no icon can be had is passed over, so the lists count icons and not topics.
        async Task<bool> CreateButtons(IEnumerable<Topic> topics, DynamicGridLayout grid, List<TopicButton> buttons, bool isRecent)
        {
            foreach (var topic in topics)
            {
                // One scope for each icon, given back at the end of each turn, so that other
                // throttled work can come between two icons.
                using var scope = await ThrottleTask.BeginScope(ThrottleTaskPriority.High);
                if (token.Cancelled) return false;
                var pool = BrowseIconUtility.TopicButtonPoolForActivityType(topic.ActivityType, lessonPlan: false);
                if (BrowseIconUtility.AddTopicButton(grid.Object, pool, topic, language, layout) is not { } icon) continue;
                // A topic can have one icon among the recent ones and another in its category; the
                // prefix keeps their names apart.
                icon.Object.Name = (isRecent ? "recent-" : "") + BrowseIconUtility.NameOf(topic);
                icon.LieOnField(isRecent);
                buttons.Add(new TopicButton(topic, icon));
            }
            return true;
        }
    }

    public async Task LayoutPrefabs(IActivityUIContext<BrowseLayout> context)
    {
        var (layout, token) = (context.Layout, context.CancellationToken);
        var root = LayoutManager.CoreLayout!;
        // Both panels stay inactive while they are filled, and come back when the block is left,
        // also by the early return. The full update below therefore measures active panels.
        using (root.TemporaryInactive(CorePanelLayout.ePanel.ActivityPanel))
        using (root.TemporaryInactive(CorePanelLayout.ePanel.ModalLayer))
        {
            root.AttachGameObjectToPanel(CorePanelLayout.ePanel.ActivityPanel, browsePanel.Object);
            root.AttachGameObjectToParent(browsePanel.m_Row1_Content, row1Grid.Object);
            root.AttachGameObjectToParent(browsePanel.m_Row2_Content, row2Grid.Object);
            if (token.Cancelled) return;
            var name = layout.SelectedLanguage.GetPhraseKey().Translate();
            browsePanel.SetHeaderText(name);
            browsePanel.SetTitles(
                GUIDictionaryKeys.PhraseKey_RecentlyPlayed.Translate(), GUIDictionaryKeys.PhraseKey_Learn.Translate(), row3: "", mainSection: "");
            SetMode(layout);
            root.NavigationBar.CenterTitle = name;
            // Closing the dialog may switch the canvas layout on again, so it comes before
            // LayoutModels, which switches it off if it reopens the choice of games.
            HideModal();
            if (layout.SelectedCategory is null) layout.SelectDefaultCategory();
            if (layout.SelectedCategory is { } category) ShowCategory(layout, category);
            browsePanel.EnableRow1(recentTopicButtons.Count > 0);
            UpdateProgressBar(layout);
            await LayoutModels(context);
        }
        if (token.Cancelled) return;
        await DynamicUIManager.UpdateUIElements(full: true);
        // Only after the full update do the grids have the column counts that this step reads.
        if (!token.Cancelled) DelayTopicButtons(layout);
    }

    /// <summary>
    /// Creates no grids and no topic rows, so UpdateTopicButtons must not be called for a path.
    /// </summary>
    public async Task LoadLessonPlanPrefabs(
        BrowsePanel panel, IAutoPrefab<ModalPanel> dialog, IActivityUIContext<BrowseLayout> context)
    {
        (browsePanel, modal) = (panel, dialog);
        var widgets = context.GameObjectContext;
        // The screen may begin here, after a game that was started on the path.
        await BrowseIconUtility.LoadTopicPool();
        if (context.CancellationToken.Cancelled) return;
        lessonPlan = widgets.CreatePrefab<LessonPlanPath>(LessonPathTemplates.PathPath);
        languageProgressBar ??= widgets.CreatePrefab<LanguageProgressBar>(BrowseTemplates.ProgressBarPath);
        panel.UpdateBanner();
        CreateGameLaunchModal(widgets);
    }

    /// <summary>
    /// Needs a selected category; ShowLessonPlan sets it before it asks for this view.
    /// </summary>
    public async Task LayoutLessonPlanPrefabs(IActivityUIContext<BrowseLayout> context)
    {
        var (layout, language, category) = (context.Layout, context.Layout.SelectedLanguage, context.Layout.SelectedCategory!);
        var root = LayoutManager.CoreLayout!;
        browsePanel.SetBrowsePanelMode(BrowsePanel.eBrowsePanelMode.ViewLessonPlan);
        root.NavigationBar.CenterTitle = language.GetPhraseKey().Translate();
        // Topics without a Grouping are left out: with groupings 1, 1, 2 and none, level 1 has two
        // topics, level 2 has one, and the fourth is not on the path. The header gets the same
        // level numbers.
        var levels = LevelsOf(category, language);
        lessonPlan.PopulatePath(context.GameObjectContext, levels, language, layout);
        root.AttachGameObjectToPanel(CorePanelLayout.ePanel.ActivityPanel, browsePanel.Object);
        root.AttachGameObjectToParent(browsePanel.FixedRow, lessonPlan.Object);
        browsePanel.PopulateLessonCategoryHeader(
            language.GetPhraseKey(),
            GUIPhraseKey.FromString(category.PhraseCode ?? ""),
            GUILang.CurrentLanguage,
            UserScoresManager.GetCategoryScore(language, category.Guid),
            levels.Keys);
        UpdateProgressBar(layout);
        await LayoutModels(context);
    }

    /// <summary>Gives all icons back to their pools.</summary>
    public void ClearButtons()
    {
        // Comes before the cache is destroyed, since some of the icons may lie in it.
        BrowseIconUtility.ClearTopicButtonPools();
        buttonsByCategory.Clear();
        recentTopicButtons.Clear();
        // The fields set to null below let the next load create a new progress bar, and make an
        // older PageDialog fail its test for being the current one.
        gameLaunchModal?.Delete();
        (languageProgressBar, downloadButtons, pageDialog) = (null, null, null);
        disabledCategoryTopics?.Destroy();
        disabledCategoryTopics = null;
    }

    /// <summary>Shows only these of the recent topics and of the category's, and no download button.</summary>
    public void FilterTopicButtons(BrowseLayout layout, IReadOnlyCollection<Topic> visibleTopics)
    {
        if (downloadButtons is var (first, second)) first.Object.ActiveSelf = second.Object.ActiveSelf = false;
        // Recent icons in the cache may become active here and still don't show. The category's
        // icons are matched without regard to the first row, so a topic can appear in both rows
        // until the filter is reset.
        foreach (var (topic, button) in recentTopicButtons) button.Object.ActiveSelf = visibleTopics.Contains(topic);
        foreach (var (topic, button) in ButtonsOfCategory(layout))
            button.Object.ActiveSelf = visibleTopics.Any(visible => visible.TopicCode == topic.TopicCode);
    }

    /// <summary>A path has no rows to fill.</summary>
    public void ResetTopicFilter(BrowseLayout layout)
    {
        if (layout.BrowseState != BrowseActivity.eBrowseState.LessonPlan) UpdateTopicButtons(layout);
    }

    private static IEnumerable<Topic> TopicsOf(Category category, Language language) =>
        TopicManager.VisibleTopicsInCategory(category.Guid, language);

    /// <summary>Scores know a topic only by its code: the rest is the catalogue's.</summary>
    private static IEnumerable<Topic> RecentTopics(Language language) => UserScoresManager.GetRecentTopics(language, null)
        .Select(played => TopicManager.GetTopic(played.TopicCode, played.ActivityType))
        .OfType<Topic>();

    private static void ShowLessonPlan(BrowseLayout layout, Category category)
    {
        // Set before the event, because the path's layout reads the category from here.
        layout.SelectedCategory = category;
        EventQueue.SendEvent(new BrowseActivityButtonEvent(BrowseActivityButtonEvent.eButtonID.SwitchToLessonPlanView));
        AudioManager.PlayInterfaceSound(AudioPlaybackController.ButtonTap);
    }

    private BrowserIcon AddDownloadLanguageButton(DynamicGridLayout grid, IGameObjectContext widgets)
    {
        var icon = BrowseIconUtility.AddDownloadTopicButton(
            widgets, BrowseIconTemplates.DownloadPath, grid.Object, BrowsePanel.DownloadLanguage,
            GUIDictionaryKeys.PhraseKey_DownloadTopics.Translate(), GUILang.CurrentLanguage);
        // The first row lies on the coloured field of the page's head, the second on the plain
        // page.
        icon.LieOnField(grid == row1Grid);
        return icon;
    }

    /// <summary>
    /// Empty when no category is selected or none of its icons were loaded, so callers can loop
    /// without a check.
    /// </summary>
    private List<TopicButton> ButtonsOfCategory(BrowseLayout layout) =>
        layout.SelectedCategory is { } category && buttonsByCategory.TryGetValue(category.Guid, out var buttons) ? buttons : [];

    private void SetMode(BrowseLayout layout)
    {
        if (!layout.UseLessonPlans)
        {
            browsePanel.SetBrowsePanelMode(BrowsePanel.eBrowsePanelMode.ViewLanguage_StandardCategories);
            return;
        }
        // With lesson plans the default category is asked for even if one is selected; without
        // them LayoutPrefabs does so only when there is none.
        layout.SelectDefaultCategory();
        browsePanel.SetBrowsePanelMode(BrowsePanel.eBrowsePanelMode.ViewLanguage_LessonCategories);
        browsePanel.SetFixedRowText(GUIDictionaryKeys.PhraseKey_Category.Translate());
        browsePanel.SetLessonPlanCategories(layout.Categories, layout.SelectedLanguage);
    }

    /// <summary>
    /// Shows all icons of the category, also those of recent topics; UpdateTopicButtons takes the
    /// doubles away later.
    /// </summary>
    private void ShowCategory(BrowseLayout layout, Category category)
    {
        layout.SelectedCategory = category;
        browsePanel.SetSubtitleText(GUIPhraseKey.FromString(category.PhraseCode ?? "").Translate());
        browsePanel.SetActiveCategory(category.Guid);
        foreach (var (guid, buttons) in buttonsByCategory)
        {
            foreach (var button in buttons) button.Button.Object.ActiveSelf = guid == category.Guid;
        }
        browsePanel.EnableMainSection(false);
        browsePanel.EnableRow2(buttonsByCategory.TryGetValue(category.Guid, out var shown) && shown.Count > 0);
    }

    /// <summary>Sorts the topics into the rows, now that it is known how many fit, and has the grids fill their width.</summary>
    private void DelayTopicButtons(BrowseLayout layout)
    {
        UpdateTopicButtons(layout);
        row1Grid.UpdateElement();
        row2Grid.UpdateElement();
    }

    /// <summary>The first row holds as many of the latest topics as fit; no topic is in both rows.</summary>
    private void UpdateTopicButtons(BrowseLayout layout)
    {
        // The larger column count is used, less one cell for the download button. With counts of 5
        // and 4 and a download button, 4 recent topics fit; of 7, the other 3 go to the cache. A
        // result below one gives an empty first row.
        var columns = Math.Max(row1Grid.ColumnCount, row2Grid.ColumnCount) - (downloadButtons is null ? 0 : 1);
        var recent = recentTopicButtons.Take(columns).Select(button => button.Topic).ToHashSet();
        browsePanel.EnableRow1(recent.Count > 0);
        if (downloadButtons is var (first, second)) (first.Object.ActiveSelf, second.Object.ActiveSelf) = (recent.Count > 0, recent.Count == 0);
        foreach (var (topic, button) in recentTopicButtons)
        {
            var isShown = recent.Contains(topic);
            // Icons that don't fit leave the grid altogether, and come back from the cache when a
            // later call finds more columns.
            BrowseIconUtility.LayoutButton(button.Object, isShown ? row1Grid.Object : disabledCategoryTopics!);
            button.Object.ActiveSelf = isShown;
        }
        foreach (var (topic, button) in ButtonsOfCategory(layout)) button.Object.ActiveSelf = !recent.Contains(topic);
        // Read last, as it depends on the flags set above. The download button counts too, so it
        // can keep the row open for a category without icons.
        browsePanel.EnableRow2(row2Grid.Object.Children.Any(icon => icon.ActiveSelf));
    }

    /// <summary>
    /// Does nothing once ClearButtons has dropped the bar. For a language without topics no
    /// progress is set and the bar is hidden.
    /// </summary>
    private void UpdateProgressBar(BrowseLayout layout)
    {
        if (languageProgressBar is not { } bar) return;
        LayoutManager.CoreLayout!.AttachGameObjectToPanel(CorePanelLayout.ePanel.ActivityArea, bar.Object);
        var language = layout.SelectedLanguage;
        var hasTopics = TopicManager.GetTopicsInLanguage(language).Any();
        if (hasTopics)
            bar.SetProgress(UserScoresManager.GetLanguagePointScore(language), UserScoresManager.GetMaxPointScore(language));
        bar.LeadsToAchievements = true;
        bar.ShowAchievementsIcon(true);
        bar.Object.ActiveSelf = hasTopics;
    }
}
