namespace Norvi.app.ui.search;

/// <summary>Finds one item by its names: by any part of them, whatever the accents and the case.</summary>
public sealed class SearchFilter(IEnumerable<string> searchTerms) : ISearchable
{
    private static readonly PerRun<CaseInsensitiveSanitizer> Comparer = new();

    private readonly string[] aliases = [.. searchTerms];
    private Trie? aliasSuffixTrie;

    public Task GenerateAliases(IBackgroundQueue queue) => queue.Add(() => { Prepare(); });

    public FilterMatchType CompareStrings(string? input)
    {
        input = input?.Trim();
        if (string.IsNullOrEmpty(input)) return FilterMatchType.Complete;
        if (!Prepare().PartialSearch(input)) return FilterMatchType.None;
        return aliases.Any(alias => Comparer.Value.StartsWith(alias, input)) ? FilterMatchType.Complete : FilterMatchType.Partial;
    }

    /// <summary>Whoever comes first, a search or the background queue, does it.</summary>
    private Trie Prepare() => LazyInitializer.EnsureInitialized(ref aliasSuffixTrie, () =>
    {
        var trie = new Trie(Comparer.Value);
        foreach (var alias in aliases) trie.InsertSuffixes(alias);
        return trie;
    });
}
