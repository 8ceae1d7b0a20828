namespace Norvi.app.accounts;

/// <summary>How a sign-in with an outside party has ended. Not a record, whose text would hold the token.</summary>
public sealed class LoginResult
{
    private LoginResult(LoginStatus status, string? token = null, string? code = null) => (Status, Token, Code) = (status, token, code);

    public enum LoginStatus
    {
        Failed = 0,
        Cancelled = 1,
        Success = 2,
    }

    public LoginStatus Status { get; }
    public string? Token { get; }
    public string? Code { get; }

    public static LoginResult LoginSuccess(string? token, string? code = null) => new(LoginStatus.Success, token, code);

    public static LoginResult LoginFailed() => new(LoginStatus.Failed);

    public static LoginResult LoginCancelled() => new(LoginStatus.Cancelled);
}
