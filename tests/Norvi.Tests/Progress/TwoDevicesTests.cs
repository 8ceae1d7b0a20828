/*
 * Plays one account through folders that stand for its devices, against a running service and on a
 * virtual clock. Nearly all steps go through Use, which starts the app on a folder at a given
 * hour, waits for the browse screen, runs the step, closes the app and clears the scripted
 * replies. UseStale and UseOffline script failures beforehand, and SetUp gives both devices a
 * common history. The tests then compare the counts and marks of "dog", or the members of the
 * profile, after later starts. Since one device runs at a time, overlaps come from the order of
 * calls and from moving the clock.
 */
using System.Text.Json;
using Norvi.api;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.events;
using Norvi.app.events.api;
using Norvi.app.events.game;
using Norvi.app.events.login;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.Service.Hosting;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.Tests.Service;
using Norvi.util.eventsystem;

namespace Norvi.Tests.Progress;

/// <summary>One learner at two devices, and the real service between them. Hours count from the first start.</summary>
[Collection(ApplicationTests.Name)]
public sealed class TwoDevicesTests : IAsyncLifetime
{
    private const string Read = "userAnswers/read_user_answers_timestamp";
    private const string Renew = "user/authenticate_token";
    private const string Save = "userAnswers/save_user_answers_multiple";

    /// <summary>
    /// Use adds its hour to this, so hour 4 is 04:00 on the service's clock.
    /// </summary>
    private static readonly DateTime Begin = new(2026, 3, 1, 0, 0, 0, DateTimeKind.Utc);
    /// <summary>
    /// One instance is put under several paths at once, so a test must not change it.
    /// </summary>
    private static readonly ScriptedReply Unreachable = new() { Status = 503 };

    private readonly TemporaryFolder laptop = new();
    private readonly TemporaryFolder desktop = new();
    /// <summary>
    /// Set by InitializeAsync, which xUnit awaits before each test; until then Script can't be used
    /// either.
    /// </summary>
    private RunningService service = null!;

    private ServiceScript Script => service.Service.Script;

    public async ValueTask InitializeAsync() => service = await RunningService.Start(BareContent.Folder);

    public async ValueTask DisposeAsync()
    {
        await service.DisposeAsync();
        laptop.Dispose();
        desktop.Dispose();
    }

    /// <summary>Both devices know one right answer to "dog". Then one practises it, and the other gets it wrong once.</summary>
    [Theory]
    [InlineData("a game on a stale device")]
    [InlineData("a practice that goes up late")]
    [InlineData("a game that goes up late")]
    [InlineData("an upload between read and write")]
    [InlineData("an upload between the stored sign-in's read and write")]
    [InlineData("a clock set back")]
    [InlineData("a guest's game")]
    public void No_mark_and_no_answer_is_lost(string story)
    {
        SetUp();
        switch (story)
        {
            // The desktop can't renew its sign-in at four o'clock, so it plays without having seen
            // the practice of three o'clock. Its upload must add the wrong answer and leave the
            // practised marks alone.
            case "a game on a stale device":
                Use(laptop, 3, Practise);
                UseStale(desktop, 4, Fail);
                break;
            case "a practice that goes up late":
                // The practice stays on the laptop until hour 5, when the laptop starts with a
                // connection. The desktop started at hour 4, before that upload, and plays at hour
                // 6 without a renewed sign-in.
                UseOffline(laptop, 3, Practise);
                Use(desktop, 4, _ => { });
                Use(laptop, 5, _ => { });
                UseStale(desktop, 6, Fail);
                break;
            case "a game that goes up late":
                // The reverse case: the wrong answer is given at hour 3 but can't go up before the
                // laptop's later practice has reached the service.
                UseOffline(desktop, 3, Fail);
                Use(laptop, 4, Practise);
                break;
            case "an upload between read and write":
                // One process holds one device at a time: the desktop gets the reply that it would have got at three o'clock.
                Use(laptop, 4, Practise);
                // Without this reply the service would hand out the practice of hour 4, which has
                // already been uploaded in real order, and the overlap would be gone.
                Script[Read] = new ScriptedReply { Code = (int)ReadUserAnswersResponse.ReadUserAnswersErrorCode.NoneFound };
                // The read starts at hour 3 and the clock moves on two hours before the game's
                // synchronisation is awaited, so the write comes at about hour 5, after the
                // laptop's upload of hour 4.
                UseStale(desktop, 3, app => Play(app, GameType.EasyGame, "animals", false, takesHours: 2));
                break;
            case "an upload between the stored sign-in's read and write":
                // The clock jumps from hour 3 to hour 5 when the reply to the sign-in arrives.
                // What the desktop notes as its time of synchronisation must not hide the laptop's
                // upload of hour 4 from it.
                Use(desktop, 3, _ => { }, signInTakesHours: 2);
                Use(laptop, 4, Practise);
                UseStale(desktop, 6, Fail);
                break;
            case "a clock set back":
                Use(desktop, 3, Fail);
                // The laptop's own clock shows 4 - 20 = -16, which is 08:00 on the day before
                // Begin, while the service's clock shows hour 4. A merge that trusted device times
                // would take this practice for older than the game of hour 3.
                Use(laptop, 4, Practise, clockBehindHours: 20);
                break;
            default:
                Use(laptop, 3, Practise);
                Use(desktop, 4, app =>
                {
                    // From here to SignIn the desktop has no account, so the wrong answer is a
                    // guest's and reaches the account through the merge below.
                    UserDataManager.ClearLastLoggedIn(storeEmail: false);
                    Fail(app);
                    SignIn(app);
                    app.Await(UserAnswersManager.TryMergeFreePlayAnswers());
                });
                break;
        }

        // One more start with a connection for each device, so that whatever was held back can go
        // up and come down before anything is asserted.
        Use(laptop, 7, _ => { });
        Use(desktop, 8, _ => { });
        using var third = new TemporaryFolder();
        // Laptop and desktop are checked in turn, and then an empty folder, which can know the
        // answers from the service alone.
        Use(laptop, 9, _ => AssertKnown());
        Use(desktop, 10, _ => AssertKnown());
        Use(third, 11, app =>
        {
            SignIn(app);
            AssertKnown();
        });

        // For "animals": one right answer from SetUp, one wrong from Fail, and the practised mark.
        // For "home": the mark alone, since practice adds nothing to the counts.
        static void AssertKnown() => Assert.Equal(((1, 1, true, false), (0, 0, true, false)), (Dog("animals"), Dog("home")));
    }

    [Fact]
    public void Marks_that_the_learner_has_cleared_stay_cleared()
    {
        SetUp();
        Use(laptop, 3, app =>
        {
            Play(app, GameType.RecallGame, "animals", true);
            // Puts time between the recall and its clearing, so that the two don't carry the same
            // moment.
            app.Pass(1);
            UserAnswersManager.ClearRecalledPhrases(Language.French, eActivityType.va, "animals");
            // A wrong answer after the clearing sends the topic up again. "animals" then has two
            // right answers, one from SetUp and one from the recall, and one wrong.
            Fail(app);
        });
        // The desktop sets the mark in "home" at hour 4, and the laptop has to learn of it at its
        // start before it can clear it at hour 5.
        Use(desktop, 4, app => Play(app, GameType.RecallGame, "home", true));
        Use(laptop, 5, app => UserAnswersManager.ClearRecalledPhrases(Language.French, eActivityType.va, "home"));
        // The laptop goes first, so that its clearing has had another start to reach the service
        // before the desktop is asked.
        foreach (var (device, hour) in new[] { (laptop, 6), (desktop, 7) })
            Use(device, hour, _ => Assert.Equal(((2, 1, false, false), (1, 0, false, false)), (Dog("animals"), Dog("home"))));
    }

    [Fact]
    public void A_window_that_is_closed_before_the_profile_has_come_opens_signed_in()
    {
        Use(laptop, 0, SignUp);
        // Holds for the next Use alone, which clears the script at its end. The sign-in succeeds
        // there, but the profile can't be read.
        Script["userProfile/read_user_profile"] = Unreachable;
        Use(desktop, 1, SignIn);
        // The local profile counts as present although it was never filled: its UpdateTime is
        // still DateTime.MinValue. That is enough to open signed in without a connection.
        UseOffline(desktop, 2, _ => Assert.Equal((true, DateTime.MinValue), (UserDataManager.HasLocalProfile, UserDataManager.UserProfileData.UpdateTime)));
        Use(desktop, 3, app => app.Until(() => UserDataManager.UserProfileData.FirstName == "Ada"));
    }

    /// <summary>A member that is missing below is a new one that the profile does not take over from the service's reply.</summary>
    [Fact]
    public void Of_a_profile_only_what_belongs_to_the_account_or_the_device_stays_behind()
    {
        // Reflection takes in properties added later as well, so a new one that isn't carried over
        // fails the test without an edit here.
        var members = typeof(UserProfileData).GetProperties();
        Dictionary<string, string> sent = [], found = [];
        Use(laptop, 0, app =>
        {
            SignUp(app);
            app.Await(UserProfile.LoadProfile(UserDataManager.GetToken()));
            var profile = UserDataManager.UserProfileData;
            foreach (var member in members) member.SetValue(profile, Changed(member.PropertyType, member.GetValue(profile)));
            // Noted before saving, as text, because lists and dictionaries would otherwise be
            // compared by reference.
            sent = members.ToDictionary(member => member.Name, member => JsonSerializer.Serialize(member.GetValue(profile)));
            // Created before the save is sent, so that the event can't pass unheard.
            var saved = new WaitUntilNext<SaveProfileResponseEvent>();
            UserProfile.SaveProfile(UserDataManager.GetToken());
            app.Await(saved.Task);
        });
        Use(desktop, 1, app =>
        {
            SignIn(app);
            app.Await(UserProfile.LoadProfile(UserDataManager.GetToken()));
            found = members.ToDictionary(
                member => member.Name, member => JsonSerializer.Serialize(member.GetValue(UserDataManager.UserProfileData)));
        });
        // The comparison is ordered: the names below follow the order in which GetProperties
        // returned them.
        Assert.Equal(
            [
                nameof(UserProfileData.Email), // The account's address, which a call of its own changes.
                nameof(UserProfileData.PointBalance), // Counted by the service.
                nameof(UserProfileData.TimeLastSeenNotifications),
                nameof(UserProfileData.UpdateTime), // The service's time.
                nameof(UserProfileData.DownloadConsentModal), // Asked anew on the network of each device.
            ],
            sent.Keys.Where(name => sent[name] != found[name]));
    }

    /// <summary>
    /// Returns a value that differs from the given one. The last arms go by the type because null
    /// matches no type pattern: an int? that holds 5 arrives as an int and becomes 6, an empty one
    /// becomes 30. A property of an unhandled type throws, so that it can't slip through unchanged.
    /// </summary>
    private static object Changed(Type type, object? value) => value switch
    {
        bool isOn => !isOn,
        int number => number + 1,
        long => (long)Language.German,
        Guid => Guid.NewGuid(),
        DateTime time => time.AddHours(5),
        List<string> texts => texts.Append("another").ToList(),
        Dictionary<string, UserReminderData> => new Dictionary<string, UserReminderData> { ["another"] = new() { NumTimesPrompted = 2 } },
        Enum => Enum.GetValues(type).Cast<object>().First(other => !other.Equals(value)),
        _ when type == typeof(string) => $"another {value}",
        _ when type == typeof(int?) => 30,
        _ => throw new NotSupportedException($"How is a {type} changed?"),
    };

    /// <summary>
    /// Right and wrong counts, then whether practised and whether recalled. A phrase without an
    /// entry counts as 0.
    /// </summary>
    private static (int, int, bool, bool) Dog(string topic) => (
        UserAnswersManager.GetRightAnswerPhraseCounts(Language.French, eActivityType.va, topic).GetValueOrDefault("dog"),
        UserAnswersManager.GetWrongAnswerPhraseCounts(Language.French, eActivityType.va, topic).GetValueOrDefault("dog"),
        UserAnswersManager.GetPracticedPhrases(Language.French, eActivityType.va, topic).Contains("dog"),
        UserAnswersManager.GetRecalledPhrases(Language.French, eActivityType.va, topic).Contains("dog"));

    private static void SignUp(TestApp app)
    {
        UserAccount.CreateUser("Ada", "ada@example.com", "secret pass", Language.British_English, verified: false);
        app.Until(() => UserDataManager.HasLocalProfile);
    }

    /// <summary>
    /// HasLocalProfile may be true before the answers have come, so they are loaded and awaited
    /// separately.
    /// </summary>
    private static void SignIn(TestApp app)
    {
        UserAccount.AuthenticateUser("ada@example.com", "secret pass");
        app.Until(() => UserDataManager.HasLocalProfile);
        app.Await(UserAnswersManager.LoadUserAnswers());
    }

    /// <summary>In a topic that the other device plays too, and in one that it does not.</summary>
    private static void Practise(TestApp app)
    {
        Play(app, GameType.PhrasePractice, "animals", true);
        Play(app, GameType.PhrasePractice, "home", true);
    }

    private static void Fail(TestApp app) => Play(app, GameType.EasyGame, "animals", false);

    private static void Play(TestApp app, GameType game, string topic, bool correct, int takesHours = 0)
    {
        // Moves the clock a little, so that consecutive answers differ in time.
        app.Pass(0.1);
        EventQueue.SendEvent(new AnswerGivenEvent(Language.French, eActivityType.va, topic, game, "dog", correct, false));
        // The synchronisation is started but not awaited yet. The jump of the clock therefore
        // falls into the middle of it: with takesHours 2 it is 7200 seconds long.
        var end = UserAnswersManager.SyncUserAnswers();
        Clock.Advance(takesHours * 3600);
        app.Await(end);
    }

    /// <summary>
    /// Both devices end up with one right answer to "dog" in "animals". Stories start at hour 3 or
    /// later, so that the hours keep rising.
    /// </summary>
    private void SetUp()
    {
        Use(laptop, 0, app =>
        {
            SignUp(app);
            Play(app, GameType.EasyGame, "animals", true);
        });
        Use(desktop, 1, SignIn);
        Use(laptop, 2, _ => { });
    }

    /// <summary>The device has been running since before the other one was used.</summary>
    private void UseStale(TemporaryFolder device, int hour, Action<TestApp> use)
    {
        // The renewal of the stored sign-in fails, so the start brings no news from the service,
        // while later reads and saves still get through.
        Script[Renew] = Unreachable;
        Use(device, hour, use);
    }

    private void UseOffline(TemporaryFolder device, int hour, Action<TestApp> use)
    {
        Script[Read] = Script[Save] = Unreachable;
        UseStale(device, hour, use);
    }

    private void Use(TemporaryFolder device, int hour, Action<TestApp> use, int clockBehindHours = 0, int signInTakesHours = 0)
    {
        service.Service.SetUp(device["service.json"]);
        // The clock and the handler have to be in place before the app starts, because the stored
        // sign-in is renewed during the start.
        using var app = new TestApp(device.Path, online: true, beforeStart: () =>
        {
            Clock.UseVirtual(Begin.AddHours(hour - clockBehindHours));
            // Evaluated anew at each call, so the service's time moves along with the device's and
            // stays ahead of it by the given hours.
            service.Clock.Follows = () => Clock.UtcNow.AddHours(clockBehindHours);
            EventQueue.CreateEventRegistry().RegisterEventHandler<TokenLoginResponseEvent>(_ => Clock.Advance(signInTakesHours * 3600));
        });
        // The limit runs on the virtual clock and has to cover the jump too: a sign-in of two
        // hours gives 60 + 7200 seconds.
        app.UntilShown<BrowseActivity>(withinSeconds: 60 + signInTakesHours * 3600);
        use(app);
        app.Close();
        // Scripted replies last for one start; the next device meets the real service again.
        Script.Clear();
    }
}
