using AdAttribution;
using Norvi.util.webapi.platform;

namespace Norvi.app.analytics;

/// <summary>Tells the service, once, which advertisement led to this installation.</summary>
public static class SearchAds
{
    private static string MarkerFile => Path.Combine(Folders.Persistent, "adTracking.txt");

    /// <summary>Does nothing where the platform knows of no advertisement, as no desktop does.</summary>
    public static void GetSearchAdAttribution()
    {
        if (HasReceivedData() || (iOSSearchAdTrack.RequestSearchAdAttribution() ?? iOSSearchAdTrack.GetSearchAdAttribution()) is not { } text) return;
        if (new JsonSerializer().Deserialize<iOSSearchAd>(text) is { } attribution)
            AnalyticsCalls.LogSearchAdAttribution(attribution, Diagnostics.GetDeviceUniqueId(), text);
    }

    public static void MarkHasReceivedData() => SafeFile.Write(MarkerFile, []);

    private static bool HasReceivedData() => File.Exists(MarkerFile);
}
