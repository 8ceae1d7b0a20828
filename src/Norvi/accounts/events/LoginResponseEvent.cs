using static Norvi.shared.models.AuthenticateUserResponse;

namespace Norvi.app.events.login;

/// <summary>A sign-in was answered, in whichever of its ways. Only a success carries a session.</summary>
public sealed class LoginResponseEvent : QueuedEvent, IUserSessionEvent
{
    public LoginResponseEvent(AuthenticateUserErrorCode errorCode) => ErrorCode = errorCode;

    /// <summary>A sign-in with e-mail address and password.</summary>
    public LoginResponseEvent(
        AuthenticateUserErrorCode errorCode,
        Guid token,
        Guid identifier,
        string? externalIssuer,
        IdentityProviderFeatureConfig? features,
        DateTime expiryTime)
        : this(errorCode)
    {
        Token = token;
        Identifier = identifier;
        ExternalIssuer = externalIssuer ?? "";
        ExternalLoginIssuerFeatures = features;
        ExpiryTime = expiryTime;
    }

    /// <summary>A sign-in through an institution.</summary>
    public LoginResponseEvent(AuthenticateSamlResponse response, string? entityID)
    {
        LoginType = LoginType.Federated;
        ExternalIssuer = entityID ?? "";
        ErrorCode = response.ErrorCode switch
        {
            AuthenticateSamlResponse.Status.Success => AuthenticateUserErrorCode.Success,
            AuthenticateSamlResponse.Status.InvalidSession => AuthenticateUserErrorCode.NoUserCredentials,
            AuthenticateSamlResponse.Status.BadRequest => AuthenticateUserErrorCode.BadRequest,
            _ => AuthenticateUserErrorCode.SystemException,
        };
        if (ErrorCode != AuthenticateUserErrorCode.Success) return;
        Token = response.Token;
        Identifier = response.Identifier;
        ExpiryTime = response.ExpiryTime;
        ExternalLoginIssuerFeatures = response.ExternalLoginIssuerFeatures;
    }

    /// <summary>A sign-in through a provider's form or web page.</summary>
    public LoginResponseEvent(AuthenticateExternalResponse response, IdentityProvider provider)
    {
        LoginType = LoginType.Federated;
        ExternalIssuer = provider.EntityID ?? "";
        ExternalLoginIssuerFeatures = provider.Features;
        ExternalIssuerCredentialType = provider.ExternalCredentialType ?? eCredentialType.Standard;
        AccountHasPassword = response.AccountHasPassword;
        ErrorCode = response.ErrorCode switch
        {
            _ when response.ErrorCode.AuthenticateExternalStatusIsSuccess() => AuthenticateUserErrorCode.Success,
            AuthenticateExternalStatus.BadRequest => AuthenticateUserErrorCode.BadRequest,
            AuthenticateExternalStatus.InvalidCredentials => AuthenticateUserErrorCode.PasswordMisMatch,
            _ => AuthenticateUserErrorCode.SystemException,
        };
        if (ErrorCode != AuthenticateUserErrorCode.Success) return;
        NewAccount = response.ErrorCode == AuthenticateExternalStatus.SuccessNewAccount;
        LinkedExternalAccount = response.ErrorCode == AuthenticateExternalStatus.SuccessLinkedToAccount;
        Token = response.Token;
        Identifier = response.Identifier;
        ExpiryTime = response.ExpiryTime;
        if (response.CoreDataResponse is { ErrorCode: GetCoreDataStatus.Success, Categories: not null, Languages: not null } catalogue)
            CoreData = new CoreDataStoredData(catalogue);
    }

    public Guid Token { get; }
    public Guid Identifier { get; }
    public DateTime ExpiryTime { get; }
    public LoginType LoginType { get; }
    public bool Verified => ErrorCode == AuthenticateUserErrorCode.Success;
    public string ExternalIssuer { get; } = "";
    public IdentityProviderFeatureConfig? ExternalLoginIssuerFeatures { get; }
    public bool AccountHasPassword { get; }
    public AuthenticateUserErrorCode ErrorCode { get; }
    public eCredentialType ExternalIssuerCredentialType { get; }
    public bool LinkedExternalAccount { get; }
    public bool NewAccount { get; }

    /// <summary>The learner's catalogue, when the service sent it along.</summary>
    public CoreDataStoredData? CoreData { get; }

    public override string ToString() => "[LoginResponseEvent]";
}

/// <summary>A sign-in did not reach the service.</summary>
public sealed class LoginErrorEvent : QueuedEvent
{
    public override string ToString() => "[LoginErrorEvent]";
}
