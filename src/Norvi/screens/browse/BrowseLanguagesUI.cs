/*
 * Builds the page that lists the languages and narrows it as the learner searches. LoadAllPrefabs
 * makes the grids, the search box and the icons while they are still detached, and LayoutPrefabs
 * then hangs them into the BrowsePanel, so a completed load must come first. Typed text leaves as
 * an event through BrowsePanel.FilterResults; FilterButtons does the narrowing. A recently played
 * language can have two icons, which is why icons are kept in separate dictionaries and why
 * duplicates are hidden after each layout or search.
 */
using static Norvi.app.events.browse.BrowseActivityButtonEvent;

namespace Norvi.app.activities.browse;

/// <summary>The home screen's list of languages, with its search. Searching hides and orders icons, and makes none.</summary>
public sealed class BrowseLanguagesUI
{
    private const float IconFactor = 1.15f;
    private const float IconFactorWhenTall = 1.45f;
    private const float SecondsBetweenPresses = 0.5f;

    /// <summary>
    /// These lists keep the order of creation, which LayoutPrefabs follows. They can be shorter
    /// than the layout's lists, because a language without a picture gets no icon.
    /// </summary>
    private readonly List<BrowserIconLanguage> row1Buttons = [];
    private readonly List<BrowserIconLanguage> row2Buttons = [];
    private readonly List<BrowserIconLanguage> mainSectionButtons = [];

    /// <summary>The icons of row 1.</summary>
    private readonly Dictionary<Language, BrowserIconLanguage> recentLanguageButtons = [];

    /// <summary>Those of the other sections.</summary>
    private readonly Dictionary<Language, BrowserIconLanguage> languageButtons = [];

    /// <summary>
    /// The grids stay null until LoadAllPrefabs has passed its second cancellation check, so a load
    /// cancelled earlier leaves nothing to lay out.
    /// </summary>
    private DynamicGridLayout row1Grid = null!;
    private DynamicGridLayout row2Grid = null!;
    private DynamicGridLayout mainSectionGrid = null!;
    private FilterManager? filterManager;
    /// <summary>
    /// Non-null only between a completed load and ClearButtonCache; FilterButtons does nothing
    /// while it is null.
    /// </summary>
    private CachedLanguageButtons? cachedLanguageButtons;
    private MenuEditableTextBox? browseSearchField;
    private DoubleMenuButton? signUpLogInButton;
    private BrowsePanel browsePanel = null!;

    /// <summary>
    /// Every state other than LoggedIn counts, not just that of a guest.
    /// </summary>
    private static bool InvitesToSignIn => SessionStateManager.State != SessionStateManager.SessionState.LoggedIn;

    /// <summary>Guests are not told what is on the device.</summary>
    public static bool ShouldDisplayLanguageAsDownloaded(Language zLanguage) =>
        UserDataManager.GetToken() != Guid.Empty && TopicManager.IsLanguageDownloaded(zLanguage, wholeLanguage: true);

    /// <summary>
    /// The token is checked again after waits, because the screen may be left meanwhile. A
    /// cancelled load returns quietly and leaves the icons made so far in the lists, for
    /// ClearButtons to give back.
    /// </summary>
    public async Task LoadAllPrefabs(BrowsePanel panel, IActivityUIContext<BrowseLayout> context)
    {
        var (layout, widgets, token) = (context.Layout, context.GameObjectContext, context.CancellationToken);
        browsePanel = panel;
        filterManager = FilterManagerCache.CreateFilterManager(layout.AllLanguages);
        // Recently played languages need a second icon each: 40 languages with 5 played lately ask
        // for 45.
        await BrowseIconUtility.SetupLanguagePool(layout.AllLanguages.Count + layout.RecentlyPlayedLanguages.Count);
        if (token.Cancelled) return;
        // Each icon reads its download state once, when it is made, so the downloads must be known
        // before the first one.
        await TopicManager.WhenDownloadsAreKnown();
        await filterManager.LanguageFilter;
        if (token.Cancelled) return;

        (row1Grid, row2Grid, mainSectionGrid) = (CreateGrid(widgets), CreateGrid(widgets), CreateGrid(widgets));
        browseSearchField = CreateSearchField(widgets, layout.SearchBoxInputString);
        panel.EnableBottomButtonBar(InvitesToSignIn);
        signUpLogInButton = InvitesToSignIn ? CreateSignInButtons(widgets) : null;

        // One token is shared by the icons of all three lists, so the interval covers the page and
        // not each icon by itself.
        var press = new ButtonThrottleToken(SecondsBetweenPresses);
        if (!await CreateButtons(layout.RecentlyPlayedLanguages, row1Buttons, showRing: true, isRecent: true)) return;
        // LanguageChanged sorts the learner's and the available languages in place, so it has to
        // run before the loops below walk them; sorting a list inside its own foreach would make
        // the loop throw. The recent languages keep their order by time.
        if (layout.SourceLanguage != GUILang.CurrentLanguage) layout.LanguageChanged();
        if (!await CreateButtons(layout.YourLanguages, row2Buttons, showRing: true, isRecent: false)) return;
        if (!await CreateButtons(layout.AvailableLanguages, mainSectionButtons, showRing: false, isRecent: false)) return;
        // Comes last, so that no search can move icons while some are still missing.
        cachedLanguageButtons = new CachedLanguageButtons(layout);

        // Gives false when cancelled, which ends the whole load.
        async Task<bool> CreateButtons(List<Language> languages, List<BrowserIconLanguage> buttons, bool showRing, bool isRecent)
        {
            foreach (var language in languages)
            {
                // The scope is taken and released for each icon, so the wait for a turn comes
                // between icons instead of once for the whole list.
                using var scope = await ThrottleTask.BeginScope(ThrottleTaskPriority.High);
                if (token.Cancelled) return false;
                CreateLanguageButton(buttons, language, showRing, press, isRecent);
            }
            return true;
        }
    }

    public async Task LayoutPrefabs(IActivityUIContext<BrowseLayout> context)
    {
        ColourSwitcher.SwitchColor(NorviColorPallette.Blue);
        var root = LayoutManager.CoreLayout!;
        using (root.TemporaryInactive(CorePanelLayout.ePanel.ActivityPanel))
        {
            root.AttachGameObjectToPanel(CorePanelLayout.ePanel.ActivityPanel, browsePanel.Object);
            root.AttachGameObjectToParent(browsePanel.m_Row1_Content, row1Grid.Object);
            root.AttachGameObjectToParent(browsePanel.m_Row2_Content, row2Grid.Object);
            root.AttachGameObjectToParent(browsePanel.m_MainSectionContent, mainSectionGrid.Object);
            root.AttachGameObjectToParent(browsePanel.m_SearchArea, browseSearchField!.Object);
            // Null when the learner was already logged in at load time; the bottom bar was
            // switched off then too.
            if (signUpLogInButton is { } buttons) root.AttachGameObjectToParent(browsePanel.m_BottomToolbarButtonPanel, buttons.Object);
            browsePanel.SetTitles(
                GUIDictionaryKeys.PhraseKey_RecentlyPlayed.Translate(),
                GUIDictionaryKeys.PhraseKey_YourLanguages.Translate(),
                row3: "",
                GUIDictionaryKeys.PhraseKey_AllLanguages.Translate());
            // The mode switches both rows and the main section on and reads whether the bottom bar
            // is active. It must therefore follow EnableBottomButtonBar in the load and precede
            // DisableEmptySections.
            browsePanel.SetBrowsePanelMode(BrowsePanel.eBrowsePanelMode.BrowseLanguages);
            root.NavigationBar.CenterTitle = GUIDictionaryKeys.PhraseKey_BrowseLanguages.Translate();
            foreach (var button in row1Buttons) BrowseIconUtility.LayoutButton(button.Object, row1Grid.Object);
            foreach (var button in row2Buttons) BrowseIconUtility.LayoutButton(button.Object, row2Grid.Object);
            foreach (var button in mainSectionButtons) BrowseIconUtility.LayoutButton(button.Object, mainSectionGrid.Object);
            // Duplicates go first, since that can empty a section: if the learner's only language
            // is also in row 1, row 2 has no active icon left and is hidden next.
            DisableDuplicateIcons();
            DisableEmptySections();
        }
        await Frame.Next;
        if (!context.CancellationToken.Cancelled) await DynamicUIManager.UpdateUIElements(full: true);
    }

    /// <summary>Leaves the languages that match, those that were played lately in the first row only.</summary>
    /// <param name="zLayout">The state of the screen.</param>
    /// <param name="externalFilter">What to search for; null for the text in the search box.</param>
    public async Task FilterButtons(BrowseLayout zLayout, string? externalFilter)
    {
        // A filter that is still loading, has failed or was cancelled ends the search without an
        // error. Past this line the await below finds a finished task.
        if (filterManager is not { LanguageFilter.IsCompletedSuccessfully: true } manager) return;
        var filter = await manager.LanguageFilter;
        if (cachedLanguageButtons is not { } cache || browseSearchField is not { Alive: true }) return;
        // Only null falls back to the search box; an empty externalFilter is itself searched for.
        cache.ReorderIcons(this, [.. filter.FilterResults(externalFilter ?? browseSearchField.Text, SortingType.None)]);
        DisableDuplicateIcons();
        DisableEmptySections();
        browsePanel.ResetScroll();
    }

    /// <summary>Puts the text into the search box.</summary>
    public void UpdateFilterText(string zUpdateString)
    {
        if (browseSearchField is { Alive: true }) browseSearchField.Text = zUpdateString;
        else Log.Warning("tried to update browse screen filter text before search field was created");
    }

    /// <summary>Puts every icon back that the search has hidden.</summary>
    public void ClearButtonCache()
    {
        // Restoring comes before disposal, while the cache still holds the hidden icons. Setting
        // null then stops searches until the next load.
        cachedLanguageButtons?.Restore(this);
        cachedLanguageButtons?.Dispose();
        cachedLanguageButtons = null;
    }

    /// <summary>Gives all icons back to their pool.</summary>
    public void ClearButtons()
    {
        // The pool belongs to BrowseIconUtility, not to this object, so it is cleared only if this
        // page has icons. A second call leaves it alone.
        if (row1Buttons.Count + row2Buttons.Count + mainSectionButtons.Count > 0) BrowseIconUtility.ClearLanguagePool();
        row1Buttons.Clear();
        row2Buttons.Clear();
        mainSectionButtons.Clear();
        // The dictionaries hold the same icons as the lists and must be emptied with them. An
        // entry left here would also keep the next load from highlighting its first recent icon.
        recentLanguageButtons.Clear();
        languageButtons.Clear();
    }

    private static DynamicGridLayout CreateGrid(IGameObjectContext widgets)
    {
        var grid = widgets.CreatePrefab<DynamicGridLayout>(BrowseTemplates.GridPath);
        grid.SetPreset(DynamicLayoutIntData.Preset.Circular_Icon_Large);
        grid.m_Factor = BrowseTemplates.IsTall ? IconFactorWhenTall : IconFactor;
        return grid;
    }

    private static MenuEditableTextBox CreateSearchField(IGameObjectContext widgets, string hint)
    {
        var field = widgets.CreatePrefab<MenuEditableTextBox>(MenuTemplates.SearchBarPath);
        if (hint.Length == 0) hint = GUIDictionaryKeys.PhraseKey_SelectActiveLanguage.Translate();
        NorviStringValidator.SetTemporaryText(field.TextField, hint);
        field.SetOnValidateInput(NorviStringValidator.ValidateLanguageNameInput);
        field.CharacterLimit = NorviStringValidator.MAX_STRING_LENGTH;
        // Subscribed after the hint is set, so that placing the hint cannot start a search.
        field.TextField.Changed += BrowsePanel.FilterResults;
        return field;
    }

    private static DoubleMenuButton CreateSignInButtons(IGameObjectContext widgets)
    {
        var buttons = widgets.CreatePrefab<DoubleMenuButton>(ButtonTemplates.DoublePath);
        var (login, signUp) = (GUIDictionaryKeys.PhraseKey_Login.Translate(), GUIDictionaryKeys.PhraseKey_SignUp.Translate());
        // Button A is login and button B is sign-up; texts, pictures, names and events below must
        // keep that pairing.
        buttons.SetButtonText(login, signUp, GUILang.CurrentLanguage, GUILang.CurrentLanguage);
        buttons.SetSpriteA(SpriteAssets.UIAssets?.Find("UIAtlas/SmallIcon-Login"));
        buttons.SetSpriteB(SpriteAssets.UIAssets?.Find("UIAtlas/SmallIcon-UserAccount"));
        (buttons.ButtonA.Object.Name, buttons.ButtonB.Object.Name) = ("loginButton", "signUpButton");
        buttons.ButtonB.Get<ButtonFace>()!.IsMain = true;
        buttons.ButtonA.Clicked += () => EventQueue.SendEvent(new BrowseActivityButtonEvent(eButtonID.GoToLogin));
        buttons.ButtonB.Clicked += () => EventQueue.SendEvent(new BrowseActivityButtonEvent(eButtonID.GoToSignUp));
        return buttons;
    }

    private void CreateLanguageButton(
        List<BrowserIconLanguage> buttons, Language language, bool showRing, ButtonThrottleToken press, bool isRecent)
    {
        // One by one: reading the flags of all languages in the world takes longer than the rest of the page.
        if (Resources.Load<Sprite>(IconPaths.GetIconResourcesPath(language)) is not { } picture)
        {
            Log.Warning($"missing language image for {language}, skipping this button");
            return;
        }
        var icon = BrowseIconUtility.CreateBrowserIcon(
            BrowseIconUtility.LanguageButtonPool!,
            () => BrowsePanel.SelectLanguage(language),
            language.GetPhraseKey().Translate(),
            GUILang.CurrentLanguage,
            press);
        buttons.Add(icon);
        icon.AssignedLanguage = language;
        // The prefix tells apart the two icons that one language can have.
        icon.Object.Name = $"{(isRecent ? "recent-" : "")}language-{(int)language}";
        icon.LieOnField(isRecent);
        icon.SetPhoto(picture);
        if (showRing) icon.SetProgress(UserScoresManager.GetOverallLanguageProgress(language), zDisplayTick: true);
        icon.SetDownloadState(ShouldDisplayLanguageAsDownloaded(language)
            ? BrowserIconWithPhoto.DownloadState.Downloaded
            : BrowserIconWithPhoto.DownloadState.NotDownloaded);
        if (isRecent)
        {
            // The count is read before this icon is added, so it is 0 for the first recent icon
            // only. After the next line it would be 1 already, and none would be highlighted.
            icon.EnableHighlightAnimation(recentLanguageButtons.Count == 0);
            recentLanguageButtons[language] = icon;
        }
        else
        {
            // Row 2 and the main section can share this dictionary because BrowseLayout builds
            // AvailableLanguages from what YourLanguages lacks, so no language is in both.
            languageButtons[language] = icon;
        }
    }

    /// <summary>Hides the icon of a language whose other icon is in the first row.</summary>
    private void DisableDuplicateIcons()
    {
        foreach (var (language, recent) in recentLanguageButtons)
        {
            // One that the search keeps out of the grids stays as it is.
            if (!languageButtons.TryGetValue(language, out var other) || !other.Object.IsBelow(browsePanel.Object)) continue;
            // Set in both directions: an icon hidden by an earlier pass shows again once its
            // recent twin is inactive.
            other.Object.ActiveSelf = !recent.Object.ActiveSelf;
        }
    }

    private void DisableEmptySections()
    {
        // Looks at each icon's own flag, so the answer also holds in LayoutPrefabs, where the
        // panel above is switched off for the time being.
        var (row1, row2, mainSection) = (HasIcons(row1Grid), HasIcons(row2Grid), HasIcons(mainSectionGrid));
        browsePanel.EnableRow1(row1);
        browsePanel.EnableRow2(row2);
        browsePanel.EnableMainSection(mainSection);
        browsePanel.ShowNothingFound(!row1 && !row2 && !mainSection);

        static bool HasIcons(DynamicGridLayout grid) => grid.Object.Children.Any(icon => icon.ActiveSelf);
    }

    /// <summary>Holds the icons that the search has hidden, and the lists that they stand in.</summary>
    private sealed class CachedLanguageButtons(BrowseLayout layout) : IDisposable
    {
        /// <summary>
        /// A copy, so that a later Refresh or sort of the screen's layout does not change which
        /// icons belong to which row.
        /// </summary>
        private readonly BrowseLayout layout = new(layout);
        private readonly ElementCache<Language, BrowserIconLanguage> cachedRow1 = new("Language Button Row1 Cache");
        private readonly ElementCache<Language, BrowserIconLanguage> cachedRow2 = new("Language Button Row2 Cache");
        private readonly ElementCache<Language, BrowserIconLanguage> cachedMainSection = new("Language Button MainSection Cache");

        /// <summary>
        /// Row 1 starts from the recent languages and so stays latest first, while the others
        /// follow the order of the results. With A played after B and results B, A, row 1 shows A,
        /// B and row 2 shows B, A.
        /// </summary>
        public void ReorderIcons(BrowseLanguagesUI ui, List<Language> filterResults)
        {
            var recent = layout.RecentlyPlayedLanguages.Where(filterResults.Contains);
            var yours = filterResults.Where(layout.YourLanguages.Contains);
            var available = filterResults.Where(layout.AvailableLanguages.Contains);
            cachedRow1.Filter(recent, ui.recentLanguageButtons, ui.row1Grid.Object);
            cachedRow2.Filter(yours, ui.languageButtons, ui.row2Grid.Object);
            cachedMainSection.Filter(available, ui.languageButtons, ui.mainSectionGrid.Object);
        }

        public void Restore(BrowseLanguagesUI ui)
        {
            // The loops are empty on purpose: they walk each returned sequence to its end, without
            // which a lazy one would restore nothing.
            foreach (var _ in cachedRow1.Restore(ui.row1Grid.Object)) { }
            foreach (var _ in cachedRow2.Restore(ui.row2Grid.Object)) { }
            foreach (var _ in cachedMainSection.Restore(ui.mainSectionGrid.Object)) { }
        }

        public void Dispose()
        {
            cachedRow1.Dispose();
            cachedRow2.Dispose();
            cachedMainSection.Dispose();
        }
    }
}
