namespace Norvi.app.user;

/// <summary>The session that a sign-in or a sign-up has opened.</summary>
public interface IUserSessionEvent
{
    Guid Token { get; }

    /// <summary>The user's own, which outlives sessions.</summary>
    Guid Identifier { get; }

    DateTime ExpiryTime { get; }
    LoginType LoginType { get; }
    bool Verified { get; }

    /// <summary>Who vouches for the learner; empty for an e-mail account.</summary>
    string ExternalIssuer { get; }

    IdentityProviderFeatureConfig? ExternalLoginIssuerFeatures { get; }
    bool AccountHasPassword { get; }
}
