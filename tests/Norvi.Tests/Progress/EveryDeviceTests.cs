/*
 * Drives the whole application through a series of runs in device folders against one running
 * service, and checks that what a learner did arrives everywhere. The table Works holds, for each
 * kind of work, the actions of each stage and the texts expected at the end. Use starts the
 * application on a folder with a clock of its own, hands it to a lambda and closes it, so a
 * learner's work passes from run to run through the folder and the service. The actions call
 * static managers and so act on whichever application is running, which makes the order of the
 * runs part of each scenario.
 */
using Norvi.api;
using Norvi.app.achievements;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.events;
using Norvi.app.events.game;
using Norvi.app.events.login;
using Norvi.app.topics;
using Norvi.app.ui;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.Tests.Service;
using Norvi.Tests.Settings;
using Norvi.util.eventsystem;
using static Norvi.shared.models.Language;

namespace Norvi.Tests.Progress;

/// <summary>
/// Two learners and a guest at two devices, and the real service between them. Ada begins on the laptop and signs in on the desktop
/// too. Then she goes on on both, on the laptop without a network, while a guest and Ben use the desktop as well.
/// </summary>
[Collection(ApplicationTests.Name)]
public sealed class EveryDeviceTests : IAsyncLifetime
{
    /// <summary>
    /// Hour zero of each scenario. Use adds the hour of the run and the device's error to it, so
    /// nothing depends on the real date.
    /// </summary>
    private static readonly DateTime Begin = new(2026, 3, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// The same topic that Answer and Finish take by default, so the scores read with this key are
    /// those the actions have written.
    /// </summary>
    private static readonly ActivityKey Topic = new(French, eActivityType.va, "animals");

    /// <summary>A line for each kind of work. What it shows is compared after everything has been everywhere.</summary>
    private static readonly Work[] Works =
    [
        new("phrase book")
        {
            // Toggling depends on what is there. From "a b c" the laptop's codes remove a, add l,
            // and take b out and in again, which leaves "c l b". The desktop's leave "a b d".
            // Merged, a and c are gone and "l b d" is left, and Last then puts c at the end.
            First = () => Toggle("a b c"),
            OnLaptop = () => Toggle("a l b b"),
            OnDesktop = () => Toggle("c d"),
            // What both have removed and one has saved again is there.
            Last = () => Toggle("c"),
            Shown = () => string.Join(' ', UserDataManager.PhraseBook.GetPhraseBookForUser(French).Select(row => row.PhraseCode)),
            Begun = "a b c",
            Complete = "l b d c",
        },
        new("practice")
        {
            First = () => Answer(GameType.PhrasePractice, "a+ b+"),
            OnLaptop = () => Answer(GameType.PhrasePractice, "a- l+"),
            OnDesktop = () => Answer(GameType.PhrasePractice, "b- d+"),
            Last = () => Answer(GameType.PhrasePractice, "b+"),
            Shown = () => Sorted(UserAnswersManager.GetPracticedPhrases(French, eActivityType.va, "animals")),
            Begun = "a b",
            Complete = "b d l",
        },
        new("recall")
        {
            First = () => Answer(GameType.RecallGame, "a+ b+"),
            OnLaptop = () => Answer(GameType.RecallGame, "l+"),
            OnDesktop = () => UserAnswersManager.ClearRecalledPhrases(French, eActivityType.va, "animals"),
            Last = () => Answer(GameType.RecallGame, "z+"),
            Shown = () => Sorted(UserAnswersManager.GetRecalledPhrases(French, eActivityType.va, "animals")),
            Begun = "a b",
            Complete = "l z",
        },
        new("answers")
        {
            First = () => Answer(GameType.EasyGame, "x+ y-"),
            OnLaptop = () => Answer(GameType.EasyGame, "x+ x+"),
            OnDesktop = () => Answer(GameType.EasyGame, "x- y-"),
            Last = () => Answer(GameType.EasyGame, "x+"),
            Shown = () => $"{Count(correct: true)}:{Count(correct: false)}",
            Begun = "1:1",
            Complete = "4:3",
        },
        new("games")
        {
            First = () => Finish(GameType.EasyGame, .5f),
            OnLaptop = () => Finish(GameType.EasyGame, .8f),
            OnDesktop = () => Finish(GameType.HardGame, .6f),
            Last = () => Finish(GameType.EasyGame, .1f),
            Shown = () => string.Join(' ', new[] { GameType.EasyGame, GameType.HardGame }.Select(game => UserScoresManager.GetGamePointScore(Topic, game))),
            Begun = "15 0",
            Complete = "24 30",
        },
        new("medals")
        {
            First = () => Finish(GameType.MemoryGame, 1, "spain"),
            OnLaptop = () => Answer(GameType.EasyGame, string.Concat(Enumerable.Repeat("s+ ", 15)) + "s-", "spain"),
            OnDesktop = () => Answer(GameType.EasyGame, "t- t- t- t- t- t+", "spain"),
            Last = () => { },
            Shown = () => string.Join(' ', AchievementManager.Instance.GetAchievements(French).Where(medal => medal.Completed).Select(medal => medal.ID)),
            Begun = "1 101 115",
            Complete = "1 8 11 101 113 114 115",
        },
    ];

    /// <summary>
    /// The folders stand for the disks of the devices. They outlive the single runs, so what one
    /// run has stored the next one on that device finds.
    /// </summary>
    private readonly TemporaryFolder laptop = new();
    private readonly TemporaryFolder desktop = new();
    /// <summary>
    /// Set in InitializeAsync, which xUnit awaits before the test. As xUnit makes a new instance
    /// for each row of data, each row has its own service and empty folders.
    /// </summary>
    private RunningService service = null!;
    /// <summary>
    /// Stays at zero for both devices unless a test sets it before its first call of Use.
    /// </summary>
    private (int Laptop, int Desktop) hoursAhead;

    public async ValueTask InitializeAsync() => service = await RunningService.Start(BareContent.Folder);

    /// <summary>
    /// The service is stopped before the folders are deleted.
    /// </summary>
    public async ValueTask DisposeAsync()
    {
        await service.DisposeAsync();
        laptop.Dispose();
        desktop.Dispose();
    }

    /// <summary>The hours by which the clocks are ahead of the service's.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(3, 0)]
    [InlineData(-3, 0)]
    [InlineData(0, 3)]
    [InlineData(0, -3)]
    public void Nothing_is_missing_anywhere_and_nothing_removed_comes_back(int laptopAhead, int desktopAhead)
    {
        // Has to come before the first Use, which reads it to set the clocks.
        hoursAhead = (laptopAhead, desktopAhead);
        // Built in the same form as Shown, so that a failure names the kind of work that differs.
        var begun = Works.Select(work => $"{work.Name}: {work.Begun}").ToArray();
        var complete = Works.Select(work => $"{work.Name}: {work.Complete}").ToArray();

        Use(laptop, 0, app =>
        {
            SignUp(app, "ada");
            Do(app, work => work.First);
        });
        // The desktop's folder is still empty, so what is shown here can only have come through
        // the service.
        Use(desktop, 1, app =>
        {
            SignIn(app, "ada");
            Assert.Equal(begun, Shown);
        });
        // Without a network Ada's changes stay in the laptop's folder until its run at hour 5. The
        // desktop makes its own at hour 3 without knowing of them.
        Use(laptop, 2, app => Do(app, work => work.OnLaptop), isOnline: false);
        Use(desktop, 3, app => Do(app, work => work.OnDesktop));
        Use(desktop, 4, app =>
        {
            // Turns the desktop over to a guest, who does the same work as Ada did on the laptop.
            // Ben then signs up in the same run and must show his own beginnings only, with
            // nothing of the guest's or of Ada's.
            UserDataManager.ClearLastLoggedIn(storeEmail: false);
            Do(app, work => work.OnLaptop);
            SignUp(app, "ben");
            Do(app, work => work.First);
            Assert.Equal(begun, Shown);
        });
        // A window that was open all the time knows nothing of the others when it saves.
        Use(laptop, 5, app => app.Pass(3));
        // By now the laptop has been online at hour 5, so Last is done on top of the work of both
        // devices.
        Use(desktop, 6, app =>
        {
            SignIn(app, "ada");
            Do(app, work => work.Last);
        });
        // Nobody signs in here: Ada is still signed in on the laptop, and the start of the run
        // alone has to fetch what the desktop did last.
        Use(laptop, 7, _ => Assert.Equal(complete, Shown));
        Use(desktop, 8, _ => Assert.Equal(complete, Shown));
        // A device with no past and a correct clock. Both learners sign in one after the other, so
        // the second must not see what the first has left in the same folder.
        using var third = new TemporaryFolder();
        Use(third, 9, app =>
        {
            SignIn(app, "ada");
            Assert.Equal(complete, Shown);
            SignIn(app, "ben");
            Assert.Equal(begun, Shown);
        });
    }

    /// <summary>The learner signs out on the laptop, where nothing has got through for a while and nothing else would send it.</summary>
    /// <param name="network">As it is at that moment. If nothing gets through then either, the next sign-in there makes up for it.</param>
    [Theory]
    [InlineData("back")]
    [InlineData("away")]
    [InlineData("silent")]
    public void Signing_out_sends_first_what_waits(string network)
    {
        string[] shown = [];
        Use(laptop, 0, app =>
        {
            SignUp(app, "ada");
            Do(app, work => work.First);
            app.OpenSettings();
            // From here on the work waits on the laptop, while all that came before has had the
            // real service.
            HttpTransfer.Web = new ScriptedWeb();
            Do(app, work => work.OnLaptop);
            UserDataManager.ChangeName("Augusta", "King");
            app.Settle();
            ModalManager.ClearAll();
            // Taken before signing out, as afterwards the managers no longer show Ada's work.
            shown = Shown;
            if (network == "back") HttpTransfer.Web = new NetworkWeb(HttpClient.DefaultProxy);
            // Each request fails only after 30 seconds, but the page has to appear within 12.
            // Signing out may therefore wait for a while, but not until the request ends.
            if (network == "silent") HttpTransfer.Web = new ScriptedWeb { Script = _ => WebAnswer.NoConnection with { AfterSeconds = 30 } };
            app.Click("signOutButton");
            app.UntilShown<BrowseActivity>(withinSeconds: network == "silent" ? 12 : 2);
            Assert.False(UserDataManager.HasLocalProfile);
        });
        // If nothing got through, the work is still on the laptop alone, and signing in there has
        // to send it before the desktop can show it. With the network back this run is left out,
        // so that the desktop proves that signing out has sent everything.
        if (network != "back") Use(laptop, 1, ExpectAll);
        Use(desktop, 2, ExpectAll);

        void ExpectAll(TestApp app)
        {
            SignIn(app, "ada");
            // SignIn waits for answers and scores but not for the profile, which the changed name
            // is read from.
            app.Await(UserProfile.LoadProfile(UserDataManager.GetToken()));
            Assert.Equal(shown, Shown);
            Assert.Equal("Augusta", UserDataManager.UserProfileData.FirstName);
            app.Pass(1);
        }
    }

    /// <summary>
    /// Evaluated anew at each use, against the application that is running at that moment.
    /// </summary>
    private static string[] Shown => [.. Works.Select(work => $"{work.Name}: {work.Shown()}")];

    /// <summary>
    /// Runs one stage of all kinds of work in the order of the table, and lets time pass after each
    /// so that what it has set off can go on.
    /// </summary>
    private static void Do(TestApp app, Func<Work, Action> part)
    {
        foreach (var work in Works)
        {
            part(work)();
            app.Pass(1);
        }
    }

    /// <summary>As the page for it does: without a catalogue of their own nobody stays signed in.</summary>
    private static void SignUp(TestApp app, string name)
    {
        UserAccount.CreateUser(name, $"{name}@example.com", "secret pass", British_English, verified: false);
        // CreateUser gives nothing to wait for, so the profile on the device tells that the
        // account is there.
        app.Until(() => UserDataManager.HasLocalProfile);
        app.Await(TopicManager.LoadCoreData(forceReload: false));
        app.Pass(2);
    }

    /// <summary>As the page for it does.</summary>
    private static void SignIn(TestApp app, string name)
    {
        // Has to exist before the request is made, or the response could come before anyone
        // listens for it.
        using var answer = new WaitUntilNext<LoginResponseEvent>();
        UserAccount.AuthenticateUser($"{name}@example.com", "secret pass");
        app.Await(answer.Task);
        app.Await(UserAnswersManager.LoadUserAnswers());
        app.Await(UserScoresManager.TrySyncScores());
        app.Pass(2);
    }

    /// <summary>
    /// A code that is not in the book is added and one that is there is removed, so the same call
    /// twice changes at most the order.
    /// </summary>
    private static void Toggle(string codes)
    {
        foreach (var code in codes.Split(' '))
            UserDataManager.PhraseBook.AddOrRemoveFromPhraseBook(British_English, French, code, "animals", "va", "the " + code, "le " + code, "");
    }

    /// <summary>Each phrase with a plus for a right answer, or a minus for a wrong one. Then the learner leaves the game.</summary>
    private static void Answer(GameType game, string answers, string topic = "animals")
    {
        // The last character of each part is the sign and the rest the phrase: "a- l+" is a wrong
        // answer for a and a right one for l. The separate topic "spain" keeps the answers for
        // medals out of the counts for "animals".
        AchievementManager.Instance.SetLanguage(French);
        foreach (var answer in answers.Split(' '))
            EventQueue.SendEvent(new AnswerGivenEvent(French, eActivityType.va, topic, game, answer[..^1], answer[^1] == '+', false));
        // Says that the game was left and not finished, with an empty score sheet. Only after the
        // answers are sent are medals and answers synchronised.
        var left = new GameFinishedEvent(new ActivityKey(French, eActivityType.va, topic), game, false, ScoreSheet.Empty);
        AchievementManager.Instance.SyncAchievements(left);
        UserAnswersManager.SyncUserAnswers();
    }

    /// <summary>
    /// Reports a finished game with a score between 0 and 1. For the easy game .5 shows as 15 and
    /// .8 as 24, and the later .1 leaves the 24, as the best result counts.
    /// </summary>
    private static void Finish(GameType game, float score, string topic = "animals")
    {
        AchievementManager.Instance.SetLanguage(French);
        var finished = new GameFinishedEvent(new ActivityKey(French, eActivityType.va, topic), game, true, ScoreSheet.GetSheet(score));
        AchievementManager.Instance.SyncAchievements(finished);
        UserScoresManager.WriteUserScores(finished);
    }

    /// <summary>
    /// Other kinds of work answer phrases of the same topic, so only x and y are counted. Over all
    /// stages x is right 1 + 2 + 1 = 4 times, and x and y are wrong 1 + 2 = 3 times, which gives
    /// "4:3".
    /// </summary>
    private static int Count(bool correct) => (correct
        ? UserAnswersManager.GetRightAnswerPhraseCounts(French, eActivityType.va, "animals")
        : UserAnswersManager.GetWrongAnswerPhraseCounts(French, eActivityType.va, "animals"))
        .Where(phrase => phrase.Key is "x" or "y").Sum(phrase => phrase.Value);

    /// <summary>
    /// Makes the text independent of the order in which the manager returns the phrases.
    /// </summary>
    private static string Sorted(IEnumerable<string> phrases) => string.Join(' ', phrases.Order());

    private void Use(TemporaryFolder device, int hour, Action<TestApp> use, bool isOnline = true)
    {
        // Devices are told apart by reference, and any but the two fields has a correct clock.
        var ahead = device == laptop ? hoursAhead.Laptop : device == desktop ? hoursAhead.Desktop : 0;
        service.Service.SetUp(device["service.json"]);
        using var app = new TestApp(device.Path, online: isOnline, beforeStart: () =>
        {
            // Both clocks are set before the start, so that loading at the start already runs on
            // them. The service takes the device's time less its error: with the laptop 3 hours
            // ahead, hour 2 is 05:00 there and 02:00 at the service.
            Clock.UseVirtual(Begin.AddHours(hour + ahead));
            service.Clock.Follows = () => Clock.UtcNow.AddHours(-ahead);
        });
        app.UntilShown<BrowseActivity>();
        // Gives the start time to load and synchronise before the test looks or acts.
        app.Pass(2);
        use(app);
        app.Close();
    }

    /// <summary>What a learner does in one respect, and what there is to see of it.</summary>
    private sealed record Work(string Name)
    {
        public required Action First { get; init; }
        /// <summary>
        /// Also done by the guest, and before signing out, so it must work on top of First as well
        /// as on an empty device.
        /// </summary>
        public required Action OnLaptop { get; init; }
        public required Action OnDesktop { get; init; }

        /// <summary>Once more on the desktop, after both have met.</summary>
        public required Action Last { get; init; }

        /// <summary>
        /// Must only read, as it is called several times in a scenario.
        /// </summary>
        public required Func<string> Shown { get; init; }

        /// <summary>What <see cref="First"/> alone shows.</summary>
        public required string Begun { get; init; }
        /// <summary>
        /// What is shown once First, OnLaptop, OnDesktop and Last have all been merged, whatever
        /// the clocks said.
        /// </summary>
        public required string Complete { get; init; }
    }
}
