/*
 * Runs the whole app against a scripted service and checks which analytics messages reach the
 * events address. The service first answers which message classes are on; Start waits until these
 * are known, since they decide what is sent. After that a test plays a game or calls
 * AnalyticsHandler, and lets time pass so that queued messages go out. The events answer unpacks
 * each batch into received, where the tests compare names, properties and identities in the order
 * of arrival.
 */
using System.Text.Json.Nodes;
using Norvi.app.activities.browse;
using Norvi.app.analytics;
using Norvi.shared.models;
using Norvi.Tests.Games;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Reports;

[Collection(ApplicationTests.Name)]
public sealed class AnalyticsTests
{
    /// <summary>
    /// The end of the address at which the app asks for its message classes; Start scripts the
    /// answer.
    /// </summary>
    private const string Options = "analytics/get_analytics_message_class";
    private const string Game = "Language=French Topic=animals Game=EasyGame";

    private readonly ScriptedService service = new() { Settings = { ["AnalyticsUrl"] = "http://analytics.test/events" } };
    private readonly List<JsonNode> received = [];

    /// <summary>
    /// Runs when a call to the events address is answered, so the last recorded call is the one at
    /// hand. Its body is an array, and its messages are added one by one, which hides how they were
    /// batched.
    /// </summary>
    public AnalyticsTests() => service.Answers["events"] = () =>
    {
        received.AddRange(JsonNode.Parse(service.Calls[^1].Text)!.AsArray()!);
        return WebAnswer.Json("{}");
    };

    /// <summary>
    /// Each row has the classes that are on and the events expected from one game. Without 7
    /// nothing goes out, whatever else is on. Class 2 adds start, finish and return; class 5
    /// reports rounds 1 and 5; with 8 as well, all ten rounds are reported.
    /// </summary>
    public static TheoryData<int[], string[]> EventsOfAGame => new()
    {
        { [1, 2, 5, 8, 9], [] },
        { [7, 1, 10], ["SwitchActivity From=Norvi.app.activities.score.ScoreActivity To=Norvi.app.activities.browse.BrowseActivity"] },
        {
            [7, 2, 5],
            [
                $"Started Loading Game {Game} Percentage Score=0",
                $"Track Game Progress {Game} Last Round Number=1 State=default",
                $"Track Game Progress {Game} Last Round Number=5 State=default",
                $"Finished Game {Game} Percentage Score=100",
                $"Back to Browse from Game Pressed {Game} Percentage Score=100",
            ]
        },
        { [7, 5, 8], [.. Enumerable.Range(1, 10).Select(round => $"Track Game Progress {Game} Last Round Number={round} State=default")] },
    };

    [Theory]
    [MemberData(nameof(EventsOfAGame))]
    public void A_game_sends_the_events_of_the_classes_that_are_on(int[] classes, string[] events)
    {
        using var run = new GameRun(Start(classes));
        run.App.Pass(1);
        // Drops what starting the app has sent, so that the list holds the game's events alone.
        received.Clear();
        run.Enter(GameType.EasyGame);
        run.PlayToTheEnd();
        run.App.DeclineInvitation();
        run.App.Click("gameMenuButton");
        run.App.UntilShown<BrowseActivity>();
        run.App.Pass(1);

        Assert.Equal(events, received.Select(Describe));
        // Checked on the raw messages because Describe leaves out properties that begin with a
        // small letter.
        Assert.All(received, message => Assert.Equal("1280x800", (string?)message["Properties"]!["resolution"]));
    }

    [Fact]
    public void A_learner_is_known_from_the_sign_up_to_the_sign_out()
    {
        using var app = Start([7, 9]);
        AnalyticsHandler.UserRegistered("ada@example.com", "Ada", "Email", "French");
        AnalyticsHandler.UserAuthenticated("ada@example.com", "Email");
        AnalyticsHandler.PlayedAudioMyPhrases(Guid.Empty, "cat", "", Language.British_English, Language.French);
        AnalyticsHandler.UserLoggedOut();
        AnalyticsHandler.TrackMicrophoneErrors("Headset", "gone");
        app.Pass(1);

        Assert.Equal(["alias", "profile", "event", "event", "event"], received.Select(message => (string?)message["Type"]));
        // The alias still has the anonymous identity, which ties it to the address. The messages
        // up to the sign-out have the address, the last one does not.
        Assert.Equal([false, true, true, true, false], received.Select(message => (string?)message["Identity"] == "ada@example.com"));
        // Signing out starts a new anonymous identity; going back to the first would link the next
        // user to this learner.
        Assert.NotEqual((string?)received[0]["Identity"], (string?)received[^1]["Identity"]);
        Assert.Equal(
            [
                $"Played Audio My Phrases Login Type=Email User Identifier={Guid.Empty} Phrase Code=cat "
                    + "Source Language Name=English (British) Source Language ID=002 Target Language Name=French Target Language ID=003",
                "Microphone Error Microphone Type=Headset Error Message=gone",
            ],
            received[3..].Select(Describe));
    }

    /// <summary>
    /// 1201 events are raised and 1000 are kept, so the oldest 201, numbers 0 to 200, are lost and
    /// 201 to 1200 arrive in order.
    /// </summary>
    [Fact]
    public void The_latest_thousand_events_wait_for_an_address_that_is_down()
    {
        using var app = Start([7]);
        // Without this answer the address counts as down; the handler is kept in order to put it
        // back later.
        service.Answers.Remove("events", out var working);
        for (var number = 0; number < 1200; number++) AnalyticsHandler.TrackMicrophoneErrors($"{number}", "");
        app.Pass(1);
        service.Answers["events"] = working!;
        AnalyticsHandler.TrackMicrophoneErrors("1200", "");
        app.Pass(1);
        Assert.Equal(Enumerable.Range(201, 1000), received.Select(message => int.Parse((string)message["Properties"]!["Microphone Type"]!)));
    }

    [Fact]
    public void The_classes_are_kept_and_only_changes_are_asked_for()
    {
        using var folder = new TemporaryFolder();
        // The first run stores its classes in the folder and is closed before the next one opens
        // it.
        Start([7, 2], folder.Path).Dispose();
        // The null entry has to be skipped. The entry for class 2 has no Enabled, which turns the
        // class off.
        service.Answers[Options] = () => WebAnswer.Json("""{"MessageClasses":[null,{"ClassEnumValue":2,"Modified":"2025-06-01T00:00:00"}]}""");
        using (var second = new TestApp(folder.Path, service)) second.UntilShown<BrowseActivity>();
        // A null list means no changes, so the third run has to work with what is stored.
        service.Answers[Options] = () => WebAnswer.Json("""{"MessageClasses":null}""");
        using var third = new TestApp(folder.Path, service);
        third.UntilShown<BrowseActivity>();

        // The years show what each run asked from: the first knows nothing and sends year 1, the
        // second the 2024 of Start's classes, the third the 2025 of the change.
        Assert.Equal(
            [1, 2024, 2025],
            service.Calls.Where(call => call.Address.AbsolutePath.EndsWith(Options)).Select(call => ((DateTime)JsonNode.Parse(call.Text)!["LastModified"]!).Year));
        Assert.Equal(
            (true, false),
            (AnalyticsOptionsManager.IsClassEnabled(eMessageClass.MixedPanelAnalytics), AnalyticsOptionsManager.IsClassEnabled(eMessageClass.GameData)));
    }

    /// <summary>An event's name and properties, without those of the device.</summary>
    private static string Describe(JsonNode message) => string.Join(
        ' ',
        message["Properties"]!.AsObject().Where(property => char.IsUpper(property.Key[0])).Select(property => $"{property.Key}={property.Value}")
            .Prepend((string?)message["Name"]));

    /// <summary>
    /// Scripts the classes before the app is created, because it asks for them while starting.
    /// Waiting for Initialized keeps a test from raising events before the classes are known.
    /// </summary>
    private TestApp Start(int[] classes, string? folder = null)
    {
        var list = string.Join(',', classes.Select(value => $$"""{"ClassEnumValue":{{value}},"Enabled":true,"Modified":"2024-06-01T00:00:00Z"}"""));
        service.Answers[Options] = () => WebAnswer.Json($$"""{"MessageClasses":[{{list}}]}""");
        var app = new TestApp(folder, service);
        app.UntilShown<BrowseActivity>();
        app.Until(() => AnalyticsOptionsManager.Status == AnalyticsOptionsManager.eStatus.Initialized);
        return app;
    }
}
