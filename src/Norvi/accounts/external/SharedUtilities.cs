namespace Norvi.app.accounts;

/// <summary>Addresses as the outside sign-ins need them.</summary>
public static class SharedUtilities
{
    /// <summary>The services host, without a final "/".</summary>
    public static string GetBaseUrl() => ServerConfiguration.ServicesEndpoint.ToString().TrimEnd('/');

    /// <summary>The address of a host of the settings, without a final "/".</summary>
    internal static string SiteOf(string host) => ServerConfiguration.GetEndpoint(host).ToString().TrimEnd('/');

    internal static bool StartsWithAny(string url, params string[] prefixes) => prefixes.Any(prefix => url.StartsWith(prefix, StringComparison.Ordinal));
}
