namespace Norvi.shared.models;

/// <summary>Body of "user/change_user_email".</summary>
public class ChangeUserEmailRequest
{
    /// <summary>The session token, despite the name.</summary>
    public Guid Identifier { get; set; }

    public string? NewEmail { get; set; }
}

/// <summary>Reply of "user/change_user_email".</summary>
public class ChangeUserEmailResponse
{
    public ChangeUserEmailErrorCode ErrorCode { get; set; }

    /// <summary>The address that the account has now.</summary>
    public string? NewEmail { get; set; }

    public enum ChangeUserEmailErrorCode
    {
        Success = 0,
        BadRequest = 1,
        EmailInUse = 2,
        InvalidEmail = 3,
        UserNotFound = 4,
        UnknownError = 5,
        SystemException = 6,
    }
}
