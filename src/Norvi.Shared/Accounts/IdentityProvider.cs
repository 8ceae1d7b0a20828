namespace Norvi.shared.core;

/// <summary>The institutions and external services through which a learner can sign in.</summary>
public class IdentityProviderList
{
    public IdentityProvider[]? Providers { get; set; }
}

/// <summary>One institution or external service that vouches for its learners.</summary>
public class IdentityProvider
{
    public IdentityProviderType ProviderType { get; set; }
    public string? EntityID { get; set; }
    public string? SignOnURL { get; set; }
    public string? Name { get; set; }

    /// <summary>Code of the language in which <see cref="Name"/> is written.</summary>
    public string? NameLang { get; set; }

    public string? ExternalCredentialLabel { get; set; }
    public string? ExternalPasswordLabel { get; set; }
    public eCredentialType? ExternalCredentialType { get; set; }
    public eCredentialType? ExternalPasswordType { get; set; }
    public bool? Insecure { get; set; }
    public bool? Disabled { get; set; }
    public IdentityProviderFeatureConfig Features { get; set; }
}

/// <summary>How signing in with an identity provider works.</summary>
public enum IdentityProviderType
{
    SAML = 0,
    ExternalLogin = 1,
    ExternalWeb = 2,
}

/// <summary>What a field of a provider's sign-in form takes.</summary>
public enum eCredentialType
{
    Standard = 0,
    Integer = 1,
    Alphanumeric = 2,
    Password = 3,
}

/// <summary>Leaves providers in the order in which they are given.</summary>
public class IdentityProviderComparer : IComparer<IdentityProvider>
{
    public int Compare(IdentityProvider? x, IdentityProvider? y) => 0;
}
