namespace Norvi.shared.core;

/// <summary>Knows the credentials that requests are signed with.</summary>
public abstract class CredentialsStore
{
    public abstract Credentials GetCredentials();

    /// <summary>The credentials with this access key, or null.</summary>
    public abstract Credentials? GetCredentials(string accessKey);

    public virtual bool IsInRole(string accessKey, string role) => false;
    public virtual bool IsInRole(Credentials credentials, string role) => false;
}

/// <summary>Has no credentials.</summary>
public class EmptyCredentialsStore : CredentialsStore
{
    public override Credentials GetCredentials() => Credentials.Empty;
    public override Credentials GetCredentials(string accessKey) => Credentials.Empty;
}
