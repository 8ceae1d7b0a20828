namespace Norvi.app.accounts;

/// <summary>The native entry to Sign in with Apple.</summary>
public interface IAppleLoginPlugin
{
    /// <exception cref="NotImplementedException">This device has none.</exception>
    void Login(Action<LoginCallbackStatus, UserInfo> completed);
}

public enum LoginCallbackStatus
{
    Success = 0,
    Error = 1,
    PlatformNotSupported = 2,
}

public enum UserDetectionStatus
{
    LikelyReal = 0,
    Unknown = 1,
    Unsupported = 2,
}

/// <summary>What the native entry tells of the learner. Not a record, whose text would hold the token.</summary>
public readonly struct UserInfo
{
    public string? userId { get; init; }
    public string? email { get; init; }
    public string? displayName { get; init; }
    public string? idToken { get; init; }
    public string? code { get; init; }
    public string? error { get; init; }
    public UserDetectionStatus userDetectionStatus { get; init; }
}
