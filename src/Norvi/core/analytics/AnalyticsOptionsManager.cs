namespace Norvi.app.analytics;

/// <summary>Which classes of reports the service wants. There is nobody yet who sends any.</summary>
public static class AnalyticsOptionsManager
{
    /// <summary>Keeps nothing while nothing is reported.</summary>
    public static void UpdateData(List<MessageClass> zNewData) { }
}
