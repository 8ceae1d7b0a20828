namespace Norvi.shared.models;

/// <summary>Body of "analytics/get_analytics_message_class".</summary>
public class AnalyticsMessageClassesRequest
{
    /// <summary>The newest change that the application already holds; unset when it holds none.</summary>
    public DateTime LastModified { get; set; }
}

/// <summary>Reply of "analytics/get_analytics_message_class".</summary>
public class AnalyticsMessageClassesResponse
{
    public List<MessageClass>? MessageClasses { get; set; }
    public eStatusCode StatusCode { get; set; }

    public enum eStatusCode
    {
        Success = 0,
        BadRequest = 1,
        SystemException = 2,
    }
}

/// <summary>The switch of one class of analytics messages.</summary>
public class MessageClass
{
    public string? ClassName { get; set; }
    public int ClassEnumValue { get; set; }
    public bool Enabled { get; set; }
    public DateTime Modified { get; set; }
}
