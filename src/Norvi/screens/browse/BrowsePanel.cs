/*
 * Drives the one scrolling page that the list of languages, a language's categories and the lesson
 * path share. SetBrowsePanelMode sets which sections show, and callers then adjust single
 * sections, so the mode has to be set first or it overwrites their changes. Choices go to the
 * EventQueue through static methods, except that of a category with a lesson path, which raises
 * OnSelectLessonPlan. SetLessonPlanCategories stores the number of rows, from which OnUpdate works
 * out the height of the fixed row together with the mode.
 */
using System.Numerics;
using Category = Norvi.app.topics.Category;
using Topic = Norvi.app.topics.Topic;

namespace Norvi.app.activities.browse;

/// <summary>
/// The scrolling page of the home screen. A mode says which of its sections show; the languages' and the selected language's
/// pages fill them. Choices become events.
/// </summary>
public sealed class BrowsePanel : Component
{
    /// <summary>
    /// Serves both the grid and the rounding up of its rows, which must agree.
    /// </summary>
    private const int CategoryColumns = 3;

    /// <summary>Height of a row of categories, in standard texts.</summary>
    private const int StandardTextsHigh = 15;
    private const int StandardTextsHighWhenTall = 20;
    private const float DelayBetweenCategories = 0.05f;

    /// <summary>How far the coloured field goes on above the page, for when that is pulled down.</summary>
    private const float FieldAbove = 300;

    /// <summary>Room at the lower end of the coloured field: below the cards of the first row, and below the head without them.</summary>
    private const float BelowCards = 14;
    private const float BelowHead = 22;

    /// <summary>Room below the last cards, where the page ends with the window.</summary>
    private const float BelowPage = 20;

    /// <summary>
    /// Kept so that the next call of SetLessonPlanCategories can destroy the icons of the language
    /// before.
    /// </summary>
    private readonly List<CategoryIcon> m_LessonPlanCategoryIcons = [];
    /// <summary>
    /// Remembered for FixedRowHeight, which runs on later updates.
    /// </summary>
    private eBrowsePanelMode mBrowsePanelMode;
    /// <summary>
    /// Never below 1, so the fixed row keeps the height of one row even without icons.
    /// </summary>
    private int categoryRows = 1;

    /// <summary>
    /// Nothing in this class assigns the fields marked Part. They must be filled before OnCreate,
    /// which already uses two of them.
    /// </summary>
    [Part] private readonly UIScrollRect m_ScrollRect = null!;
    [Part] private readonly UIScrollBar m_ScrollBar = null!;
    [Part] private readonly VerticalGroup head = null!;
    [Part] private readonly FieldWallpaper wallpaper = null!;
    [Part] private readonly SceneObject searchRow = null!;
    [Part] private readonly Image m_BannerImage = null!;
    [Part] private readonly Image lessonBannerImage = null!;
    [Part] private readonly SceneObject m_HeaderTitlePanel = null!;
    [Part] private readonly Label headerTitle = null!;
    [Part] private readonly Button m_GoToPhraseBookButton = null!;
    [Part] private readonly SceneObject m_HeaderSubtitlePanel = null!;
    [Part] private readonly Label headerSubtitle = null!;
    [Part] private readonly SceneObject m_LessonCategoryHeaderPanel = null!;
    [Part] private readonly Label categoryLabel = null!;
    [Part] private readonly TextBox m_LessonCategoryTitle = null!;
    [Part] private readonly TextBox m_LessonCategoryLanguage = null!;
    [Part] private readonly CategoryIcon m_LessonCategoryIcon = null!;
    [Part] private readonly LevelButtonPanel m_LevelButtonPanel = null!;
    [Part] private readonly SceneObject nothingFound = null!;
    [Part] private readonly SceneObject m_Row1_Panel = null!;
    [Part] private readonly RectTransform m_Row1_Background = null!;
    [Part] private readonly Label row1Title = null!;
    [Part] private readonly SceneObject m_Row2_Panel = null!;
    [Part] private readonly Label row2Title = null!;
    [Part] private readonly SceneObject m_Row3_Panel = null!;
    [Part] private readonly Label row3Title = null!;
    [Part] private readonly SceneObject m_MainSectionPanel = null!;
    [Part] private readonly Label mainSectionTitle = null!;
    [Part] private readonly SceneObject m_FixedRowPanel = null!;
    [Part] private readonly LayoutElement m_FixedRowFullSize = null!;
    [Part] private readonly FixedGridLayout m_FixedRowGrid = null!;
    [Part] private readonly SceneObject m_FixedRowTitlePanel = null!;
    [Part] private readonly Label fixedRowTitle = null!;
    [Part] private readonly SceneObject m_BottomToolbar = null!;

    /// <summary>A category with a lesson path was chosen.</summary>
    public event Action<Category>? OnSelectLessonPlan;

    public enum eBrowsePanelMode
    {
        BrowseLanguages = 0,
        ViewLanguage_StandardCategories = 1,
        ViewLanguage_LessonCategories = 2,
        ViewLessonPlan = 3,
    }

    [Part] public SceneObject m_SearchArea { get; private set; } = null!;
    [Part] public SceneObject m_Row1_Content { get; private set; } = null!;
    [Part] public SceneObject m_Row2_Content { get; private set; } = null!;
    [Part] public SceneObject m_Row3_Content { get; private set; } = null!;
    [Part] public SceneObject m_MainSectionContent { get; private set; } = null!;
    [Part] public SceneObject m_BottomToolbarButtonPanel { get; private set; } = null!;

    /// <summary>The room of the categories, and of the lesson path.</summary>
    public SceneObject FixedRow => m_FixedRowFullSize.Object;

    public static void SelectLanguage(Language zLanguage) => EventQueue.SendEvent(new BrowseActivityButtonEvent(zLanguage));

    public static void ShowGameLaunchModal(Topic zTopic) => EventQueue.SendEvent(new BrowseActivityButtonEvent(zTopic));

    public static void SelectGame(GameType zGameType) => EventQueue.SendEvent(new BrowseActivityButtonEvent(zGameType));

    public static void DownloadLanguage() => EventQueue.SendEvent(new BrowseActivityButtonEvent(BrowseActivityButtonEvent.eButtonID.DownloadLanguage));

    public static void GoToPhraseBook() => EventQueue.SendEvent(new BrowseActivityButtonEvent(BrowseActivityButtonEvent.eButtonID.GoToPhraseBook));

    /// <summary>
    /// Handles the search box's Changed event, so each change of its text becomes one filter event.
    /// </summary>
    public static void FilterResults(string zInputString) =>
        EventQueue.SendEvent(new FilterIconsEvent(zInputString, FilterIconsEvent.eFilterType.LanguageFilter));

    /// <summary>
    /// Resets nearly every section, whatever was shown before. LanguageManager.SelectedLanguage
    /// must already be right for modes other than the list, since the wallpaper takes it from
    /// there.
    /// </summary>
    public void SetBrowsePanelMode(eBrowsePanelMode mode)
    {
        mBrowsePanelMode = mode;
        var isList = mode == eBrowsePanelMode.BrowseLanguages;
        var isPath = mode == eBrowsePanelMode.ViewLessonPlan;
        var hasCategories = mode == eBrowsePanelMode.ViewLanguage_LessonCategories;
        // The list keeps the bottom bar as its loader has set it, and the other modes switch it
        // off. The banner is the reverse: hidden for the list, and otherwise left for UpdateBanner
        // to decide.
        if (isList) HideBanner();
        else EnableBottomButtonBar(false);
        head.Object.ActiveSelf = !isPath;
        searchRow.ActiveSelf = isList;
        m_HeaderTitlePanel.ActiveSelf = !isList && !isPath;
        m_LessonCategoryHeaderPanel.ActiveSelf = isPath;
        EnableMainSection(!isPath);
        // Goes through EnableRow1 because that also sets the padding of the head.
        EnableRow1(!isPath);
        EnableRow2(!isPath);
        EnableRow3(false);
        EnableHeaderSubtitleLabel(false);
        EnableGoToPhraseBookButton(!isList && !isPath);
        // The fixed row holds either the grid of categories or the lesson path, so its panel shows
        // for both, but its title and grid for categories only.
        m_FixedRowPanel.ActiveSelf = hasCategories || isPath;
        m_FixedRowTitlePanel.ActiveSelf = hasCategories;
        m_FixedRowGrid.Object.ActiveSelf = hasCategories;
        // The lesson path is given exactly the panel's height, so the page itself has nothing to
        // scroll.
        EnableVerticalScrolling(!isPath);
        // Reads the bottom bar's state, so it must follow the change above. A list with the bar
        // gets 0, and one without it gets 20. Switching the bar later does not update this.
        m_ScrollRect.Content!.Get<VerticalGroup>()!.Padding = new Padding(0, 0, 0, isPath || m_BottomToolbar.ActiveSelf ? 0 : BelowPage);
        wallpaper.Language = isList ? Language.Unknown : LanguageManager.SelectedLanguage;
        m_Row1_Background.OffsetMax = new Vector2(0, isList ? FieldAbove : 0);
    }

    public void SetTitles(string row1, string row2, string row3, string mainSection)
    {
        Write(row1Title, row1);
        Write(row2Title, row2);
        Write(row3Title, row3);
        Write(mainSectionTitle, mainSection);
    }

    public void SetHeaderText(string headerText) => Write(headerTitle, headerText);

    /// <summary>
    /// Writes the text only; the subtitle stays hidden after a change of mode until
    /// EnableHeaderSubtitleLabel(true).
    /// </summary>
    public void SetSubtitleText(string categoryText) => Write(headerSubtitle, categoryText);

    public void SetFixedRowText(string text) => Write(fixedRowTitle, text);

    /// <summary>
    /// Row 1 should be switched here and not on its panel, because the head's lower padding changes
    /// with it: 14 with the row, 22 without.
    /// </summary>
    public void EnableRow1(bool enable)
    {
        m_Row1_Panel.ActiveSelf = enable;
        head.Padding = new Padding(0, 0, 0, enable ? BelowCards : BelowHead);
    }

    public void EnableRow2(bool enable) => m_Row2_Panel.ActiveSelf = enable;

    public void EnableRow3(bool enable) => m_Row3_Panel.ActiveSelf = enable;

    public void EnableHeaderSubtitleLabel(bool enable) => m_HeaderSubtitlePanel.ActiveSelf = enable;

    /// <summary>Guests have no phrase book, nor have the learners of some institutions.</summary>
    public void EnableGoToPhraseBookButton(bool enable) => m_GoToPhraseBookButton.Object.ActiveSelf =
        enable && UserDataManager.GetIdentifier() != Guid.Empty && !UserDataManager.IsFederatedWithoutPhrasebook;

    /// <summary>Marks the category among the panel's filter buttons.</summary>
    public void SetActiveCategory(Guid categoryGuid)
    {
        // Inactive buttons are included so that they are marked correctly when they appear. Each
        // button is set to true or false, so the former mark goes, and a Guid that matches none
        // clears them all.
        foreach (var button in Object.FindAll<CategoryFilterButton>(inactiveToo: true)) button.SetActiveCategory(button.Category.Guid == categoryGuid);
    }

    public void EnableMainSection(bool enable) => m_MainSectionPanel.ActiveSelf = enable;

    /// <summary>Says that no language matches the search.</summary>
    public void ShowNothingFound(bool show) => nothingFound.ActiveSelf = show;

    public void EnableBottomButtonBar(bool enable) => m_BottomToolbar.ActiveSelf = enable;

    /// <summary>Shows the top of the page.</summary>
    public void ResetScroll() => m_ScrollBar.Value = 1;

    /// <summary>Shows the picture of the selected language, if it has one.</summary>
    public void UpdateBanner()
    {
        // Both images are set before EnableBanner looks at them; a language without a picture puts
        // null in both, and the banners stay hidden.
        m_BannerImage.Sprite = lessonBannerImage.Sprite = LanguageManager.CurrentLanguageImage;
        EnableBanner(true);
    }

    public void HideBanner() => EnableBanner(false);

    public void EnableBanner(bool active)
    {
        // The parent is switched, not the image, so whatever frames the picture goes with it.
        // Asking for true is not enough: an image without a sprite stays hidden.
        foreach (var banner in (Image[])[m_BannerImage, lessonBannerImage])
            banner.Object.Parent!.ActiveSelf = active && banner.Sprite is not null;
    }

    public void PopulateLessonCategoryHeader(
        GUIPhraseKey languagePhrase, GUIPhraseKey categoryPhrase, Language language, float progress, IEnumerable<int> levelsPresent)
    {
        m_LessonCategoryTitle.SetPhraseAndResize(categoryPhrase.Translate(), language);
        m_LessonCategoryLanguage.SetPhraseAndResize(languagePhrase.Translate(), language);
        // Takes the phrase's key and not its translation, so the choice of icon does not depend on
        // the interface's language.
        m_LessonCategoryIcon.SetIcon(categoryPhrase.key);
        m_LessonCategoryIcon.SetProgress(progress, zSetImmediately: false);
        m_LessonCategoryIcon.TriggerAnimation(0.1f);
        m_LevelButtonPanel.SetAvailableLevels(levelsPresent);
    }

    /// <summary>Makes an icon for each of the categories that have a lesson path.</summary>
    public void SetLessonPlanCategories(IEnumerable<Category> categories, Language lang)
    {
        // The old icons go first, which lets this be called again for another language without
        // doubling the grid or the count used below.
        foreach (var icon in m_LessonPlanCategoryIcons) icon.Object.Destroy();
        m_LessonPlanCategoryIcons.Clear();
        var delay = 0f;
        foreach (var category in categories.Where(category => TopicManager.CategoryIsLessonPlan(category.Guid, lang)))
        {
            var icon = CategoryIcon.Create(category, Choose);
            m_LessonPlanCategoryIcons.Add(icon);
            icon.SetProgress(UserScoresManager.GetCategoryScore(lang, category.Guid), zSetImmediately: false);
            icon.TriggerAnimation(delay);
            LayoutManager.CoreLayout!.AttachGameObjectToParent(m_FixedRowGrid.Object, icon.Object);
            // Staggers the animations: the first icon gets 0, the second 0.05, the third 0.1.
            delay += DelayBetweenCategories;
        }
        // Whole-number division rounded up: 7 icons give (7 + 2) / 3 = 3 rows and 3 icons give 5 /
        // 3 = 1. No icons give 2 / 3 = 0, which Math.Max lifts to 1.
        categoryRows = Math.Max(1, (m_LessonPlanCategoryIcons.Count + CategoryColumns - 1) / CategoryColumns);
        m_FixedRowGrid.SetGridLayout(CategoryColumns, categoryRows);

        void Choose(Category chosen) => Guard.Tell(OnSelectLessonPlan, handler => handler(chosen), Origin(nameof(OnSelectLessonPlan)));
    }

    protected override void OnCreate()
    {
        categoryLabel.Text = GUIDictionaryKeys.PhraseKey_Category.Translate() + ":";
        m_GoToPhraseBookButton.Clicked += GoToPhraseBook;
    }

    protected override void OnUpdate()
    {
        // Worked out on each update, because the panel's height and the text size can change while
        // the page is open. It is skipped while the fixed row or anything above it is inactive.
        if (m_FixedRowFullSize.Object.ActiveInHierarchy) m_FixedRowFullSize.PreferredHeight = FixedRowHeight();
    }

    private static void Write(Label label, string text)
    {
        label.Text = text;
        // The style is updated after the text, so that it works on the new wording. A label
        // without that component just keeps its text.
        label.Get<DynamicTextStyleTMP>()?.UpdateTextStyle();
    }

    private void EnableVerticalScrolling(bool enable)
    {
        // The bar is disabled as well as the scroll area, so that neither can move the page.
        m_ScrollRect.Enabled = m_ScrollBar.Enabled = enable;
        m_ScrollBar.Object.ActiveSelf = enable;
    }

    private float FixedRowHeight()
    {
        switch (mBrowsePanelMode)
        {
            case eBrowsePanelMode.ViewLessonPlan:
                // The lesson path fills the whole panel.
                return Rect.Height;
            case eBrowsePanelMode.ViewLanguage_LessonCategories:
                var text = DynamicTextStyleData.GetStylePreset(DynamicTextStyleData.TextStylePreset.Standard).GetSize();
                // Scales with the text size: 2 rows at size 10 come to 2 * 10 * 15 = 300, or 400
                // when tall.
                return categoryRows * text * (BrowseTemplates.IsTall ? StandardTextsHighWhenTall : StandardTextsHigh);
            default:
                // Reached in the modes for which SetBrowsePanelMode hides the fixed row.
                return 0;
        }
    }
}
