using AdAttribution;

namespace Norvi.shared.models;

/// <summary>Body of "analytics/log_attribution": which advertisement led to this installation.</summary>
public class LogSearchAdAttributionRequest
{
    public iOSSearchAd? SearchAd { get; set; }
    public Guid Uuid { get; set; }

    /// <summary>The attribution as the platform gave it.</summary>
    public string? RawData { get; set; }
}

/// <summary>Reply of "analytics/log_attribution".</summary>
public class LogSearchAdAttributionResponse
{
    public eStatusCode StatusCode { get; set; }

    public enum eStatusCode
    {
        Success = 0,
        BadRequest = 1,
        SystemException = 2,
    }
}
