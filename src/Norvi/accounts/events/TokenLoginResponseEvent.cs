using static Norvi.shared.models.AuthenticateTokenResponse;

namespace Norvi.app.events.login;

/// <summary>The stored session was renewed or refused.</summary>
public sealed class TokenLoginResponseEvent : QueuedEvent
{
    public TokenLoginResponseEvent(AuthenticateTokenResponse response)
    {
        ErrorCode = response.ErrorCode;
        if (response.Token is not { } token) return;
        Token = token;
        UserData = response.UserData;
        Verified = response.Verified;
        RequestVerification = response.RequestVerification;
        ExternalLoginIssuer = response.ExternalLoginIssuer;
        ExternalLoginIssuerFeatures = response.ExternalLoginIssuerFeatures;
        ExpiryTime = response.ExpiryTime ?? DateTime.MinValue;
    }

    public AuthenticateTokenErrorCode ErrorCode { get; }

    /// <summary>What has changed since this device was last synchronised.</summary>
    public AuthenticatedUserData? UserData { get; }

    public Guid Token { get; }
    public bool Verified { get; }
    public bool RequestVerification { get; }
    public string? ExternalLoginIssuer { get; }
    public IdentityProviderFeatureConfig? ExternalLoginIssuerFeatures { get; }
    public DateTime ExpiryTime { get; }

    public override string ToString() => "[TokenLoginResponseEvent]";
}

/// <summary>The stored session could not be renewed, because the service was not reached.</summary>
public sealed class TokenLoginErrorEvent : QueuedEvent
{
    public override string ToString() => "[TokenLoginErrorEvent]";
}
