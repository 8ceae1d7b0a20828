namespace Norvi.shared.models;

/// <summary>Body of "errorLog/add_error": one error that the application met.</summary>
public class ErrorLog
{
    /// <summary>Senders cut longer messages.</summary>
    public const int MaximumMessageLength = 2048;

    public DateTime ErrorDateTime { get; set; }
    public Guid DeviceUniqueId { get; set; }

    /// <summary>All zeros when nobody is signed in.</summary>
    public Guid UserIdentity { get; set; }

    public BuildInfo? BuildInfo { get; set; }

    /// <summary>"exception", "error" or "assert".</summary>
    public string? ErrorType { get; set; }

    public string? Message { get; set; }
    public string? StackTrace { get; set; }
    public string? UserEventData { get; set; }
}

/// <summary>Reply of "errorLog/add_error".</summary>
public class ErrorLogResponse
{
    public ErrorLogErrorCode ErrorCode { get; set; }
    public string? Error { get; set; }

    public enum ErrorLogErrorCode
    {
        SuccessLogUpdated = 0,
        SuccessLogAdded = 1,
        BadRequest = 2,
        SystemException = 3,
    }
}
