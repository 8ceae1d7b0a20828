/*
 * Builds one row for each language the filter returns for an empty search, and keeps the rows in a
 * dictionary by language. Typing sends a FilterIconsEvent and pressing a row sends the chosen
 * language; the page itself changes through UpdateFilter and UpdateSelectedLanguage. A search
 * waits briefly, then passes the matches and the existing rows to languageButtonCache.
 * LayoutPrefabs calls the layout method after the page is attached, because the list's height can
 * be measured only then.
 */
using static Norvi.app.events.settings.SettingsActivityButtonEvent;
using static Norvi.app.ui.localization.GUIDictionaryKeys;
using static Norvi.app.ui.TemplateParts;

namespace Norvi.app.activities.settings;

// The page of the interface's languages. A search only parks rows and brings them back.
public sealed partial class SettingsUI
{
    /// <summary>Keys that follow each other within this time lead to one search.</summary>
    private const int FilterDelayMilliseconds = 50;

    /// <summary>
    /// Holds a row for each listed language, parked or not. It is emptied when the page is next
    /// built, not when it is removed.
    /// </summary>
    private readonly Dictionary<Language, ScrollListSelectButton> languageButtonDictionary = [];
    private ElementCache<Language, ScrollListSelectButton>? languageButtonCache;
    private Filter<Language> languageFilter = null!;
    private TextBlock? selectedLanguageBox;
    private MenuEditableTextBox? browseSearchField;
    private UIScrollList languageList = null!;
    /// <summary>
    /// The latest search, waiting or done. UpdateFilter starts no second one while it runs.
    /// </summary>
    private Task? filterTask;

    /// <summary>Names the marked language at the top, and moves the tick to its row.</summary>
    public void UpdateSelectedLanguage(SettingsLayout layout)
    {
        // The rows go with the same page as this box, so leaving here also keeps the loop off dead
        // rows that are still in the dictionary.
        if (selectedLanguageBox is not { Alive: true }) return;
        selectedLanguageBox.Get<TextBox>()!.SetPhrase(OwnNameOf(layout.SelectedLanguage), layout.SelectedLanguage);
        foreach (var (language, row) in languageButtonDictionary)
        {
            row.EnableCheckMark(language == layout.SelectedLanguage);
            // The row of the marked language can't be pressed, so it can't be chosen again.
            row.Button.Interactable = language != layout.SelectedLanguage;
        }
    }

    public void UpdateFilterText(string text)
    {
        // The search box isn't made by Field, so LoadAllPrefabs doesn't bring its text back. This
        // sets it from outside.
        if (browseSearchField is { Alive: true }) browseSearchField.Text = text;
    }

    /// <summary>Shows the languages that match the search box, in a moment.</summary>
    public void UpdateFilter()
    {
        // The text is read after the delay, so later keys need no task of their own. Keys at 0, 20
        // and 40 ms give one search, with the text as it stands at the end of the wait.
        if (filterTask.HasFinishedExecutionOrNull()) filterTask = DelayFilterButtons();
    }

    private static string OwnNameOf(Language language) => GUILang.GetNativeLanguageString(language) ?? Languages.GetName(language);

    private async Task LoadSettingsSelectSourceLanguagePage(IActivityUIContext<SettingsLayout> context)
    {
        // The flags are awaited before the first widget is made. Remove releases them when this
        // was the page that was built.
        var flags = await SpriteAssets.LoadLanguagesAsync();
        // The page may have been given up during the wait. Nothing has been created yet, and
        // wholePage stays null.
        if (context.CancellationToken.Cancelled) return;
        SetTitle(PhraseKey_ApplicationLanguage);
        selectedLanguageBox = page.Create<TextBlock>(MenuTemplates.LabelPath, nameof(selectedLanguageBox));
        selectedLanguageBox.SetTextAlignment(DynamicTextAlignment.Centered);
        browseSearchField = page.Create<MenuEditableTextBox>(MenuTemplates.SearchBoxPath, nameof(browseSearchField));
        browseSearchField.CharacterLimit = NorviStringValidator.MAX_STRING_LENGTH;
        browseSearchField.SetOnValidateInput(NorviStringValidator.ValidateLanguageNameInput);
        browseSearchField.TextField.Changed += text => EventQueue.SendEvent(new FilterIconsEvent(text, FilterIconsEvent.eFilterType.ApplicationLanguage));

        languageList = page.Create<UIScrollList>(ListTemplates.ListPath, nameof(languageList));
        languageList.Get<Panel>()!.Shadows = Look.CardShadows;
        languageButtonCache = new ElementCache<Language, ScrollListSelectButton>("SettingsUI Language Button Cache");
        // The dictionary outlives the page, and Add would throw on a language left from the last
        // build.
        languageButtonDictionary.Clear();
        languageFilter = FilterManagerCache.CreateInterfaceLanguageFilter();
        foreach (var language in languageFilter.FilterResults("", SortingType.Popularity)) AddLanguageSelectButton(language, flags);
        // Follows the loop, because it sets the tick on the rows in the dictionary.
        UpdateSelectedLanguage(context.Layout);

        wholePage = Filling("languages", [new VerticalGroup { Padding = new Padding(24), Spacing = 9, ExpandWidth = true }, new CentredColumn()],
            Caption("selectedLanguageLabel", PhraseKey_ApplicationLanguage),
            Part("selectedLanguage",
                [
                    new Panel { Corners = Look.ControlCorners, Shadows = Look.CardShadows },
                    new VerticalGroup { Padding = new Padding(13), ExpandWidth = true },
                ],
                selectedLanguageBox.Object),
            Gap(),
            Caption("languageListLabel", PhraseKey_SelectApplicationLanguage),
            browseSearchField.Object,
            // In a low window only the list becomes shorter.
            Part("rest", [new VerticalGroup { ExpandWidth = true }, new LayoutElement { PreferredHeight = 0, FlexibleHeight = 1 }], languageList.Object));
    }

    /// <summary>The card is as high as all its rows where there is room, and stays so during a search.</summary>
    private void LayoutSettingsSelectSourceLanguagePage()
    {
        // Heights are known only after a layout pass, so it is forced before the content is
        // measured.
        Layout.RebuildNow(wholePage!);
        // The measured height is rounded up and gets one unit more, so 612.3 becomes 614. A
        // flexible height of 0 keeps the card from growing beyond that, and since nothing measures
        // again during a search, fewer rows don't shrink it.
        var room = languageList.Get<LayoutElement>()!;
        (room.PreferredHeight, room.FlexibleHeight) = (MathF.Ceiling(languageList.Content.Rect.Height) + 1, 0);
    }

    private void AddLanguageSelectButton(Language language, SpriteAssets? flags)
    {
        var row = page.Create<ScrollListSelectButtonTwoLabel>(ListTemplates.TwoLabelRowPath, $"language-{(int)language}");
        row.SetTextRenderLanguageOverrride(language);
        row.Text = OwnNameOf(language);
        row.SetSecondTextBox(language.GetPhraseKey().Translate(), GUILang.CurrentLanguage);
        // Without flags, or without one for this language, the photo is set to null and the row is
        // still made.
        row.SetPhoto(flags?.Find(IconPaths.GetIconAtlasPath(language)));
        row.Button.Clicked += () => EventQueue.SendEvent(new SettingsActivityButtonEvent(eButtonID.SelectSourceLanguge, language));
        languageList.AddListElement(row.Object);
        languageButtonDictionary.Add(language, row);
    }

    private async Task DelayFilterButtons()
    {
        await TaskUtility.Delay(FilterDelayMilliseconds);
        // A refresh can replace the page. Waiting for its end means the check below sees the box
        // that remains.
        await (ActivityManager.CurrentActivity?.Refresh).WhenEnded();
        // The page may have gone during either wait, and the list with it.
        if (browseSearchField is not { Alive: true }) return;
        var found = languageFilter.FilterResults(browseSearchField.Text, SortingType.Popularity);
        languageButtonCache?.Filter(found, languageButtonDictionary, languageList.ListContainer);
        // The matches may be far fewer than before, so the list starts again from its top.
        languageList.ResetScroll();
    }
}
