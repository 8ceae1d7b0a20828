namespace Norvi.shared.models;

/// <summary>Body of "user/resend_user_verification_email".</summary>
public class ResendUserVerificationEmailRequest
{
    public Guid Token { get; set; }
}

/// <summary>The same request for an account known by its user identifier.</summary>
public class ResendUserVerificationEmailByIdentifierRequest
{
    public Guid Identifier { get; set; }
}

/// <summary>Reply of "user/resend_user_verification_email".</summary>
public class ResendUserVerificationEmailResponse
{
    public ResendUserVerificationEmailErrorCode ErrorCode { get; set; }

    public enum ResendUserVerificationEmailErrorCode
    {
        Success = 0,
        NoMatchingUserAccount = 1,
        NoMatchingCredentials = 2,
        FailedSendingEmail = 3,
        AlreadyVerified = 4,
        BadRequest = 5,
        SystemException = 6,
        TooManyRequests = 7,
    }
}

/// <summary>Verifies an e-mail address with the token from the letter.</summary>
public class VerifyUserRequest
{
    public Guid Identifier { get; set; }
    public string? Token { get; set; }
}

/// <summary>How verifying an e-mail address ended.</summary>
public class VerifyUserResponse
{
    public VerifyUserErrorCode ErrorCode { get; set; }

    public enum VerifyUserErrorCode
    {
        Success = 0,
        VerifyUserTokenInvalid = 1,
        VerifyUserTokenNotFound = 2,
        VerifyUserTokenExpired = 3,
        AlreadyVerified = 4,
        BadRequest = 5,
        SystemException = 6,
    }
}

/// <summary>Asks whether an account's e-mail address is verified.</summary>
public class VerifiedUserRequest
{
    public Guid UserIdentity { get; set; }
}

/// <summary>Whether an account's e-mail address is verified.</summary>
public class VerifiedUserResponse
{
    public eVerifiedUserResponse ErrorCode { get; set; }

    public enum eVerifiedUserResponse
    {
        UserVerified = 0,
        UserNotVerified = 1,
        UnrecognisedUserIdentity = 2,
        BadRequest = 3,
        SystemException = 4,
    }
}
