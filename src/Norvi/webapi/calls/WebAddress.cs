namespace Norvi.api;

/// <summary>Judges addresses that came from outside.</summary>
internal static class WebAddress
{
    /// <summary>The address itself if it is one on the web, else null for "not available".</summary>
    public static string? OrNull(string? text) => WebPage.TryParse(text, out _) ? text : null;

    /// <summary>Leaves the bundles of a media list only addresses on the web.</summary>
    public static void Check(IEnumerable<TopicMediaListResponse?>? bundles)
    {
        foreach (var bundle in bundles ?? []) bundle?.media_url = OrNull(bundle.media_url);
    }
}
