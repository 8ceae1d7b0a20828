using static Norvi.app.activities.browse.PhrasebookModalUI;

namespace Norvi.app.activities.browse;

/// <summary>What the phrase book shows: it outlasts the widgets, and a game that was started from a row.</summary>
public sealed class PhrasebookModalLayout(Language language)
{
    private readonly Dictionary<ePhraseSet, string> queries = [];
    private readonly Dictionary<ePhraseSet, IReadOnlyList<PhraseSearchResult>> results = [];

    /// <summary>The language that is learned.</summary>
    public Language Language { get; } = language;

    public ePhraseSet SelectedPhraseSet { get; set; } = ePhraseSet.AllPhrases;

    /// <summary>The sets that waited for their results when the dialog was closed. The next one searches them again.</summary>
    public HashSet<ePhraseSet> InterruptedSearches { get; } = [];

    /// <summary>What was last typed into the set's field, without the blanks around it.</summary>
    public string GetQuery(ePhraseSet set) => queries.GetValueOrDefault(set, "");

    public void SetQuery(ePhraseSet set, string text) => queries[set] = text.Trim();

    /// <summary>Null while the set's query has no answer.</summary>
    public IReadOnlyList<PhraseSearchResult>? GetSearchResults(ePhraseSet set) => results.GetValueOrDefault(set);

    public void StoreSearchResults(IReadOnlyList<PhraseSearchResult> found, ePhraseSet set) => results[set] = found;

    public void ClearStoredSearchResults(ePhraseSet set) => results.Remove(set);
}
