namespace Norvi.app.user;

/// <summary>The session of who signed in last. An empty one means that nobody is signed in.</summary>
public sealed class LastLoggedInUserData
{
    private static readonly IdentityProviderFeatureConfig DefaultFeatures = new()
    {
        DisableBlackboard = true,
        DisableInvites = false,
        LanguageKioskMode = false,
        DisableMailingConsentRequest = false,
    };

    public LoginType LoginType { get; set; }
    public Guid Token { get; set; }

    /// <summary>The learner's own, which names the folder of the learner's files.</summary>
    public Guid Identifier { get; set; }

    /// <summary>Who vouches for the learner; null or empty for an e-mail account.</summary>
    public string? ExternalLoginIssuer { get; set; }

    public IdentityProviderFeatureConfig ExternalLoginIssuerFeatures { get; set; }
    public DateTime ExpiryTime { get; set => field = value.AsUtc(); }
    public bool Verified { get; set; }

    /// <summary>The learner is to be asked to verify the e-mail address.</summary>
    public bool RequestVerification { get; set; }

    public bool AccountHasPassword { get; set; }

    /// <summary>Opens the session of a sign-in or a sign-up.</summary>
    public void StoreSession(IUserSessionEvent session)
    {
        Token = session.Token;
        Identifier = session.Identifier;
        ExpiryTime = session.ExpiryTime;
        ExternalLoginIssuer = session.ExternalIssuer;
        ExternalLoginIssuerFeatures = session.ExternalLoginIssuerFeatures ?? DefaultFeatures;
        LoginType = session.LoginType;
        Verified = session.Verified;
        RequestVerification = true;
        AccountHasPassword = session.AccountHasPassword;
    }

    /// <summary>Takes over what the service says when it renews the session. The session itself stays.</summary>
    public void UpdateFromToken(TokenLoginResponseEvent tokenLogin)
    {
        ExternalLoginIssuer = tokenLogin.ExternalLoginIssuer;
        ExternalLoginIssuerFeatures = tokenLogin.ExternalLoginIssuerFeatures ?? DefaultFeatures;
        ExpiryTime = tokenLogin.ExpiryTime;
        Verified = tokenLogin.Verified;
        RequestVerification = tokenLogin.RequestVerification;
    }
}
