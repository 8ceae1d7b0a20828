namespace Norvi.app.accounts;

/// <summary>A sign-in that a provider has confirmed already, and that lacks only an account.</summary>
public sealed class AuthenticateExternalSession(IdentityProvider provider, SamlClient.Identity identity, Guid sessionId)
    : SamlClient.IAppSession
{
    public Guid Id { get; } = sessionId;
    public string? LoginUrl => IdentityProvider.SignOnURL;
    public IdentityProvider IdentityProvider { get; } = provider;
    public SamlClient.Identity? Identity { get; } = identity;

    public Task LoadIdentity() => Task.CompletedTask;
}
