using static Norvi.shared.models.CreateUserResponse;

namespace Norvi.app.events.register;

/// <summary>The service has answered to a sign-up. Only a success with a whole session carries one.</summary>
public sealed class RegisterResponseEvent : QueuedEvent, IUserSessionEvent
{
    public RegisterResponseEvent(CreateUserResponse response, LoginType loginType)
    {
        LoginType = loginType;
        ErrorCode = response.ErrorCode;
        if (response.ErrorCode != CreateUserErrorCode.Success) return;
        if (response is not { Token: { } token, Identifier: { } identifier, ExpiryTime: { } expiry }) return;
        Token = token;
        Identifier = identifier;
        ExternalIssuer = response.ExternalLoginIssuer ?? "";
        ExpiryTime = expiry;
        AccountLinkedBlackboard = response.AccountConnectedToBb;
        ExternalLoginIssuerFeatures = response.ExternalLoginIssuerFeatures;
        Verified = response.Verified;
    }

    public Guid Token { get; }
    public Guid Identifier { get; }
    public DateTime ExpiryTime { get; }
    public LoginType LoginType { get; }
    public bool Verified { get; }
    public string ExternalIssuer { get; } = "";
    public IdentityProviderFeatureConfig? ExternalLoginIssuerFeatures { get; }
    public bool AccountHasPassword => LoginType == LoginType.Email;
    public CreateUserErrorCode ErrorCode { get; }
    public bool AccountLinkedBlackboard { get; }

    public override string ToString() => $"[RegisterResponseEvent(ErrorCode={ErrorCode}, LoginType={LoginType})]";
}

/// <summary>A sign-up did not reach the service.</summary>
public sealed class RegisterErrorEvent : QueuedEvent
{
    public override string ToString() => "[RegisterErrorEvent]";
}
