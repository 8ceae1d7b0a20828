namespace Norvi.shared.models;

/// <summary>Body of "user/initiate_reset_password": asks for the letter that leads to a new password.</summary>
public class InitiateResetPasswordRequest
{
    public string? EmailAddress { get; set; }
    public Guid? Identifier { get; set; }

    /// <summary>The language in which the letter is written.</summary>
    public long AssumedLanguageEnum { get; set; }
}

/// <summary>Reply of "user/initiate_reset_password".</summary>
public class InitiateResetPasswordResponse
{
    public DateTime? TokenExpiryTime { get; set; }
    public InitiateResetPasswordErrorCode ErrorCode { get; set; }

    public enum InitiateResetPasswordErrorCode
    {
        Success = 0,
        NoMatchingUserAccount = 1,
        NoMatchingCredentials = 2,
        BadRequest = 3,
        SystemException = 4,
        SendingFailed = 5,
    }
}

/// <summary>Sets the new password with the token from the letter.</summary>
public class ResetPasswordRequest
{
    public string? EmailAddress { get; set; }
    public string? NewPassword { get; set; }
    public string? Token { get; set; }
}

/// <summary>How setting a new password ended.</summary>
public class ResetPasswordResponse
{
    public ResetPasswordErrorCode ErrorCode { get; set; }

    public enum ResetPasswordErrorCode
    {
        Success = 0,
        NoMatchingUserAccount = 1,
        NoMatchingCredentials = 2,
        ResetTokenExpired = 3,
        ResetTokenMismatch = 4,
        BadRequest = 5,
        SystemException = 6,
    }
}
