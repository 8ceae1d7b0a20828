/*
 * Checks how the list of identity providers is loaded from a scripted service, kept, searched and
 * turned into sign-in sessions. The constructor starts an application whose settings name a test
 * address, waits for the browse screen and empties the record of calls. Each test then sets the
 * service's answer for a path, calls the client and awaits the result through the application, so
 * answers must be in place before the call that needs them.
 */
using Norvi.app.accounts;
using Norvi.app.activities.browse;
using Norvi.app.topics;
using Norvi.app.ui.search;
using Norvi.Engine;
using Norvi.shared.core;
using Norvi.Tests.Hosting;
using Norvi.util;

namespace Norvi.Tests.Accounts;

[Collection(ApplicationTests.Name)]
public sealed class SamlClientTests : IDisposable
{
    private const string ListPath = "SamlLogin/Providers/True";
    /// <summary>
    /// Not in order of name, so that a sorted result can be told from an untouched one. Library has
    /// neither a SignOnURL nor a login page in the expected results.
    /// </summary>
    private const string Providers = """
        { "Providers": [
            { "ProviderType": 2, "Name": "Web", "EntityID": "web", "SignOnURL": "https://web.test/in" },
            { "ProviderType": 0, "Name": "Art College", "EntityID": "https://art.test/a b" },
            { "ProviderType": 1, "Name": "Library", "EntityID": "library" } ] }
        """;

    private readonly TemporaryFolder folder = new();
    private readonly ScriptedService service = new();
    private readonly TestApp app;

    public SamlClientTests()
    {
        File.WriteAllText(Path.Combine(folder.Path, ServiceSettings.FileName), """{ "LIVE_SERVICES": "http://service.test" }""");
        app = new TestApp(folder.Path);
        HttpTransfer.Web = service.Web;
        app.UntilShown<BrowseActivity>();
        app.Pass(1);
        // Drops what the start-up has requested, so that the calls looked at later come from the
        // test itself.
        service.Calls.Clear();
    }

    private int Loads => service.Paths.Count(path => path == ListPath);

    public void Dispose()
    {
        app.Dispose();
        folder.Dispose();
    }

    [Theory]
    [InlineData("not even JSON")]
    [InlineData("{}")]
    [InlineData(null)]
    public void A_list_that_cannot_be_had_is_empty_until_somebody_asks_again(string? answer)
    {
        service.Answers[ListPath] = () => answer is null ? WebAnswer.NoConnection : WebAnswer.Json(answer);
        Assert.Empty(app.Await(SamlClient.LoadIdentityProviders()));
        service.Answers[ListPath] = () => WebAnswer.Json(Providers);
        var loading = SamlClient.LoadIdentityProviders();
        // The second call comes while the first is still pending and must get the same task, so
        // that callers at the same time share one request.
        Assert.Same(loading, SamlClient.LoadIdentityProviders());
        Assert.Equal(["Art College", "Library", "Web"], app.Await(loading).Select(provider => provider.Name));
        app.Await(SamlClient.LoadIdentityProviders());
        // One request for the answer that failed and one for the shared load. The last call adds
        // none, because a list that was loaded well is kept.
        Assert.Equal(2, Loads);
    }

    [Fact]
    public void The_search_for_institutions_has_them_from_the_first_visit_with_a_network_on()
    {
        Assert.Empty(app.Await(Visit()));
        service.Answers[ListPath] = () => WebAnswer.Json(Providers);
        // The letters "ac" don't stand side by side in "Art College"; they are the initials of its
        // two words.
        Assert.Equal(["Art College"], app.Await(Visit()).FilterResults("ac", SortingType.None).Select(found => found.Name));

        static Task<Filter<IdentityProvider>> Visit() => FilterManagerCache.CreateFilterManager(TopicManager.allLanguages).InstitutionFilter;
    }

    [Fact]
    public void A_sign_in_leads_to_the_provider_and_learns_who_it_confirms()
    {
        service.Answers[ListPath] = () => WebAnswer.Json(Providers);
        // The sessions follow the sorted list: 0 is Art College, 1 is Library and 2 is Web.
        var sessions = app.Await(SamlClient.LoadIdentityProviders()).Select(SamlClient.CreateSession).ToArray();
        string?[] pages =
        [
            $"http://service.test/SamlLogin?sessionId={sessions[0].Id}&idp=https%3A%2F%2Fart.test%2Fa%20b",
            null,
            $"https://web.test/in?sessionId={sessions[2].Id}",
        ];
        Assert.Equal(pages, sessions.Select(session => session.LoginUrl));
        Assert.Throws<InvalidOperationException>(() => SamlClient.CreateSession(new IdentityProvider { Name = "Library" }));

        service.Answers["SamlLogin/Identity"] = () => WebAnswer.Json("""{ "IdentityProvider": "art", "Name": "ann@art.test" }""");
        app.Await(sessions[0].LoadIdentity());
        Assert.Equal(("art", "ann@art.test"), (sessions[0].Identity?.IdentityProvider, sessions[0].Identity?.Name));
        Assert.Equal($"?sessionId={sessions[0].Id}", service.Calls[^1].Address.Query);
        service.Answers["SamlLogin/Identity"] = () => WebAnswer.Json("", status: 404);
        // A failed request has to clear the identity learnt before, not leave it standing.
        app.Await(sessions[0].LoadIdentity());
        Assert.Null(sessions[0].Identity);
    }
}
