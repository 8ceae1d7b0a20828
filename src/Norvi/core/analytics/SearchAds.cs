namespace Norvi.app.analytics;

/// <summary>Remembers that the service has been told which advertisement led to this installation.</summary>
public static class SearchAds
{
    private const string MarkerFile = "adTracking.txt";

    public static void MarkHasReceivedData() => SafeFile.Write(Path.Combine(Folders.Persistent, MarkerFile), []);
}
