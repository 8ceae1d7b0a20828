using System.Collections;

namespace Norvi.app.ui.search;

/// <summary>A fixed set of items that can be searched by what is known of each.</summary>
/// <param name="items">Kept in this order.</param>
/// <param name="comparer">Orders the results that match equally well.</param>
public sealed class Filter<T>(IEnumerable<Filter<T>.Item> items, IComparer<T> comparer) : IEnumerable<Filter<T>.Item>
{
    private readonly List<Item> filterItems = [.. items];

    public IEnumerable<T> Items => filterItems.Select(item => item.Value);

    /// <summary>What matches the query, computed anew each time it is walked. An empty query matches everything.</summary>
    public IEnumerable<T> FilterResults(string? query, SortingType sorting)
    {
        var matches = filterItems
            .Select(item => (Item: item, Match: item.SearchAliases.CompareStrings(query)))
            .Where(pair => pair.Match != FilterMatchType.None);
        var ordered = sorting == SortingType.Popularity
            ? matches.Where(pair => pair.Item.Sort != ItemSort.ExcludeFromPopular).OrderBy(pair => pair.Item.SortValue)
            : matches.OrderBy(pair => pair.Match).ThenBy(pair => pair.Item.Value, comparer);
        return ordered.Select(pair => pair.Item.Value);
    }

    /// <summary>Prepares every item in the background. Until then it is prepared by the first search.</summary>
    public async Task GenerateAliases(IBackgroundQueue queue)
    {
        PlatformDebug.VerboseLog("Start generating aliases");
        await Task.WhenAll(filterItems.Select(item => item.SearchAliases.GenerateAliases(queue)));
        PlatformDebug.VerboseLog("Finished generating aliases");
    }

    public IEnumerator<Item> GetEnumerator() => filterItems.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <param name="Value">What is searched for.</param>
    /// <param name="Sort">Whether the item is popular.</param>
    /// <param name="SortValue">Its place among the popular ones; -1, before all of them, without an order.</param>
    /// <param name="SearchAliases">What it is found by.</param>
    public readonly record struct Item(T Value, ItemSort Sort, int SortValue, ISearchable SearchAliases)
    {
        public Item(T value, ItemSort sort, IEnumerable<string> searchTerms) : this(value, sort, -1, searchTerms) { }

        public Item(T value, ItemSort sort, int sortValue, IEnumerable<string> searchTerms)
            : this(value, sort, sortValue, new SearchFilter(searchTerms)) { }
    }
}
