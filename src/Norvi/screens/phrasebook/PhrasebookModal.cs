/*
 * Runs the phrase book from its opening to its removal. The constructor builds the widgets,
 * listens for button and search events, and takes up searches that an earlier dialog on the same
 * layout left unfinished. Handlers change the layout, the book or the audio first and let the
 * widgets redraw from that state afterwards. The dictionary of pending searches is shared with the
 * widgets, which read it to show spinners, so an entry must be set or removed before they are
 * refreshed.
 */
using System.Globalization;
using static Norvi.app.activities.browse.PhrasebookModalUI;
using static Norvi.app.events.browse.PhraseBookButtonEvent;

namespace Norvi.app.activities.browse;

/// <summary>The phrase book's dialog: it searches all phrases of a language or the learner's own, plays them, and keeps them.</summary>
public sealed class PhrasebookModal : Modal
{
    /// <summary>Seconds from the last change of a query to its search.</summary>
    public const float TYPING_DELAY = 0.3f;

    private readonly IDisposableEventRegister eventRegistry = EventQueue.CreateEventRegistry();
    private readonly UserPhraseBook book = UserDataManager.PhraseBook;
    private readonly PhrasebookModalLayout layout;
    private readonly PhrasebookModalUI ui;
    private readonly PhraseAudio audio;
    private readonly Action? onDismiss;

    /// <summary>The search that each set waits for. One that is no longer here has been abandoned.</summary>
    private readonly Dictionary<ePhraseSet, object> searches = [];

    public PhrasebookModal(PhrasebookModalRequest request)
    {
        (layout, onDismiss, audio) = (request.Layout, request.OnDismiss, new PhraseAudio(request.Layout.Language));
        // The widgets get a live view of the pending searches, not a copy, and so see each later
        // change to the dictionary.
        ModalUI = ui = new PhrasebookModalUI(layout, book, searches.ContainsKey);
        ui.LoadAllPrefabs();
        ui.LayoutPrefabs();
        eventRegistry.RegisterEventHandler<PhraseBookButtonEvent>(PhraseBookButtonEventHandler);
        // The event does not say which set it is for. The selected one is right because only its
        // field is visible.
        eventRegistry.RegisterEventHandler<SearchPhrasesEvent>(typed => Search(layout.SelectedPhraseSet, typed).RunWithoutAwait());
        book.Replaced += ShowSavedPhrases;
        UserDataManager.OnLearnerChanged += Close;
        AnalyticsHandler.AttemptedOpenPhrasebook(Learner, Source, Target, success: true, AnalyticsHandler.PhrasebookError.Success);
        // Each search runs up to its first await within this loop and leaves InterruptedSearches
        // alone, so the set can be enumerated here and emptied afterwards.
        foreach (var set in layout.InterruptedSearches) Search(set, new SearchPhrasesEvent(layout.GetQuery(set), Source, Target)).RunWithoutAwait();
        layout.InterruptedSearches.Clear();
    }

    private static Guid Learner => UserDataManager.GetIdentifier();
    private static Language Source => GUILang.CurrentLanguage;
    private Language Target => layout.Language;
    /// <summary>
    /// Follows the switch between the sets: after a change of set, the analytics report the other
    /// field's query.
    /// </summary>
    private string PhraseSearchQuery => layout.GetQuery(layout.SelectedPhraseSet);

    public override void Remove()
    {
        eventRegistry.Dispose();
        book.Replaced -= ShowSavedPhrases;
        UserDataManager.OnLearnerChanged -= Close;
        // The keys have to be saved before the dictionary is cleared. Clearing it makes pending
        // searches unwanted, so that they return without touching the removed widgets. A set whose
        // text was typed 0.1 s before closing is thus searched by the next dialog.
        layout.InterruptedSearches.UnionWith(searches.Keys);
        searches.Clear();
        StopPhraseAudio();
        ui.Remove();
    }

    public void StopPhraseAudio()
    {
        // Also gives up a clip that is still being fetched: it is released on arrival instead of
        // played.
        audio.Stop();
        ui.StopFillAnimation();
    }

    /// <summary>Null when the service did not answer.</summary>
    private static async Task<IReadOnlyList<PhraseSearchResult>?> SearchAllPhrases(string query, Language source, Language target)
    {
        PlatformDebug.VerboseLog($"Searching for {query}");
        var call = TopicCalls.SearchPhrase(query, source, target, RenderedTextLanguageIdentifier.TryIdentifyLanguage(query));
        await call.WhenEnded();
        if (!call.IsCompletedSuccessfully) return null;
        AnalyticsHandler.SearchedPhrase(Learner, source, target, query);
        // An answer with another error code or without results becomes an empty list, shown as
        // nothing found. Only null counts as a failure that can be tried again.
        return call.Result is { ErrorCode: SearchPhrasesErrorCode.Success, SearchResults: { } found } ? [.. found] : [];
    }

    private void Close()
    {
        // Removal comes first, so the interrupted searches are already in the layout when the
        // opener is told. Calling Remove directly does not tell the opener.
        Remove();
        onDismiss?.Invoke();
    }

    private void PhraseBookButtonEventHandler(PhraseBookButtonEvent pressed)
    {
        // The phrase patterns match only when a phrase is present; such a button without one does
        // nothing.
        switch (pressed.ButtonId, pressed.PhraseItem)
        {
            case (eButtonId.ClosePhrasebook, _): Close(); break;
            case (eButtonId.ShowMyPhrases, _): ui.ShowMyPhrases(); break;
            case (eButtonId.ShowAllPhrases, _): ui.ShowAllPhrases(); break;
            case (eButtonId.AddToPhaseBook, { } phrase): AddOrRemove(phrase); break;
            case (eButtonId.PlayAudio, { } phrase): PlayPhraseAudio(phrase, halfSpeed: false); break;
            case (eButtonId.PlayAudioHalfSpeed, { } phrase): PlayPhraseAudio(phrase, halfSpeed: true); break;
            case (eButtonId.GoToTopic, { } phrase): GoToTopic(phrase); break;
        }
    }

    /// <summary>
    /// Waits out the typing, then searches, and gives up as soon as a newer search of the same set
    /// has begun. With "ca" typed at 0 s and "cat" at 0.2 s, the first wakes at 0.3 s, finds the
    /// other's event and returns; the second searches at 0.5 s.
    /// </summary>
    private async Task Search(ePhraseSet set, SearchPhrasesEvent typed)
    {
        var begun = Clock.Now;
        layout.SetQuery(set, typed.QueryPhrase);
        layout.ClearStoredSearchResults(set);
        var query = layout.GetQuery(set);
        searches[set] = typed;
        // An emptied field skips the delay and shows the unfiltered list at once. The entry set
        // above has already displaced any earlier search.
        if (query.Length > 0)
        {
            ui.ShowSelectedSet();
            await Task.Delay(TimeSpan.FromSeconds(TYPING_DELAY), Clock.Provider);
            if (!IsWanted()) return;
            var found = set == ePhraseSet.MyPhrases ? book.SearchPhrases(query) : await SearchAllPhrases(query, typed.SourceLang, typed.TargetLang);
            // Asked again because the query may have changed, or the dialog closed, while the
            // service was answering.
            if (!IsWanted()) return;
            if (found is null) ReportFailure(query);
            else Keep(found);
        }
        // Must precede the refresh, since the widgets hide a list whose set is still searching.
        // After a failure no results are stored, which lets Return repeat the search.
        searches.Remove(set);
        ui.ShowPhraseSearchResults(set);

        // The dictionary's values are typed as object, so this compares references: the same text
        // typed twice still makes two searches.
        bool IsWanted() => searches.GetValueOrDefault(set) == typed;

        void Keep(IReadOnlyList<PhraseSearchResult> found)
        {
            layout.StoreSearchResults(found, set);
            // The time includes the typing delay: an answer that took 0.2 s is logged as about 0.5
            // s.
            PlatformDebug.VerboseLog(string.Create(CultureInfo.InvariantCulture, $"Searching for {query} took {Clock.Now - begun:0.##}s"));
        }

        static void ReportFailure(string query)
        {
            PlatformDebug.VerboseWarning($"Error occurred whilst searching for: {query}");
            EventQueue.SendEvent(new WebApiExceptionEvent(WebApiExceptionEvent.eError.ResponseDataNull));
        }
    }

    /// <summary>The book has other phrases than before, and so has a search in it.</summary>
    private void ShowSavedPhrases()
    {
        RepeatLocalSearch();
        ui.ShowPhraseSearchResults(ePhraseSet.MyPhrases);
        ui.MarkSavedPhrases();
    }

    private void RepeatLocalSearch()
    {
        const ePhraseSet set = ePhraseSet.MyPhrases;
        // Null means no query, or one without an answer yet. Storing a result then would pass the
        // plain list off as a filtered one.
        if (layout.GetSearchResults(set) is not null) layout.StoreSearchResults(book.SearchPhrases(layout.GetQuery(set)), set);
    }

    private void AddOrRemove(PhraseBookItem phrase)
    {
        var added = book.AddOrRemoveFromPhraseBook(
            Source, Target, phrase.PhraseCode, phrase.TopicCode, phrase.ActivityType, phrase.SourcePhrase, phrase.TargetPhrase, phrase.Transliteration);
        // Comes before the widgets' update, which reads the stored results when a phrase was
        // added.
        RepeatLocalSearch();
        ui.AddOrRemovePhraseButton(phrase, added);
        if (!added) return;
        audio.DownloadAll(phrase).RunWithoutAwait();
        AnalyticsHandler.AddedPhraseToPhrasebook(Learner, phrase.PhraseCode, phrase.TopicCode, PhraseSearchQuery, Source, Target);
        LogPhraseSearchUserSelection(phrase);
    }

    private void PlayPhraseAudio(PhraseBookItem phrase, bool halfSpeed)
    {
        ui.StopFillAnimation();
        // The fill starts only when the clip does, and lasts as long; a failed or overtaken
        // request never calls back.
        audio.Play(phrase, halfSpeed, seconds => ui.PlayFillAnimation(phrase, seconds)).RunWithoutAwait();
        if (layout.SelectedPhraseSet == ePhraseSet.MyPhrases)
            AnalyticsHandler.PlayedAudioMyPhrases(Learner, phrase.PhraseCode, phrase.TopicCode, Source, Target);
        else
            AnalyticsHandler.PlayedAudioAllPhrases(Learner, phrase.PhraseCode, phrase.TopicCode, PhraseSearchQuery, Source, Target);
        LogPhraseSearchUserSelection(phrase);
    }

    /// <summary>The dialog stays open, beneath the topic's games.</summary>
    private void GoToTopic(PhraseBookItem phrase)
    {
        StopPhraseAudio();
        EventQueue.SendEvent(TopicOf(phrase) is { } topic && TopicManager.GetTopicsInLanguage(Target).Contains(topic)
            ? new BrowseActivityButtonEvent(topic)
            : new BrowseActivityButtonEvent(BrowseActivityButtonEvent.eButtonID.ShowGameLaunchModal));
        AnalyticsHandler.OpenedTopicModalFromPhrasebook(Learner, phrase.PhraseCode, phrase.TopicCode, PhraseSearchQuery, Source, Target);
        LogPhraseSearchUserSelection(phrase);
    }

    private void LogPhraseSearchUserSelection(PhraseBookItem phrase)
    {
        // Only a choice that follows from a query is reported, and only with a known source
        // language and a topic code.
        if (PhraseSearchQuery.Length == 0 || Source == Language.Unknown || phrase.TopicCode.Length == 0) return;
        TopicCalls.LogPhraseSearchUserSelection(PhraseSearchQuery, phrase.TopicCode, phrase.ActivityType, Source, Target, phrase.PhraseCode);
    }
}
