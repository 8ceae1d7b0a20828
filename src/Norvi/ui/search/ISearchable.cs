namespace Norvi.app.ui.search;

/// <summary>Knows how well a query fits.</summary>
public interface ISearchable
{
    /// <summary>Prepares for searches in the background.</summary>
    Task GenerateAliases(IBackgroundQueue queue);

    FilterMatchType CompareStrings(string? input);
}
