using Norvi.Service.Accounts;
using Norvi.Service.Hosting;
using Norvi.Service.Storage;

namespace Norvi.Service.Partners;

/// <summary>Who somebody is at an institution.</summary>
internal sealed record OutsideIdentity(string Issuer, string Subject, string? Name, string? Email);

/// <summary>Knows the institutions that vouch for learners, and whom they have confirmed lately.</summary>
internal sealed class Institutions(HostSettings settings, Database database, LinkSigner signer, TimeProvider time)
{
    public const string Apple = "https://appleid.apple.com";
    public const string Facebook = "https://facebook.com";
    private static readonly TimeSpan ConfirmationLifetime = TimeSpan.FromHours(1);

    public IdentityProvider[] Providers => [.. settings.Institutions.Select(institution => institution.Provider)];

    private DateTime Now => time.GetUtcNow().UtcDateTime;

    public bool Knows(string issuer) => issuer is Apple or Facebook || Find(issuer) is not null;

    public IdentityProviderFeatureConfig? FeaturesOf(string? issuer) => Find(issuer)?.Provider.Features;

    /// <summary>The institution, if learners confirm their identity on a page of it.</summary>
    public IdentityProvider? FindWithPage(string? issuer) =>
        Find(issuer)?.Provider is { ProviderType: IdentityProviderType.SAML } provider ? provider : null;

    /// <summary>Checks a name and password, or the code and token that a sign-in page gave out.</summary>
    public OutsideIdentity? Check(string issuer, string userName, string password)
    {
        if (issuer is Apple or Facebook)
        {
            if (!Guid.TryParse(password, out var token) || (issuer == Apple && !Password.SafeEquals(CodeOf(token), userName))) return null;
            return FindConfirmed(token) is { } confirmed && confirmed.Issuer == issuer ? confirmed : null;
        }
        if (Find(issuer) is not { Provider.ProviderType: IdentityProviderType.ExternalLogin } institution) return null;
        return institution.People.Find(known => known.UserName == userName) is { } person && Password.SafeEquals(person.Password, password)
            ? new OutsideIdentity(issuer, userName, person.FirstName, person.Email)
            : null;
    }

    /// <summary>Keeps who signed in, for whoever knows the session's identifier.</summary>
    public void Confirm(Guid session, OutsideIdentity identity)
    {
        database.Execute($"DELETE FROM saml_sessions WHERE confirmed <= {Now - ConfirmationLifetime}");
        database.Execute($"""
            INSERT OR REPLACE INTO saml_sessions
            VALUES({session}, {identity.Issuer}, {identity.Subject}, {identity.Name}, {identity.Email}, {Now})
            """);
    }

    public OutsideIdentity? FindConfirmed(Guid session) => database.First(
        $"SELECT issuer, subject, name, email FROM saml_sessions WHERE id = {session} AND confirmed > {Now - ConfirmationLifetime}",
        row => new OutsideIdentity(row.Text(0), row.Text(1), row.OptionalText(2), row.OptionalText(3)));

    /// <summary>The second half of what Apple's page gives out.</summary>
    public string CodeOf(Guid token) => signer.Sign($"apple {token}");

    private HostSettings.Institution? Find(string? issuer) =>
        settings.Institutions.Find(institution => institution.Provider.EntityID is { } entity && entity == issuer);
}
