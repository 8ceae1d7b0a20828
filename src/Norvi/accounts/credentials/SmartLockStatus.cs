namespace Google.SmartLock;

/// <summary>The answers of a device's password manager.</summary>
public enum Status
{
    SuccessCached = -1,
    Success = 0,
    ServiceMissing = 1,
    ServiceVersionUpdateRequired = 2,
    ServiceDisabled = 3,
    SignInRequired = 4,
    InvalidAccount = 5,
    ResolutionRequired = 6,
    NetworkError = 7,
    InternalError = 8,
    ServiceInvalid = 9,
    DeveloperError = 10,
    Error = 13,
    Interrupted = 14,
    Timeout = 15,
    Canceled = 16,
    APINotAvailable = 17,
}

/// <summary>How loading or saving a credential has ended.</summary>
public sealed record SmartLockStatus(Status Status, ICredential? Credential)
{
    public override string ToString() => $"SmartLock\nStatus: {Status}\nCredential: {Credential?.ToString() ?? "null"}";
}
