using Norvi.shared.core;

namespace Norvi.shared.models;

/// <summary>Body of "user/create_user": a new account with a password of its own or from an institution's session.</summary>
public class CreateUserRequest
{
    public string? Email { get; set; }

    /// <summary>Null for an account created from a confirmed external identity.</summary>
    public string? Password { get; set; }

    public string? FirstName { get; set; }
    public string? LastName { get; set; }
    public long AssumedLanguageEnum { get; set; }
    public Guid DeviceUniqueId { get; set; }
    public BuildInfo? BuildInfo { get; set; }

    /// <summary>The external registration session; all zeros for an account with a password.</summary>
    public Guid SamlSessionId { get; set; }

    public string? ReferredByEmail { get; set; }

    /// <summary>Superseded by <see cref="AddUserToMailingList"/>; the application leaves it null.</summary>
    public Dictionary<string, bool>? MailingListConsent { get; set; }

    public bool AddUserToMailingList { get; set; } = true;
    public bool Verified { get; set; }
    public string? Region { get; set; }
    public string? Group { get; set; }
}

/// <summary>Reply of "user/create_user".</summary>
public class CreateUserResponse
{
    public Guid? Identifier { get; set; }
    public Guid? Token { get; set; }
    public string? ExternalLoginIssuer { get; set; }
    public IdentityProviderFeatureConfig? ExternalLoginIssuerFeatures { get; set; }
    public DateTime? ExpiryTime { get; set; }
    public bool Verified { get; set; }
    public CreateUserErrorCode ErrorCode { get; set; }
    public bool SendDeviceDiagnostics { get; set; }
    public bool AccountConnectedToBb { get; set; }

    /// <summary>3 and 4 are reserved.</summary>
    public enum CreateUserErrorCode
    {
        Success = 0,
        BadRequest = 1,
        EmailInUse = 2,
        SystemException = 5,
        InvalidPassword = 6,
        InvalidSamlSession = 7,
        SamlIdentityInUse = 8,
        InvalidEmail = 9,
        UnrecognizedIssuer = 10,
    }
}
