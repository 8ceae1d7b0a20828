using Norvi.shared.core;

namespace Norvi.shared.models;

/// <summary>Body of "user/authenticate_user": signing in with e-mail address and password.</summary>
public class AuthenticateUserRequest
{
    public string? Email { get; set; }
    public string? Password { get; set; }
    public BuildInfo? BuildInfo { get; set; }
    public Guid DeviceUniqueId { get; set; }
}

/// <summary>Reply of "user/authenticate_user".</summary>
public class AuthenticateUserResponse
{
    public Guid? Identifier { get; set; }
    public Guid? Token { get; set; }

    /// <summary>The identity provider of a federated account; null or empty for an e-mail account.</summary>
    public string? ExternalLoginIssuer { get; set; }

    public IdentityProviderFeatureConfig? ExternalLoginIssuerFeatures { get; set; }
    public DateTime? ExpiryTime { get; set; }
    public AuthenticateUserErrorCode ErrorCode { get; set; }
    public bool Verified { get; set; }

    /// <summary>The service asks this device to describe itself.</summary>
    public bool SendDeviceDiagnostics { get; set; }

    public enum AuthenticateUserErrorCode
    {
        Success = 0,
        SuccessButUserNotVerified = 1,
        NoSuchUser = 2,
        NoUserCredentials = 3,
        PasswordMisMatch = 4,
        BadRequest = 5,
        SystemException = 6,
    }
}
