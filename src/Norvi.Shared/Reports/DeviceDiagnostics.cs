namespace Norvi.shared.models;

/// <summary>Body of "user/device_diagnostics": the device that a learner signed in from.</summary>
public class DeviceDiagnosticsRequest
{
    /// <summary>The service knows the member by this spelling.</summary>
    public Guid UserIdentifer { get; set; }

    public BuildInfo? BuildInfo { get; set; }
    public Guid DeviceUniqueId { get; set; }
    public string? DeviceModelName { get; set; }
    public Dictionary<string, string>? DeviceDiagnostics { get; set; }
}

/// <summary>Reply of "user/device_diagnostics".</summary>
public class DeviceDiagnosticsResponse
{
    public DeviceDiagnosticsCode ErrorCode { get; set; }

    public enum DeviceDiagnosticsCode
    {
        Success = 0,
        NoMatchingUserIdentifer = 1,
        DeviceUniqueIdExists = 2,
        BadRequest = 3,
        SystemException = 4,
    }
}
