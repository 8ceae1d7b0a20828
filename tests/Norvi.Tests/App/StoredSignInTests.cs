/*
 * Starts the app over a folder in which a learner is already signed in, and checks what becomes of
 * session, profile and scores. Leave prepares that folder, the scripted service answers the token
 * call with what Renewal or Replies make, and the start then leads to the home or the login
 * screen. The results are read from static state such as State and UserDataManager, which belongs
 * to the latest app, so a test with two starts lets them follow each other. The expected scores
 * tell the two sources apart: .5 is stored on the device and .8 comes with the service's data.
 */
using Norvi.app.accounts;
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.login;
using Norvi.app.events.api;
using Norvi.app.events.login;
using Norvi.app.ui;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.Tests.Progress;
using Norvi.util;
using Norvi.util.eventsystem;
using Norvi.util.json;
using static Norvi.app.accounts.SessionStateManager;
using static Norvi.Tests.Hosting.StoredLearner;

namespace Norvi.Tests.Application;

[Collection(ApplicationTests.Name)]
public sealed class StoredSignInTests
{
    /// <summary>
    /// The score belongs to another game than the stored one, so a merge has to show both. Its time
    /// of update is also the one expected later as the time of the last sync.
    /// </summary>
    private const string HerData = """
        {
          "Profile": { "FirstName": "Anna", "EmailAddress": "anna@example.com", "UpdateTime": "2026-01-01T00:00:00Z" },
          "Scores": { "ScoreRecords": [{ "LanguageEnumCode": 3, "ActivityType": "va", "TopicCode": "animals", "GameEnumCode": 4, "BestScore": 0.8,
            "LastUpdated": "2026-01-01T00:00:00Z" }] }
        }
        """;

    /// <summary>
    /// Attribute arguments have to be constants, so the tests name a reply by its key. The values
    /// are functions, so an answer is made for each request.
    /// </summary>
    private static readonly Dictionary<string, Func<WebAnswer>> Replies = new()
    {
        ["success"] = () => Renewal(),
        ["no matching token"] = () => Renewal(1),
        ["expired"] = () => Renewal(2),
        ["bad request"] = () => Renewal(3),
        ["fault of the service"] = () => Renewal(4),
        ["success without a token"] = () => WebAnswer.Json("""{"ErrorCode":0}"""),
        ["silence"] = () => Renewal() with { AfterSeconds = 1000 },
    };

    /// <summary>
    /// Null stands for a start without any service. No answer at all, or a success without a new
    /// token, keeps the session, while each of the four error codes ends it.
    /// </summary>
    [Theory]
    [InlineData("success", SessionState.LoggedIn)]
    [InlineData("success without a token", SessionState.LoggedIn)]
    [InlineData("silence", SessionState.LoggedIn)]
    [InlineData(null, SessionState.LoggedIn)]
    [InlineData("no matching token", SessionState.Inactive)]
    [InlineData("expired", SessionState.TokenExpired)]
    [InlineData("bad request", SessionState.Inactive)]
    [InlineData("fault of the service", SessionState.Inactive)]
    public void Only_a_refusal_ends_the_stored_session_and_none_loses_progress(string? reply, SessionState state)
    {
        using var folder = Leave();
        using var app = new TestApp(folder.Path, reply is null ? null : new ScriptedService { Answers = { [TokenCall] = Replies[reply] } });
        // Only these two ask the learner to sign in again, with the address filled in. The other
        // two errors end the session too, but open the home screen.
        if (reply is "expired" or "no matching token")
        {
            app.UntilShown<LoginActivity>();
            app.Pass(1);
            Assert.Equal(Email, app["emailInputField"].Find<InputField>()!.Text);
        }
        else
        {
            app.UntilShown<BrowseActivity>();
        }

        Assert.Equal((state, state == SessionState.LoggedIn ? LearnerFiles.Anna : Guid.Empty), (State, UserDataManager.GetIdentifier()));
        Assert.Equal(Email, UserDataManager.UserProfileData.Email);
        // Signing in again brings the stored score back, which proves that ending the session did
        // not delete it.
        LearnerFiles.SignIn(LearnerFiles.Anna);
        Assert.Equal(.5f, UserScoresManager.GetGameScore(Topic, GameType.EasyGame));
    }

    /// <summary>One byte is wrong.</summary>
    [Theory]
    [InlineData("profile.txt", "Anna")]
    [InlineData("user.txt", null)]
    public void A_damaged_file_is_made_good_by_the_session_or_by_another_sign_in(string damaged, string? name)
    {
        using var folder = Leave();
        var path = Directory.GetFiles(folder.Path, damaged, SearchOption.AllDirectories).Single();
        var bytes = File.ReadAllBytes(path);
        // Flipping the lowest bit always changes the byte and keeps the length, so the damage
        // shows only in the content.
        bytes[bytes.Length / 2] ^= 1;
        File.WriteAllBytes(path, bytes);
        var service = new ScriptedService { Answers = { [TokenCall] = () => Renewal(userData: HerData) } };
        using (var app = new TestApp(folder.Path, service))
        {
            // With a damaged profile the session still holds, and the name comes from the service.
            // With a damaged user file nobody is known to be signed in, so the login screen
            // appears and the name stays empty.
            if (name is null) app.UntilShown<LoginActivity>();
            else app.UntilShown<BrowseActivity>();
            Assert.Equal(name ?? "", UserDataManager.UserProfileData.FirstName);
        }
        // No service this time: the start has only what the run before left in the folder.
        using (var app = new TestApp(folder.Path)) app.UntilShown<BrowseActivity>();
    }

    [Fact]
    public void A_renewed_session_is_good_without_a_network_too()
    {
        using var folder = Leave();
        using (var app = new TestApp(folder.Path, new ScriptedService { Answers = { [TokenCall] = () => Renewal() } }))
            app.UntilShown<BrowseActivity>();
        // The clock is set before the app starts, years ahead, so the renewed session is judged by
        // the later date and without a service to ask.
        using var later = new TestApp(folder.Path, beforeStart: () => Clock.UseVirtual(new DateTime(2029, 1, 1, 0, 0, 0, DateTimeKind.Utc)));
        later.UntilShown<BrowseActivity>();
        Assert.Equal(SessionState.LoggedIn, State);
    }

    [Fact]
    public void What_another_device_has_done_is_there_and_does_not_come_again()
    {
        using var folder = Leave();
        // The answer takes 20 s. The checks follow as soon as home is shown, so the data has to be
        // in place by then.
        var service = new ScriptedService { Answers = { [TokenCall] = () => Renewal(userData: HerData) with { AfterSeconds = 20 } } };
        using var app = new TestApp(folder.Path, service);
        app.UntilShown<BrowseActivity>();

        Assert.Equal((.5f, .8f), (UserScoresManager.GetGameScore(Topic, GameType.EasyGame), UserScoresManager.GetGameScore(Topic, GameType.HardGame)));
        Assert.Equal("Anna", UserDataManager.UserProfileData.FirstName);
        // The time equals the one sent with the score, not the time of arrival, so the same
        // records need not be fetched again.
        Assert.Equal(new DateTime(2026, 1, 1), UserScoresManager.LastSyncTime);
    }

    /// <summary>
    /// Each row makes another call the slow one: the renewal of the token or the upload of the
    /// scores.
    /// </summary>
    [Theory]
    [InlineData(TokenCall)]
    [InlineData("userScores/write_user_scores")]
    public void A_learner_whom_the_catalogue_signs_out_meanwhile_leaves_nothing_with_the_guest(string slowCall)
    {
        // Without a stored catalogue the start depends on the service, which reports no connection
        // after 2 s. The slow call takes 5 s, so its answer is still on the way when the learner
        // is signed out.
        using var folder = Leave(hasCatalogue: false);
        var service = new ScriptedService
        {
            Answers =
            {
                ["topic/get_core_data_and_topics"] = () => WebAnswer.NoConnection with { AfterSeconds = 2 },
                [TokenCall] = () => Renewal(userData: HerData),
            },
        };
        service.Answers[slowCall] = () => Renewal(userData: HerData) with { AfterSeconds = 5 };
        using var app = new TestApp(folder.Path, service);
        var late = new List<QueuedEvent>();
        // The handlers are registered only once the slow call has been sent, so the list holds
        // just the events that come after that.
        app.Until(() => service.Paths.Contains(slowCall));
        using var events = EventQueue.CreateEventRegistry();
        events.RegisterEventHandler<TokenLoginResponseEvent>(late.Add);
        events.RegisterEventHandler<LoadProfileResponseEvent>(late.Add);
        app.UntilShown<BrowseActivity>();

        Assert.Empty(late);
        Assert.Equal((SessionState.Inactive, false), (State, UserDataManager.HasLocalProfile));
        Assert.Equal(0, UserScoresManager.GetGameScore(Topic, GameType.HardGame));
        // The guest sees a score of 0, but the learner's own file is still on the disk for the
        // next sign-in.
        Assert.True(File.Exists(LocalDataHelper.GetLocalPath(UserScoresManager.SCORES_FILE, LearnerFiles.Anna)));
    }
}
