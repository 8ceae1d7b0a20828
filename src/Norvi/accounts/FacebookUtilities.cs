namespace Norvi.app.accounts;

/// <summary>What the application knows of signing in with Facebook.</summary>
public static class FacebookUtilities
{
    /// <summary>The issuer that such accounts carry.</summary>
    public const string ENTITY_ID = "https://facebook.com";
}
