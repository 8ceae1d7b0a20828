namespace Norvi.app.user;

/// <summary>Judges the moment of a last synchronisation, which comes from the device's clock.</summary>
internal static class SyncTime
{
    /// <summary>After the clock was set back nothing would be later than that moment: it then counts as never.</summary>
    public static DateTime UnlessAhead(DateTime time) => time > Clock.UtcNow ? DateTime.MinValue.AsUtc() : time;
}
