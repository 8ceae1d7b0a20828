namespace Norvi.shared.models;

/// <summary>Body of "user/authenticate_external": signing in through an institution's form or a web sign-in provider.</summary>
public class AuthenticateExternalRequest
{
    /// <summary>What was typed as user name, or the code that a web sign-in provider returned.</summary>
    public string? Username { get; set; }

    /// <summary>What was typed as password, or the token that a web sign-in provider returned.</summary>
    public string? Password { get; set; }

    public string? Issuer { get; set; }

    /// <summary>The interface language, for an account that this sign-in creates.</summary>
    public Language DefaultLanguage { get; set; }

    public BuildInfo? BuildInfo { get; set; }
    public Guid DeviceUniqueId { get; set; }

    /// <summary>Session of an account to link with the external identity; all zeros when there is none.</summary>
    public Guid ExistingAccountToken { get; set; }

    public string? ReferredByEmail { get; set; }
}

/// <summary>Reply of "user/authenticate_external".</summary>
public class AuthenticateExternalResponse
{
    public AuthenticateExternalStatus ErrorCode { get; set; }

    /// <summary>For an incomplete registration: the session from which the sign-up form creates the account.</summary>
    public Guid SessionID { get; set; }

    public Guid Identifier { get; set; }
    public Guid Token { get; set; }
    public DateTime ExpiryTime { get; set; }
    public bool Verified { get; set; }
    public bool SendDeviceDiagnostics { get; set; }
    public string? Email { get; set; }
    public string? FirstName { get; set; }
    public bool AccountHasPassword { get; set; }

    /// <summary>A catalogue sent along with the sign-in; it counts only with a success code of its own.</summary>
    public GetCoreDataAndTopicsResponse? CoreDataResponse { get; set; }
}

/// <summary>How an external sign-in ended.</summary>
public enum AuthenticateExternalStatus
{
    Success = 0,
    SuccessNewAccount = 1,
    BadRequest = 2,
    InvalidCredentials = 3,
    SystemException = 4,
    IncompleteRegistration = 5,
    EmailInUse = 6,
    SuccessLinkedToAccount = 7,
    AccountAlreadyLinked = 8,
}

/// <summary>Tells which ends of an external sign-in carry a session.</summary>
public static class AuthenticateExternalStatusUtility
{
    public static bool AuthenticateExternalStatusIsSuccess(this AuthenticateExternalStatus status) =>
        status is AuthenticateExternalStatus.Success
            or AuthenticateExternalStatus.SuccessNewAccount
            or AuthenticateExternalStatus.SuccessLinkedToAccount;
}
