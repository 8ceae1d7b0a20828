/*
 * Builds the phrase book's widgets and keeps them in step with the layout, the book and the
 * pending searches. LoadAllPrefabs creates them, LayoutPrefabs then puts them in place and fills
 * them, and Remove discards them; an empty dictionary of sets marks that nothing is built. Clicks
 * and typing are only sent on as events, and their handler calls back to refresh. PhrasesOf
 * decides which phrases a list gets, and ShowSelectedSet whether the list, a spinner or an
 * explanation is seen. Rows are reused for other phrases, so FillRow has to reset whatever an
 * earlier phrase left on them.
 */
using static Norvi.app.events.browse.PhraseBookButtonEvent;
using static Norvi.app.ui.localization.GUIDictionaryKeys;
using CancellationToken = Norvi.util.webapi.requests.CancellationToken;
using Row = Norvi.app.ui.ScrollListSelectButtonDraggable;
using Topic = Norvi.app.topics.Topic;

namespace Norvi.app.activities.browse;

/// <summary>The widgets of the phrase book: for each of its two sets a search field and a list, and the switch between them.</summary>
/// <param name="layout">What is shown.</param>
/// <param name="book">The learner's phrases.</param>
/// <param name="isSearching">Whether a set waits for its results.</param>
public sealed class PhrasebookModalUI(PhrasebookModalLayout layout, UserPhraseBook book, Func<PhrasebookModalUI.ePhraseSet, bool> isSearching)
    : IModalUI
{
    /// <summary>
    /// The picture shows what a press will do: a phrase that is in the book gets the bin, any other
    /// the plus.
    /// </summary>
    private const string AddedSprite = "UIAtlas/Phrasebook_TrashCan";
    private const string NotAddedSprite = "UIAtlas/Phrasebook_Add";

    /// <summary>The buttons below a row. The last one is for saved phrases only: a search result has it in its line.</summary>
    private static readonly (string Name, string Symbol, eButtonId Id)[] SubMenu =
    [
        ("play", "UIAtlas/Speaker", eButtonId.PlayAudio),
        ("playSlowly", "UIAtlas/Snail", eButtonId.PlayAudioHalfSpeed),
        ("learn", "UIAtlas/SmallIcon-Learn", eButtonId.GoToTopic),
        ("remove", AddedSprite, eButtonId.AddToPhaseBook),
    ];

    /// <summary>Empty while there are no widgets.</summary>
    private readonly Dictionary<ePhraseSet, (MenuEditableTextBox Field, PhraseRows Rows)> sets = [];

    /// <summary>The second half of a double click would remove the phrase that has moved up.</summary>
    private readonly ButtonThrottleToken removals = new();
    private ModalPanelNoPadding m_Panel = null!;
    private DoubleButtonLargeIcon m_PhraseSetButtons = null!;
    /// <summary>
    /// Token of the last fill that was started, kept so that the next one or a stop can cancel it.
    /// </summary>
    private CancellationToken? fillAnimation;

    public enum ePhraseSet
    {
        MyPhrases = 0,
        AllPhrases = 1,
    }

    public IGameObjectContext GameObjectContext { get; private set; } = GameObjectUtils.CreateContext();

    private bool IsBuilt => sets.Count > 0;

    /// <summary>Null for a phrase of a topic that the catalogue does not know.</summary>
    public static Topic? TopicOf(PhraseBookItem phrase) => TopicManager.GetTopic(phrase.TopicCode, ActivityTypeUtility.Parse(phrase.ActivityType));

    public void LoadAllPrefabs()
    {
        // Disposes of the widgets of an earlier load, or of the unused context from construction,
        // before a new context takes its place.
        Remove();
        GameObjectContext = GameObjectUtils.CreateContext();
        m_Panel = GameObjectContext.CreatePrefab<ModalPanelNoPadding>(PhrasebookTemplate.PanelPath);
        m_Panel.CloseButton.Clicked += () => Send(eButtonId.ClosePhrasebook);
        m_Panel.FitHeight();

        // Button A stands for all phrases and button B for the learner's own. Texts, pictures,
        // listeners and the highlight in Select have to agree on this.
        var buttons = m_PhraseSetButtons = GameObjectContext.CreatePrefab<DoubleButtonLargeIcon>(ButtonTemplates.DoubleLargeIconPath, nameof(m_PhraseSetButtons));
        buttons.SetButtonText(PhraseKey_AllPhrases.Translate(), PhraseKey_MyPhrases.Translate(), GUILang.CurrentLanguage, GUILang.CurrentLanguage);
        buttons.SetImageA(Symbol("UIAtlas/SmallIcon-Search"));
        buttons.SetImageB(Symbol("UIAtlas/CategoryIconComponent-Book"));
        buttons.SetButtonAListener(() => Send(eButtonId.ShowAllPhrases));
        buttons.SetButtonBListener(() => Send(eButtonId.ShowMyPhrases));
        foreach (var set in Enum.GetValues<ePhraseSet>()) sets[set] = (CreateField(set), CreateList(set));
    }

    public void LayoutPrefabs()
    {
        LayoutManager.CoreLayout!.AttachGameObjectToPanel(CorePanelLayout.ePanel.GameLaunchModalLayer, m_Panel.Object);
        m_PhraseSetButtons.Object.SetParent(m_Panel.TopSection);
        foreach (var (set, (field, rows)) in sets)
        {
            field.Object.SetParent(m_Panel.TopSection);
            rows.Object.SetParent(m_Panel.ContentPanel);
            // Both lists are filled, the hidden one too, so that switching sets only changes what
            // is visible.
            rows.Show(PhrasesOf(set));
        }
        Select(layout.SelectedPhraseSet);
    }

    public void Remove()
    {
        // Emptying the sets makes IsBuilt false, so refreshes that arrive after the removal return
        // without touching disposed widgets.
        sets.Clear();
        GameObjectContext.Dispose();
    }

    /// <summary>Back is the home screen's business.</summary>
    public bool HasCloseButton() => false;

    public void ShowAllPhrases() => Select(ePhraseSet.AllPhrases);

    public void ShowMyPhrases() => Select(ePhraseSet.MyPhrases);

    /// <summary>Fills a set's list anew: with its stored results, or without a query with what it has by itself.</summary>
    public void ShowPhraseSearchResults(ePhraseSet set)
    {
        if (!IsBuilt) return;
        // The rows come first because the visibility of the list and the explanation both depend
        // on their count.
        sets[set].Rows.Show(PhrasesOf(set));
        ShowSelectedSet();
    }

    /// <summary>Shows the set's field, and its list or the reason why there is none. During a search there is only the field's spinner.</summary>
    public void ShowSelectedSet()
    {
        if (!IsBuilt) return;
        var selected = layout.SelectedPhraseSet;
        foreach (var (set, (field, rows)) in sets)
        {
            field.Object.ActiveSelf = set == selected;
            field.EnableLoadingSpinner(isSearching(set));
            // An empty list is hidden to leave room for the explanation in the panel's background.
            rows.Object.ActiveSelf = set == selected && !isSearching(set) && rows.Count > 0;
        }
        // The order of the cases matters. Stored results without rows mean that a search found
        // nothing; no stored results mean that there was no query or that it failed. An
        // own-phrases search without hits therefore says that nothing was found, while an empty
        // book without a query says that nothing is saved. After a failed search of all phrases
        // the prompt to search returns.
        if (isSearching(selected) || sets[selected].Rows.Count > 0) m_Panel.SetBackground(null, null, GUILang.CurrentLanguage);
        else if (layout.GetSearchResults(selected) is not null) Explain("UIAtlas/Exclamation", PhraseKey_NoResultsFound);
        else if (selected == ePhraseSet.MyPhrases) Explain("UIAtlas/Exclamation", PhraseKey_NoSavedPhrases);
        else Explain("UIAtlas/Zobo_Search", PhraseKey_SearchPhrase);

        void Explain(string picture, GUIPhraseKey text) => m_Panel.SetBackground(Symbol(picture), text.Translate(), GUILang.CurrentLanguage);
    }

    public void AddOrRemovePhraseButton(PhraseBookItem phrase, bool added)
    {
        var saved = sets[ePhraseSet.MyPhrases].Rows;
        // An added phrase takes the place that the book or the filter gives it, so the list is
        // filled anew and scrolls back to its start. A removal takes out one row and leaves the
        // scroll position alone.
        if (added) saved.Show(PhrasesOf(ePhraseSet.MyPhrases));
        else saved.Remove(phrase);
        MarkSavedPhrases();
        // Removing the last phrase, or adding the first, changes whether there is a list or an
        // explanation.
        ShowSelectedSet();
    }

    /// <summary>Has each search result show whether the book holds it.</summary>
    public void MarkSavedPhrases()
    {
        if (!IsBuilt) return;
        // Covers only the phrases that have a row by now; the others are marked by FillRow when
        // they get theirs.
        foreach (var (row, phrase) in sets[ePhraseSet.AllPhrases].Rows.Shown) MarkIfSaved(row, phrase);
    }

    /// <summary>Fills the phrase's row while it is heard.</summary>
    public void PlayFillAnimation(PhraseBookItem phrase, float seconds)
    {
        StopFillAnimation();
        // Looks in the set that is selected when the sound begins, which may not be the one where
        // it was requested. A phrase without a row there gets no fill.
        if (IsBuilt) fillAnimation = sets[layout.SelectedPhraseSet].Rows.Find(phrase)?.StartAnimation(seconds);
    }

    public void StopFillAnimation()
    {
        fillAnimation?.Cancel();
        fillAnimation = null;
    }

    private static Sprite? Symbol(string name) => SpriteAssets.UIAssets?.Find(name);

    private static void Send(eButtonId id, PhraseBookItem? phrase = null) => EventQueue.SendEvent(new PhraseBookButtonEvent(id, phrase));

    private void Select(ePhraseSet set)
    {
        // Stored before the refresh below, which reads the selection from the layout.
        layout.SelectedPhraseSet = set;
        m_PhraseSetButtons.EnableHighlight(true, set == ePhraseSet.AllPhrases
            ? DoubleButtonLargeIcon.DefaultHighightButton.BUTTON_A
            : DoubleButtonLargeIcon.DefaultHighightButton.BUTTON_B);
        ShowSelectedSet();
        // Comes last, when the field has been made visible.
        Focus.Current = sets[set].Field.TextField.Object;
    }

    private IEnumerable<PhraseBookItem> PhrasesOf(ePhraseSet set)
    {
        // Listing the book also tells it which language it is to search.
        var unfiltered = set == ePhraseSet.MyPhrases ? book.GetPhraseBookForUser(layout.Language) : [];
        // Stored results win even when they are empty; only null falls back to the unfiltered
        // phrases, which for all phrases are none.
        return layout.GetSearchResults(set)?.Select(found => new PhraseBookItem(found)) ?? unfiltered;
    }

    private MenuEditableTextBox CreateField(ePhraseSet set)
    {
        var field = GameObjectContext.CreatePrefab<MenuEditableTextBox>(MenuTemplates.SearchBarPath, $"m_{set}SearchField");
        // The stored query is put back before the handler is attached, so restoring it can't start
        // a search.
        field.Text = layout.GetQuery(set);
        field.UseLoadingSpinner(true);
        NorviStringValidator.SetTemporaryText(field.TextField, PhraseKey_SearchPhrase.Translate());
        field.TextField.Changed += Search;
        // Return tries a search again that has failed.
        field.TextField.Submitted += text =>
        {
            // Return does nothing while a search is pending or once an answer is stored, so it
            // can't repeat one that succeeded.
            if (!isSearching(set) && layout.GetSearchResults(set) is null) Search(text);
        };
        return field;

        // The languages are fixed at the moment of typing and travel with the event, so the
        // delayed search uses them even if the interface language changes meanwhile.
        void Search(string text) => EventQueue.SendEvent(new SearchPhrasesEvent(text, GUILang.CurrentLanguage, layout.Language));
    }

    private PhraseRows CreateList(ePhraseSet set)
    {
        var list = GameObjectContext.CreatePrefab<UIScrollList>(set == ePhraseSet.MyPhrases ? ListTemplates.DraggableListPath : ListTemplates.ListPath, $"m_{set}List");
        var rows = new PhraseRows(list, () => CreateRow(set), (row, phrase) => FillRow(row, phrase, set));
        list.Object.Components.Add(rows);
        // Only a list whose content can be reordered needs the handler below.
        if (list.Content.Get<ReorderableList>() is not { } reorderable) return rows;
        reorderable.Reordered += (from, to) =>
        {
            // The rows and the book must make the same move, or later drags would refer to the
            // wrong entries. The target is the index after the removal: moving 0 to 2 turns A, B,
            // C into B, C, A.
            rows.Move(from, to);
            book.ReorderPhraseBookEntry(layout.Language, from, to);
        };
        return rows;
    }

    private Row CreateRow(ePhraseSet set)
    {
        var row = GameObjectContext.CreatePrefab<Row>(ListTemplates.DraggableRowPath);
        // Own phrases get all four buttons, search results the first three. They are added in the
        // table's order because FillRow finds them again by place.
        foreach (var (name, symbol, _) in SubMenu.SkipLast(set == ePhraseSet.MyPhrases ? 0 : 1))
        {
            var button = GameObjectContext.CreatePrefab<IconButton>(ButtonTemplates.CirclePath);
            button.SetUp(name, symbol);
            row.AddSubMenuButton(button.Button);
        }
        // No listeners yet: they belong to a phrase, and FillRow attaches them each time the row
        // gets one.
        return row;
    }

    private void FillRow(Row row, PhraseBookItem phrase, ePhraseSet set)
    {
        var isSaved = set == ePhraseSet.MyPhrases;
        row.Object.Name = $"phrase-{phrase.TopicCode}-{phrase.PhraseCode}";
        // Closes a menu that was left open for the phrase the row showed before.
        row.EnableSubMenu(false);
        row.SetText(phrase.TargetPhrase, phrase.SourcePhrase, phrase.Transliteration, layout.Language, GUILang.CurrentLanguage, GUILang.CurrentLanguage);
        row.SetPhoto(TopicOf(phrase) is { } topic ? BrowseIconUtility.GetTopicSprite(topic) : null);
        // Without this a reused row would also play or save its earlier phrases when pressed.
        row.RemoveAllListeners();
        row.SetMainButtonOnClickListener(() => Send(eButtonId.PlayAudio, phrase));
        row.SetButtonAOnClickListener(isSaved ? null : () => Send(eButtonId.AddToPhaseBook, phrase));
        // The places of filtered rows are not those of the book.
        row.EnableDragArea(isSaved && layout.GetQuery(set).Length == 0);
        if (!isSaved) MarkIfSaved(row, phrase);
        foreach (var (place, (_, _, id)) in SubMenu.Index())
        {
            // A search result has no button at the last place, so that entry of the table is
            // passed over.
            if (row.GetSubMenuButton(place) is not { } button) continue;
            button.ClearClicked();
            // One throttle token serves the remove buttons of all rows, so a quick second click is
            // held back even when it lands on another row.
            if (id == eButtonId.AddToPhaseBook) button.AddOnClickThrottled(() => Send(id, phrase), removals);
            else button.Clicked += () => Send(id, phrase);
        }
    }

    /// <summary>
    /// Asks the book by language, topic code and phrase code, so the same phrase code in two topics
    /// is marked separately.
    /// </summary>
    private void MarkIfSaved(Row row, PhraseBookItem phrase) =>
        row.SetButtonASprite(Symbol(book.Contains(layout.Language, phrase.TopicCode, phrase.PhraseCode) ? AddedSprite : NotAddedSprite));
}
