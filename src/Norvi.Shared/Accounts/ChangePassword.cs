namespace Norvi.shared.models;

/// <summary>Body of "user/change_password".</summary>
public class ChangePasswordRequest
{
    public Guid Token { get; set; }
    public string? OldPassword { get; set; }
    public string? NewPassword { get; set; }
}

/// <summary>Reply of "user/change_password"; a new password comes with a new session.</summary>
public class ChangePasswordResponse
{
    public Guid? NewToken { get; set; }
    public DateTime? ExpiryTime { get; set; }
    public ChangePasswordErrorCode ErrorCode { get; set; }

    public enum ChangePasswordErrorCode
    {
        Success = 0,
        NoMatchingToken = 1,
        TokenExpired = 2,
        PasswordMisMatch = 3,
        BadRequest = 4,
        SystemException = 5,
    }
}
