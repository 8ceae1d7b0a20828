/*
 * Plays the application against a scripted learning system that speaks the AICC commands GetParam,
 * PutParam and ExitAU, and checks which requests leave, in what order, and what the learner sees.
 * The script reads `answers`, `destination` and `stored` at every call, so a test can change the
 * system's replies while the application runs. Launched hands over the link at the start, Open
 * sends it to a running application; both set HttpTransfer.Web before the start. Play clicks
 * through a whole game, Finish only sends the event of one. Commands and Reports read the recorded
 * calls back.
 */
using System.Globalization;
using System.Net;
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.activities.splash;
using Norvi.app.events.game;
using Norvi.app.topics;
using Norvi.app.ui;
using Norvi.app.ui.activities;
using Norvi.app.ui.localization;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Games;
using Norvi.Tests.Hosting;
using Norvi.util.aicc;
using Norvi.util.eventsystem;
using Norvi.util.web;

namespace Norvi.Tests.Accounts;

[Collection(ApplicationTests.Name)]
public sealed class ManagedSessionTests
{
    private const string Ended = "Your session has already ended.";

    private static readonly WebAnswer Fine = WebAnswer.Json("error=0");
    /// <summary>
    /// An answer after 1000 seconds lies far beyond the longest limit written here, 22 seconds, so
    /// for these tests it never comes.
    /// </summary>
    private static readonly WebAnswer Silence = Fine with { AfterSeconds = 1000 };

    private readonly ScriptedWeb system;

    /// <summary>The lesson that the system names, and the scores that it has of it.</summary>
    private string destination = "animals|va|3", stored = "";

    /// <summary>What the system answers to a command in place of its agreement.</summary>
    private readonly Dictionary<string, WebAnswer> answers = [];

    /// <summary>
    /// An entry in `answers` wins over the agreement. The student's name is the same s3cret that
    /// the link carries, so one search of the log covers the name, the key and the session id. The
    /// stored scores are URL-encoded because they contain &amp; and = themselves.
    /// </summary>
    public ManagedSessionTests() => system = new ScriptedWeb
    {
        Script = call => answers.GetValueOrDefault(Field(call, "command"))
            ?? WebAnswer.Json($"error=0\n[Core]\nstudent_name=s3cret\n[Core_Vendor]\ndest={destination}\n[Core_Lesson]\ngame_status={WebUtility.UrlEncode(stored)}"),
    };

    /// <summary>
    /// The range drops the seven characters "s3cret" plus blank that Link puts before the id, so
    /// session "two" reads "GetParam two". An empty id leaves a blank at the end, which Trim
    /// removes. A call with a shorter session id would throw here.
    /// </summary>
    private IEnumerable<string> Commands => system.Calls.Select(call => $"{Field(call, "command")} {Field(call, "session_id")[7..]}".Trim());

    /// <summary>
    /// Field gives an empty text for commands without aicc_data, so only the score reports remain.
    /// </summary>
    private IEnumerable<string> Reports => system.Calls.Select(call => Field(call, "aicc_data")).Where(data => data.Length > 0);

    private static TopicKioskLayout Kiosk => (TopicKioskLayout)ActivityManager.CurrentLayout!;

    [Fact]
    public void Two_games_and_the_finish_button_are_told_in_order_and_in_no_locale()
    {
        // German writes a decimal comma. The expected posts below have points, so a number
        // formatted by the current culture would fail the comparison.
        CultureInfo.CurrentCulture = new CultureInfo("de-DE");
        using var run = Open("&aicc_proxy_forward_url=https%3A%2F%2Fproxy.test%2F");
        var app = run.App;
        Assert.Equal(app["game-PhrasePractice"], Focus.Current!.FindUp<BrowserIconActivity>()!.Object);
        Play(run, GameType.EasyGame);
        // The second report is still unanswered when Play returns after its last second. The ring
        // must show the new score without waiting for it, and the end must wait: ExitAU comes
        // after this PutParam although the finish button is clicked meanwhile.
        answers["PutParam"] = Fine with { AfterSeconds = 6 };
        Play(run, GameType.HardGame);
        Assert.Equal(1, Ring(app, GameType.HardGame));
        Assert.True(app.Sees("French") && app.Sees("Animals") && app.Sees("Finish Session"));
        Assert.Equal("PutParam", Commands.Last());
        app.Click("m_FinishButton");
        app.Until(() => app.Ended, withinSeconds: 8);

        // Whole texts are compared, so the order of the fields counts, with the data between
        // version and proxy address. The "+" is the blank at the end of the session id.
        static string Post(string command, string data = "") =>
            $"command={command}&session_id=s3cret+&version=4.0{data}&aicc_proxy_forward_url=https%3a%2f%2fproxy.test%2f";
        // The game status is encoded twice, once as a value of its own and once as part of the
        // form: %253f becomes %3f and then "?". Decoded it reads "?1=0.000000&2=1.000000&...",
        // where 2 is the easy game and 4 the hard one.
        static string Scores(string score, int hard) =>
            $"&aicc_data=%5bcore%5d%0alesson_location%0alesson_status%3dincomplete%0ascore%3d{score}%0atime%0a%5bcore_lesson%5d%0agame_status%3d"
            + $"%253f1%253d0.000000%25262%253d1.000000%25263%253d0.000000%25264%253d{hard}.000000%25265%253d0.000000%25266%253d0.000000%2526%0a";
        // The easy game is worth 30 of 330 points and the hard one 50, hence 30/3.3 = 9.09 and
        // 80/3.3 = 24.24. The second and third GetParam belong to the opening of the two games.
        Assert.Equal(
            [Post("GetParam"), Post("GetParam"), Post("PutParam", Scores("9.09", 0)), Post("GetParam"), Post("PutParam", Scores("24.24", 1)), Post("ExitAU")],
            system.Calls.Select(call => call.Text));
        Assert.All(system.Calls, call => Assert.Equal("application/x-www-form-urlencoded", call.Headers["Content-Type"]));
        Assert.DoesNotContain(app.Entries, entry => entry.Message.Contains("s3cret"));
        Assert.Empty(app.Faults);
    }

    [Fact]
    public void Reports_leave_one_at_a_time_and_the_end_follows_another_try_of_the_last()
    {
        using var run = Open();
        // Each report fails after two seconds. After one second only the first has left, after
        // three the second, and ExitAU waits until the third has been tried as well.
        answers["PutParam"] = WebAnswer.NoConnection with { AfterSeconds = 2 };
        Finish(GameType.EasyGame, 1);
        Finish(GameType.HardGame, 1);
        // The weaker second result must not lower the first: the sum below still counts the full
        // 50 for the hard game. The Spanish and the fooddrink results after it belong to other
        // lessons than the one the system named.
        Finish(GameType.HardGame, .5f);
        Finish(GameType.MemoryGame, 1, Language.Spanish);
        Finish(GameType.MemoryGame, 1, topic: "fooddrink");
        EventQueue.SendEvent(new GameFinishedEvent(GameRun.TopicOf(GameType.MemoryGame), GameType.MemoryGame, false, ScoreSheet.GetSheet(1)));
        EventQueue.SendEvent(new AnswerGivenEvent(Language.French, eActivityType.va, "animals", GameType.RecallGame, "cat", true, false, .1f));
        run.App.Press(Key.Escape);
        run.App.Host.Send(new CloseRequested());
        run.App.Pass(1);
        Assert.Equal(["GetParam", "PutParam"], Commands);
        run.App.Pass(2);
        Assert.Equal(["GetParam", "PutParam", "PutParam"], Commands);
        run.App.Until(() => run.App.Ended, withinSeconds: 4);
        Assert.Equal(["GetParam", "PutParam", "PutParam", "PutParam", "ExitAU"], Commands);
        // 89/3.3 = 26.97. The last report carries the whole sum, not just the game that came last.
        Assert.Contains($"score={(30 + 50 + 9) / 3.3:F2}\n", Reports.Last());
    }

    /// <summary>
    /// Values are held between 0 and 1, so 1.7 becomes 1 and -1 becomes 0. A decimal comma is read
    /// too (0%2c25 is .25), while NaN, Infinity and plain words give 0. Of the repeated key 2 the 1
    /// stays, not the later 0, and the leading "?" may be missing.
    /// </summary>
    [Theory]
    [InlineData("?2=0.5&4=1.7&3=-1&", .5f, 1, 0)]
    [InlineData("?2=0%2c25&4=NaN&3=Infinity", .25f, 0, 0)]
    [InlineData("2=1&2=0&4=much&3=%&12=1", 1, 0, 0)]
    public void A_session_that_was_not_ended_shows_its_rings_again(string status, float easy, float hard, float speaking)
    {
        stored = status;
        using var run = Open();
        Assert.Equal((easy, hard, speaking), (Ring(run.App, GameType.EasyGame), Ring(run.App, GameType.HardGame), Kiosk.GetScore(GameType.SpeakingGame)));
        Assert.Equal(0, Kiosk.GetScore(GameType.QuizGame));
    }

    /// <summary>
    /// The parts are topic, activity type, language and, optionally, the language of the interface.
    /// Type and language may be numbers or names, blanks around them are ignored, as is a fifth
    /// part. An unusable fourth part falls back to English here. Too few parts, an empty topic,
    /// other capitals, a type that does not fit the topic or an unknown language end the launch.
    /// </summary>
    [Theory]
    [InlineData("animals|va|3", "animals French British_English")]
    [InlineData("animals|1| 003 |004|more", "animals French German")]
    [InlineData("shoppingvideo|vpa|Spanish|nonsense", "shoppingvideo Spanish British_English")]
    [InlineData("animals|va", null)]
    [InlineData("|va|3", null)]
    [InlineData("Animals|va|3", null)]
    [InlineData("animals|vpa|3", null)]
    [InlineData("animals|xyz|3", null)]
    [InlineData("animals|va|999", null)]
    public void The_destination_names_the_lesson_or_ends_the_launch(string named, string? lesson)
    {
        destination = named;
        // Fixes the interface language for the cases that name none, so the result does not depend
        // on the machine.
        CultureInfo.CurrentUICulture = new CultureInfo("en-GB");
        using var app = Launched();
        if (lesson is null)
        {
            AssertFailure(app);
            // The system had already agreed to the session, so a launch that fails afterwards must
            // still give it back.
            Assert.Equal(["GetParam", "ExitAU"], Commands);
            return;
        }
        app.UntilShown<TopicKioskActivity>();
        Assert.Equal(lesson, $"{Kiosk.Topic!.TopicCode} {Kiosk.Language} {GUILang.CurrentLanguage}");
        Assert.Equal(((long)GUILang.CurrentLanguage, true), (UserDataManager.UserProfileData.LanguageEnum, UserDataManager.IsLanguageKioskMode));
        Assert.Equal(lesson.EndsWith("English"), app.Sees("Finish Session"));
        Assert.Equal(named.Contains("vpa") ? 5 : 6, Scene.Root.FindAll<BrowserIconActivity>().Count());
    }

    /// <summary>
    /// The last case has a usable address, and the proxy alone is enough to refuse the link. The
    /// application then starts as it would without one.
    /// </summary>
    [Theory]
    [InlineData("file%3A%2F%2F%2Fetc%2Fpasswd", "")]
    [InlineData("lms.test", "")]
    [InlineData("http%3A%2F%2Flms.test", "javascript%3Aalert(1)")]
    public void Nothing_is_posted_for_an_address_that_is_not_on_the_web(string address, string proxy)
    {
        using var app = Launched($"?aicc_url={address}&aicc_sid=one&aicc_proxy_forward_url={proxy}");
        app.UntilShown<BrowseActivity>();
        Assert.Empty(system.Calls);
    }

    [Fact]
    public void A_quiz_without_a_mistake_passes_its_lesson_for_good()
    {
        destination = "quizone|va|3";
        using var run = Open();
        Assert.Single(Scene.Root.FindAll<BrowserIconActivity>());
        Play(run, GameType.QuizGame);
        // A later result of one half must not take the pass back: both reports say passed and
        // 100.00. The score is measured by the quiz alone, as the kiosk of this topic has no other
        // game.
        Finish(GameType.QuizGame, .5f, topic: "quizone");
        run.App.Pass(1);
        Assert.Equal(2, Reports.Count());
        Assert.All(Reports, report => Assert.Contains("lesson_status=passed\nscore=100.00\n", report));
    }

    [Fact]
    public void The_same_link_leads_back_and_another_ends_the_session_first()
    {
        using var run = Open();
        var first = ManagedSession.Current!;
        // Changing to another session ends the first one, but must not raise the event that would
        // close the program.
        first.OnExit += _ => Assert.Fail("The program would close.");
        foreach (var id in (string[])["", "two"])
        {
            // Both rounds leave in the middle of a game, so no PutParam is expected for the first
            // session. The round with the empty id repeats the same link and causes no GetParam of
            // its own; the three in the list are the launch and two opened games.
            run.App.Click("game-EasyGame");
            run.PressStart();
            run.PickRight();
            run.App.Host.Send(new LinkForwarded(Link(id)));
            run.App.UntilShown<TopicKioskActivity>();
            run.App.Pass(1);
            Assert.Equal(id == "", ManagedSession.Current == first);
        }
        Finish(GameType.EasyGame, 1);
        run.App.Host.Send(new FocusChanged(true));
        run.App.Pass(1);
        Assert.Equal(["GetParam", "GetParam", "GetParam", "ExitAU", "GetParam two", "PutParam two"], Commands);
        Assert.Empty(run.App.Faults);
    }

    [Fact]
    public void A_session_that_the_system_has_closed_says_so_and_is_not_ended_again()
    {
        using var run = Open();
        // Set only after Open, so the launch succeeds and the opening of a game is the first to
        // hear of the closed session. The game can still be played and reported, but closing sends
        // no ExitAU.
        answers["GetParam"] = WebAnswer.Json("error=1\nerror_text=Session was previously completed!");
        run.App.Click("game-EasyGame");
        run.App.Until(() => run.App.Sees(Ended));
        run.App.Pass(1);
        run.App.Click("m_ButtonA");
        run.PressStart();
        run.PlayToTheEnd();
        run.App.Close();
        Assert.Equal(["GetParam", "GetParam", "PutParam"], Commands);
    }

    [Fact]
    public void A_system_that_never_answers_fails_the_launch()
    {
        answers["GetParam"] = Silence;
        using var app = Launched();
        AssertFailure(app);
        // Nothing was agreed, so there is neither a second attempt nor an ExitAU.
        Assert.Equal(["GetParam"], Commands);
    }

    [Fact]
    public void Without_a_catalogue_the_launch_fails_and_its_attempt_is_ended()
    {
        using var resources = new TemporaryFolder();
        using var app = new TestApp(beforeStart: () =>
        {
            HttpTransfer.Web = system;
            Launch.Read([Link()]);
            // Must come before the next line, because it links the files of the folder that is
            // then replaced, leaving out the catalogue.
            resources.LinkTo(Resources.Folder, except: CatalogueFiles.EMBEDDED_CORE_DATA_RESOURCE);
            Resources.Folder = resources.Path;
        });
        app.Until(() => app.Sees(Ended));
        Assert.Equal(["GetParam", "ExitAU"], Commands);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_system_that_falls_silent_does_not_keep_the_program_open(bool byFinishing)
    {
        using var run = Open();
        answers["PutParam"] = answers["ExitAU"] = Silence;
        Finish(GameType.EasyGame, 1);
        if (byFinishing) run.App.Click("m_FinishButton");
        else run.App.Host.Send(new CloseRequested());
        // After seven seconds the program still waits behind the loading screen, and at most three
        // later it gives up, though the report and the ExitAU would take 1000 each.
        run.App.Pass(7);
        Assert.True(LayoutManager.IsLoading && !run.App.Ended);
        run.App.Until(() => run.App.Ended, withinSeconds: 3);
    }

    [Fact]
    public void Where_the_program_cannot_close_itself_it_sends_the_learner_back()
    {
        using var run = Open();
        // Changed after the kiosk is up, so only the finish meets the other platform.
        Device.Facts = Device.Facts with { Platform = DevicePlatform.Other };
        run.App.Click("m_FinishButton");
        run.App.Until(() => run.App.Sees("Session finished") && run.App.Sees("Please return to the course website.") && !LayoutManager.IsLoading);
        run.App.Press(Key.Escape);
        run.App.Until(() => run.App.Ended, withinSeconds: 1);
    }

    [Fact]
    public void A_lesson_that_cannot_be_had_says_so_and_leads_back_to_the_kiosk()
    {
        using var app = Launched(shipped: BareContent.Folder);
        app.UntilShown<TopicKioskActivity>();
        app.Pass(1);
        app.Click("game-EasyGame");
        app.Until(() => ModalManager.IsDisplayingModal);
        app.Pass(1);
        app.Click("m_ButtonA");
        app.UntilShown<TopicKioskActivity>();
    }

    private static string Link(string id = "") => $"norvione://?aicc_url=http%3A%2F%2Flms.test%2Faicc%3Fkey%3Ds3cret&aicc_sid=s3cret+{id}";

    private static string Field(WebCall call, string name) => URLArguments.ParseQuery(call.Text).TryGetValue(name, out var value) ? value : "";

    /// <summary>
    /// The defaults match the default destination, animals|va|3. Another language or topic makes a
    /// result that does not belong to the session.
    /// </summary>
    private static void Finish(GameType game, float score, Language language = Language.French, string topic = "animals") =>
        EventQueue.SendEvent(new GameFinishedEvent(new TopicContext(eActivityType.va, topic, language), game, true, ScoreSheet.GetSheet(score)));

    /// <summary>
    /// Reads the ring as it is drawn, not the score behind it, and throws unless the icon has
    /// exactly one.
    /// </summary>
    private static float Ring(TestApp app, GameType game) => app[$"game-{game}"].Descendants("m_ProgressFillRing").Single().Get<Ring>()!.Amount;

    /// <summary>From the kiosk through a game without a mistake, and back.</summary>
    private static void Play(GameRun run, GameType game)
    {
        run.App.Click($"game-{game}");
        run.PressStart();
        run.PlayToTheEnd();
        run.GoBack();
        run.App.UntilShown<TopicKioskActivity>();
        run.App.Pass(1);
    }

    /// <summary>The launch has ended, once, on the screen whose button leads home.</summary>
    private static void AssertFailure(TestApp app)
    {
        app.Until(() => app.Sees(Ended) && !LayoutManager.IsLoading, withinSeconds: 22);
        Assert.Null(ManagedSession.Current);
        app.Click("Button");
        app.UntilShown<BrowseActivity>();
        // Counted over the whole run, so one more detour through the splash screen would exceed
        // the 2.
        Assert.Equal(2, app.Entries.Count(entry => entry.Message == $"Switching to {nameof(SplashActivity)}"));
    }

    private TestApp Launched(string? link = null, string? shipped = null) => new(shipped: shipped, beforeStart: () =>
    {
        HttpTransfer.Web = system;
        Launch.Read([link ?? Link()]);
    });

    /// <summary>Sends the link to an application that runs.</summary>
    private GameRun Open(string furtherKeys = "")
    {
        var run = new GameRun(new TestApp(beforeStart: () => HttpTransfer.Web = system));
        // The further keys are appended as they are, so they must begin with & and be encoded
        // already.
        run.App.Host.Send(new LinkForwarded(Link() + furtherKeys));
        run.App.UntilShown<TopicKioskActivity>();
        run.App.Pass(1);
        return run;
    }
}
