using AdAttribution;

namespace Norvi.api;

/// <summary>Asks which reports the service wants, and tells which advertisement led to this installation.</summary>
public static class AnalyticsCalls
{
    /// <param name="cachedTimestamp">The newest change that is already known; the minimum date for none.</param>
    public static void RequestAnalyticsOptions(DateTime cachedTimestamp) =>
        GenericAPI.Send<AnalyticsMessageClassesRequest, AnalyticsMessageClassesResponse>(
            new AnalyticsMessageClassesRequest { LastModified = cachedTimestamp },
            "analytics/get_analytics_message_class",
            reply =>
            {
                if (reply is { StatusCode: AnalyticsMessageClassesResponse.eStatusCode.Success })
                    AnalyticsOptionsManager.UpdateData(reply.MessageClasses ?? []);
            });

    public static void LogSearchAdAttribution(iOSSearchAd attribution, Guid uuid, string rawData) =>
        GenericAPI.Send<LogSearchAdAttributionRequest, LogSearchAdAttributionResponse>(
            new LogSearchAdAttributionRequest { SearchAd = attribution, Uuid = uuid, RawData = rawData },
            "analytics/log_attribution",
            reply =>
            {
                if (reply is { StatusCode: LogSearchAdAttributionResponse.eStatusCode.Success }) SearchAds.MarkHasReceivedData();
            });
}
