using System.Diagnostics.CodeAnalysis;

namespace Norvi.api;

/// <summary>Judges addresses that came from outside.</summary>
internal static class WebAddress
{
    /// <summary>Whether the text is an address on the web: no file, no program, nothing relative.</summary>
    public static bool IsValid([NotNullWhen(true)] string? text) =>
        Uri.TryCreate(text, UriKind.Absolute, out var address) && address.Scheme is "http" or "https";

    /// <summary>The address itself, or null for "not available".</summary>
    public static string? OrNull(string? text) => IsValid(text) ? text : null;

    /// <summary>Leaves the bundles of a media list only addresses on the web.</summary>
    public static void Check(IEnumerable<TopicMediaListResponse?>? bundles)
    {
        foreach (var bundle in bundles ?? []) bundle?.media_url = OrNull(bundle.media_url);
    }
}
