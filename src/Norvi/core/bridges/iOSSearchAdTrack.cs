namespace AdAttribution;

/// <summary>Asks a phone which advertisement led to the installation, as JSON text. A desktop answers null.</summary>
public static class iOSSearchAdTrack
{
    public static string? RequestSearchAdAttribution() => null;

    public static string? GetSearchAdAttribution() => null;
}
