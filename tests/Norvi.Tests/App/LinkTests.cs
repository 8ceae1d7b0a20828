/*
 * Checks where web links lead, when they are handled and what they leave in the log. A link comes
 * in either through Launch.Read before the start or as a LinkForwarded message to the running
 * application. Settle waits until the application has come to rest and puts the learner's place
 * into a short text, which the tests compare. AssertHandled then counts the handled links in the
 * log and looks for secrets and faults.
 */
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.splash;
using Norvi.app.topics;
using Norvi.app.ui;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Games;
using Norvi.Tests.Hosting;
using Norvi.util.diagnostics;
using static Norvi.Tests.Hosting.StoredLearner;

namespace Norvi.Tests.Application;

[Collection(ApplicationTests.Name)]
public sealed class LinkTests
{
    private const string Animals = "norvione://?lang=3&topic=animals";
    private const string School = "urn:school";

    /// <summary>Stands in every link of these tests, and so must be in no line of the log.</summary>
    private const string Secret = "s3cret";

    /// <summary>
    /// A place of null means that the link opens nothing: the start ends at the languages and a
    /// game goes on. In the second case the topic decodes to " Animals ", so blanks and capitals
    /// must not matter. In the fourth the language of the query wins over that of the fragment,
    /// while the topic is taken from the fragment. An unknown topic still leaves the language
    /// chosen.
    /// </summary>
    [Theory]
    [InlineData(Animals, "French animals")]
    [InlineData("norvione:///?lang=003&topic=%20Animals+", "French animals")]
    [InlineData("?LANG=3", "French")]
    [InlineData("https://norvi.example/open?lang=3#lang=4&topic=animals", "French animals")]
    [InlineData("?lang=3&topic=..%2Fanimals", "French")]
    [InlineData("?lang=3&aicc_url=http%3A%2F%2Flms.test", "French")]
    [InlineData("?lang=3&idp=", "French")]
    [InlineData("?lang=3&debug_panel=+TRUE", "French, debugging")]
    [InlineData("?lang=999&topic=animals", "languages")]
    [InlineData("?lang=200&topic=animals", "languages")]
    [InlineData("?debug_panel=true", null, ", debugging")]
    [InlineData("?debug_panel=yes", null)]
    [InlineData("?Lang=3", null)]
    [InlineData("?idp=urn:unknown&lang=3", null)]
    [InlineData("no address", null)]
    public void A_link_leads_to_the_same_place_from_the_start_and_from_a_game(string link, string? place, string debugging = "")
    {
        link += $"&key={Secret}";
        using (var app = Start(link))
        {
            // The plus binds more tightly than the ??, so the debugging suffix is added only where
            // place is null. A given place has to contain it already, as "French, debugging" does.
            Assert.Equal(place ?? "languages" + debugging, Settle(app));
            AssertHandled(app, 1);
        }

        using var game = new GameRun();
        game.Start();
        game.App.Host.Send(new LinkForwarded(link));
        Assert.Equal(place ?? "EasyGameActivity" + debugging, Settle(game.App));
        Assert.Equal(place is null, LayoutManager.CoreLayout!.IsHelp);
        AssertHandled(game.App, 1);
    }

    [Fact]
    public void Links_are_handled_once_and_in_order_whenever_they_come()
    {
        // Fourteen starts, with the later links sent after 0, 3, 6 and so on up to 39 frames, so
        // that they meet the start at different stages.
        for (var moment = 0; moment < 40; moment += 3)
        {
            using var app = Start("?lang=4");
            // The window has no focus while the links come in. Getting it back below must not have
            // any of them handled again, so the count stays at 3.
            app.Host.Send(new FocusChanged(false));
            app.Frames(moment);
            app.Host.Send(new LinkForwarded("?lang=1"));
            app.Host.Send(new LinkForwarded(Animals));
            Assert.Equal("French animals", Settle(app));
            app.Host.Send(new FocusChanged(true));
            app.Frames(5);
            AssertHandled(app, 3);
        }
    }

    [Fact]
    public void Of_a_flood_of_links_the_latest_sixteen_wait()
    {
        using var app = Start(null);
        // No frame runs between the messages, so 41 links pile up. Sixteen are handled, the last
        // of them the one to the animals, and the 25 oldest are dropped.
        for (var sent = 0; sent < 40; sent++) app.Host.Send(new LinkForwarded("?nothing=here"));
        app.Host.Send(new LinkForwarded(Animals));
        Assert.Equal("French animals", Settle(app));
        AssertHandled(app, 16);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void A_link_waits_for_the_stored_sign_in_also_when_that_has_expired(int code)
    {
        using var folder = Leave();
        // The answer takes 5 seconds and only 2 + 2 pass before the check for the splash screen,
        // so the link has to wait. Code 0 keeps the stored learner; code 2 stands for an expired
        // sign-in.
        var service = new ScriptedService { Answers = { [TokenCall] = () => Renewal(code) with { AfterSeconds = 5 } } };
        using var app = new TestApp(folder.Path, service);
        app.Pass(2);
        app.Host.Send(new LinkForwarded(Animals));
        app.Pass(2);
        Assert.IsType<SplashActivity>(ActivityManager.CurrentActivity);
        // The tuple is evaluated from left to right, so the profile is looked at only after
        // everything has settled.
        Assert.Equal(("French animals", code == 0), (Settle(app), UserDataManager.HasLocalProfile));
        Assert.Single(app.Entries, entry => entry.Message == "Handling web link");
    }

    /// <summary>
    /// Only a provider that the service lists and that did not issue the present session ends it.
    /// The school's own learner stays, and so does anybody whose link names an unlisted provider.
    /// </summary>
    [Theory]
    [InlineData(School, null, false)]
    [InlineData(School, School, true)]
    [InlineData("urn:unknown", null, true)]
    public void A_provider_that_is_listed_and_not_the_present_one_ends_game_and_session(string provider, string? issuer, bool stays)
    {
        var link = $"?idp={provider}&key={Secret}";
        var service = new ScriptedService
        {
            Settings = { ["LIVE_SERVICES"] = "http://service.test" },
            Answers =
            {
                [TokenCall] = () => Renewal(issuer: issuer),
                ["SamlLogin/Providers/True"] = () => WebAnswer.Json($$"""{"Providers":[{"EntityID":"{{School}}","Name":"School"}]}"""),
            },
        };
        using (var atStart = Leave())
        using (var app = new TestApp(atStart.Path, service, beforeStart: () => Launch.Read([link])))
        {
            Assert.Equal(stays ? "languages" : "LoginActivity", Settle(app));
            Assert.Equal(stays, UserDataManager.HasLocalProfile);
        }

        using var folder = Leave();
        using var game = new GameRun(new TestApp(folder.Path, service));
        game.Start();
        // One right answer gives the game something to lose. If the session ends, the game must
        // still deliver its one result; if it stays, there is none yet.
        game.PressStart();
        game.PickRight();
        game.App.Host.Send(new LinkForwarded(link));
        Assert.Equal((stays ? "EasyGameActivity" : "LoginActivity", stays), (Settle(game.App), UserDataManager.HasLocalProfile));
        Assert.Equal(stays ? 0 : 1, game.Results.Count);
        Assert.False(UserAnswersManager.HasFreePlayAnswers());
        Assert.DoesNotContain(game.App.Entries, entry => entry.Message.Contains(Secret) || entry.Message.Contains(provider));
    }

    [Fact]
    public void Without_a_catalogue_a_link_leads_nowhere_and_keeps_nobody_waiting()
    {
        using var resources = new TemporaryFolder();
        using var app = new TestApp(beforeStart: () =>
        {
            Launch.Read([Animals]);
            resources.LinkTo(Resources.Folder, except: CatalogueFiles.EMBEDDED_CORE_DATA_RESOURCE);
            // The folder of links is filled from the old resource folder first, then takes its
            // place. It lacks only the catalogue file.
            Resources.Folder = resources.Path;
        });
        app.Until(() => ModalManager.IsDisplayingModal);
        app.Host.Send(new LinkForwarded(Animals));
        app.Pass(1);
        Assert.IsType<BrowseActivity>(ActivityManager.CurrentActivity);
        // One entry for the link of the start and one for the link sent later: both are given up
        // and neither is kept waiting.
        Assert.Equal(2, app.Entries.Count(entry => entry.Message == "aborting language link handler, topic data failed to load"));
    }

    private static TestApp Start(string? link) => new(beforeStart: () => Launch.Read(link is null ? [] : [link]));

    /// <summary>Where the learner is when everything has come to rest.</summary>
    private static string Settle(TestApp app)
    {
        // Counts the checks in a row without the loading overlay and falls back to 0 when it
        // returns. It takes 41 of them, since one switch of screens may be followed by another.
        var resting = 0;
        app.Until(() => (resting = LayoutManager.IsLoading ? 0 : resting + 1) > 40, what: "A screen without the overlay");
        var place = ActivityManager.CurrentLayout switch
        {
            BrowseLayout { BrowseState: BrowseActivity.eBrowseState.BrowseLanguages } => "languages",
            BrowseLayout home => $"{home.SelectedLanguage} {(app.Shows("game-EasyGame") ? home.SelectedTopic?.TopicCode : "")}".Trim(),
            _ => ActivityManager.CurrentActivity!.GetType().Name,
        };
        return DebugSettingsManager.EnableDebugPanel ? place + ", debugging" : place;
    }

    private static void AssertHandled(TestApp app, int links)
    {
        Assert.Equal(links, app.Entries.Count(entry => entry.Message == "Handling web link"));
        Assert.DoesNotContain(app.Entries, entry => entry.Message.Contains(Secret));
        Assert.Empty(app.Faults);
    }
}
