namespace Norvi.app.ui.search;

/// <summary>How well a query fits one item.</summary>
public enum FilterMatchType
{
    None = 0,

    /// <summary>The query stands somewhere in a term.</summary>
    Partial = 1,

    /// <summary>A term begins with the query.</summary>
    Complete = 2,
}

public enum SortingType
{
    /// <summary>By how well items match, and then by the filter's own order.</summary>
    None = 0,

    /// <summary>The popular ones only, in the order of their popularity.</summary>
    Popularity = 1,
}

/// <summary>An item's place among the popular ones.</summary>
public enum ItemSort
{
    ExcludeFromPopular = 0,
    Unordered = 1,
    Ordered = 2,
}
