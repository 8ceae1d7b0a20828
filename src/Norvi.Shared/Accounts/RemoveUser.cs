namespace Norvi.shared.models;

/// <summary>Deletes an account.</summary>
public class DeleteUserRequest
{
    public Guid? Identifier { get; set; }
    public Guid? Token { get; set; }
    public string? Password { get; set; }
}

/// <summary>How deleting an account ended.</summary>
public class DeleteUserResponse
{
    public DeleteUserErrorCode ErrorCode { get; set; }

    public enum DeleteUserErrorCode
    {
        Success = 0,
        BadRequest = 1,
        UserNotFound = 2,
        SystemException = 3,
    }
}

/// <summary>Disables an account.</summary>
public class DisableUserRequest
{
    public string? Email { get; set; }

    [Obsolete("The service does not use it.")]
    public int DeleteInDays { get; set; }
}

/// <summary>How disabling an account ended, with the external identities that were unlinked.</summary>
public class DisableUserResponse
{
    public DisableUserErrorCode ErrorCode { get; set; }
    public List<SamlRevocation>? SamlRevocations { get; set; }

    /// <summary>4 is reserved.</summary>
    public enum DisableUserErrorCode
    {
        Success = 0,
        BadRequest = 1,
        UserNotFound = 2,
        SystemException = 3,
        SuccessWithMailUnsubscribeFailure = 5,
    }
}

/// <summary>One external identity whose link with a disabled account was revoked.</summary>
public class SamlRevocation
{
    public SamlRevocationErrorCode ErrorCode { get; set; }
    public string? Identity { get; set; }

    public enum SamlRevocationErrorCode
    {
        Success = 0,
        SystemException = 1,
    }
}
