using Norvi.shared.core;

namespace Norvi.app.accounts;

/// <summary>Signing in through institutions. So far only the form of a session is known, and nobody opens one.</summary>
public static class SamlClient
{
    /// <summary>The institutions that a learner can choose from. So far there are none.</summary>
    public static Task<IEnumerable<IdentityProvider>> LoadIdentityProviders() => Task.FromResult(Enumerable.Empty<IdentityProvider>());

    /// <summary>A sign-in with a provider, from opening its page to the identity that it confirms.</summary>
    public interface IAppSession
    {
        Guid Id { get; }

        /// <summary>The provider's page, or null when there is none to show.</summary>
        string? LoginUrl { get; }

        IdentityProvider IdentityProvider { get; }

        /// <summary>Null until the provider has confirmed it.</summary>
        Identity? Identity { get; }

        Task LoadIdentity();
    }

    /// <summary>Who the learner is at a provider.</summary>
    public sealed class Identity
    {
        /// <summary>The provider's entity identifier.</summary>
        public string? IdentityProvider { get; set; }

        /// <summary>A name or an e-mail address.</summary>
        public string? Name { get; set; }
    }
}
