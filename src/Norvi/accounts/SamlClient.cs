using Norvi.util.webapi.platform;

namespace Norvi.app.accounts;

/// <summary>Knows the institutions and other providers that vouch for learners, and opens sign-ins with them.</summary>
public static class SamlClient
{
    private static readonly PerRun<ProviderList> State = new();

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

    /// <summary>False once the service has answered that nobody vouches for learners.</summary>
    public static bool MayHaveInstitutions => !State.Value.HasAnswered || State.Value.Providers.Exists(provider => provider.Disabled != true);

    /// <summary>
    /// All providers, ordered by name. They are loaded once a run; a list that can't be had counts as an empty one, and whoever asks
    /// next tries again.
    /// </summary>
    public static Task<IReadOnlyList<IdentityProvider>> LoadIdentityProviders()
    {
        var state = State.Value;
        if (state.Loading is { } loading && (!loading.IsCompleted || state.Providers.Count > 0)) return loading;
        return state.Loading = Load(state);
    }

    /// <summary>Begins a sign-in.</summary>
    /// <exception cref="InvalidOperationException">The provider is not one of those that were loaded.</exception>
    public static IAppSession CreateSession(IdentityProvider provider) =>
        State.Value.Providers.Exists(known => ReferenceEquals(known, provider))
            ? new AppSession(provider)
            : throw new InvalidOperationException("unrecognized IDP");

    private static async Task<IReadOnlyList<IdentityProvider>> Load(ProviderList state)
    {
        var providers = state.Providers;
        var address = $"{ServerConfiguration.ServicesEndpoint}SamlLogin/Providers/True";
        if (ServiceSettings.IsNowhere(ServerConfiguration.ServicesEndpoint)) return [];
        try
        {
            var list = await Fetch<IdentityProviderList>(address);
            providers.Clear();
            providers.AddRange((list?.Providers ?? []).OfType<IdentityProvider>().OrderBy(provider => provider.Name));
            state.HasAnswered = true;
            return providers;
        }
        catch (Exception fault)
        {
            Log.Warning($"IDP list failed to load @ {address}: {fault.Message}");
            return [];
        }
    }

    /// <summary>What the address answers.</summary>
    /// <exception cref="Exception">It refuses, with the status as message; or its answer is unreadable.</exception>
    private static async Task<T?> Fetch<T>(string address) where T : class
    {
        var request = new WebRequest<DownloadHandlerBuffer>(address);
        using var response = await request.Request<DownloadHandlerBuffer>(RootServices.Scheduler.AwaitRequest);
        return response.Status == WebResponse<DownloadHandlerBuffer>.ResponseStatus.Success
            ? new JsonSerializer().Deserialize<T>(response.DownloadHandler!.Text)
            : throw new IOException(response.Status.ToString());
    }

    /// <summary>Who the learner is at a provider.</summary>
    public sealed class Identity
    {
        /// <summary>The provider's entity identifier.</summary>
        public string? IdentityProvider { get; set; }

        /// <summary>A name or an e-mail address.</summary>
        public string? Name { get; set; }
    }

    private sealed class AppSession(IdentityProvider provider) : IAppSession
    {
        public Guid Id { get; } = Guid.NewGuid();

        public string? LoginUrl => IdentityProvider.ProviderType switch
        {
            IdentityProviderType.SAML =>
                $"{ServerConfiguration.ServicesEndpoint}SamlLogin?sessionId={Id}&idp={Uri.EscapeDataString(IdentityProvider.EntityID ?? "")}",
            IdentityProviderType.ExternalWeb => $"{IdentityProvider.SignOnURL}?sessionId={Id}",
            _ => null,
        };

        public IdentityProvider IdentityProvider { get; } = provider;
        public Identity? Identity { get; private set; }

        public async Task LoadIdentity()
        {
            Identity = null;
            var fetch = Fetch<Identity>($"{ServerConfiguration.ServicesEndpoint}SamlLogin/Identity?sessionId={Id}");
            await fetch.WhenEnded();
            if (fetch.IsCompletedSuccessfully) Identity = fetch.Result;
            // Without the address: whoever knows the session can sign in with it.
            if (Identity is null) Log.Warning("failed to get identity for session!");
        }
    }

    private sealed class ProviderList
    {
        /// <summary>Those of the last load that succeeded. Callers keep this list.</summary>
        public List<IdentityProvider> Providers { get; } = [];
        public Task<IReadOnlyList<IdentityProvider>>? Loading { get; set; }

        public bool HasAnswered { get; set; }
    }
}
