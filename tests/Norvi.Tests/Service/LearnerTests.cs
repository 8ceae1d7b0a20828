/*
 * Follows a learner through the whole application, from signing up and playing to changing to
 * another device, against a service that runs in the same test process. Two temporary folders act
 * as two devices; Open points one of them at the service and starts the application there. User
 * data, answers and achievements sit in static managers, so a test closes the first device before
 * it opens the second, and what the second knows must have come from the service. Next and Until
 * turn the application's events and background work into something a test can wait for.
 */
using Norvi.api;
using Norvi.app.achievements;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.activities.score;
using Norvi.app.events;
using Norvi.app.events.api;
using Norvi.app.events.game;
using Norvi.app.events.login;
using Norvi.app.events.register;
using Norvi.app.topics;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.Service.Hosting;
using Norvi.shared.core;
using Norvi.shared.models;
using Norvi.Tests.Games;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using Norvi.util.webapi.controllers;
using static Norvi.shared.models.AuthenticateUserResponse;
using TopicCalls = Norvi.api.TopicCalls;

namespace Norvi.Tests.Service;

/// <summary>The whole application and the service, which talk over a real port of this machine.</summary>
[Collection(ApplicationTests.Name)]
public sealed class LearnerTests : IAsyncLifetime
{
    private const string Email = "ada@example.com";
    private const string Password = "secret pass";
    /// <summary>
    /// Names the topic whose answers and scores the tests look up after Play. It must be the one
    /// that GameRun plays.
    /// </summary>
    private static readonly ActivityKey Topic = new(Language.French, eActivityType.va, "animals");

    private readonly TemporaryFolder laptop = new();
    private readonly TemporaryFolder desktop = new();
    private readonly TopicFolder topics = new();
    /// <summary>
    /// Set by InitializeAsync, which xUnit awaits before each test.
    /// </summary>
    private RunningService service = null!;

    public async ValueTask InitializeAsync()
    {
        // The folder is filled before the service starts on it. Of the two topics, market is known
        // to the service only.
        topics.CopyShipped("va-animals-common", "va-animals-003-mp3");
        topics.WriteBundle("va-market-common-1", ("tea", "tea", "le thé"));
        topics.WriteBundle("va-market-003-mp3-1");
        topics.WriteCatalogue("market");
        service = await RunningService.Start(topics.Path);
    }

    public async ValueTask DisposeAsync()
    {
        // The service goes first, as it still uses the topics folder.
        await service.DisposeAsync();
        topics.Dispose();
        laptop.Dispose();
        desktop.Dispose();
    }

    [Fact]
    public void Progress_on_one_device_is_found_on_another()
    {
        using (var game = new GameRun(Open(laptop)))
        {
            Assert.Equal(CreateUserResponse.CreateUserErrorCode.Success, SignUp(game.App).ErrorCode);
            game.App.Await(UserProfile.LoadProfile(UserDataManager.GetToken()));
            UserDataManager.SetUIFontSize(UserProfileData.FontSizeSetting.xLarge);
            var score = Play(game);
            // A new account begins at 0, and the game itself earns 30 points. The achievements add
            // 20, which gives the balance of 50 that the other device waits for at the end.
            Assert.Equal((0, 30), (game.App.Await(score.PreviousPointBalance), game.App.Await(score.RedeemedPoints)));
            Assert.Equal(20, game.App.Await(score.Achievements!).Sum(achievement => achievement.PointsAwarded));
            game.App.Close();
        }

        using (var app = Open(desktop))
        {
            // The account was created with verified set to false, so signing in succeeds with this
            // code and not with plain success.
            Assert.Equal(AuthenticateUserErrorCode.SuccessButUserNotVerified, SignIn(app, Password));
            var reply = app.Await(UserAccount.AuthenticateToken(UserDataManager.GetToken()));
            // The reply to the token carries scores and answers, which are handed to their
            // managers here; without these calls the lookups below would find nothing.
            app.Await(UserScoresManager.PopulateScores(reply.UserData!.Scores));
            app.Await(UserAnswersManager.PopulateServerAnswers(reply.UserData.Answers));
            app.Await(UserProfile.LoadProfile(UserDataManager.GetToken()));

            Assert.Equal(1, UserScoresManager.GetGameScore(Topic, GameType.EasyGame));
            // One phrase for each of the ten rounds that Play answers rightly.
            Assert.Equal(10, KnownPhrases.Count());
            var profile = UserDataManager.UserProfileData;
            Assert.Equal(("Ada", Email, UserProfileData.FontSizeSetting.xLarge), (profile.FirstName, profile.Email, profile.CurrentFontSizeSetting));
            // The balance may arrive after the profile has loaded, so it is waited for and not
            // read once.
            app.Until(() => profile.PointBalance == 50);
        }
    }

    [Fact]
    public void A_guest_takes_the_answers_along_into_a_new_account()
    {
        using var game = new GameRun(Open(laptop));
        // A guest has no account to credit, so the same faultless game redeems nothing.
        Assert.Equal(0, game.App.Await(Play(game).RedeemedPoints));
        // Copied, because KnownPhrases asks the manager anew at each use and is empty once the
        // account exists.
        var played = KnownPhrases.ToArray();
        Assert.Equal(10, played.Length);
        SignUp(game.App);
        Assert.Empty(KnownPhrases);
        // Signing up alone leaves the guest's answers aside; this call moves them into the
        // account.
        game.App.Await(UserAnswersManager.TryMergeFreePlayAnswers());
        Assert.Equal(played, KnownPhrases);
        // The upload runs in the background, so the service is asked again until it holds the
        // record.
        game.App.Until(() => game.App.Await(UserAnswers.ReadUserAnswers(UserDataManager.GetToken())).Length == 1);
    }

    [Fact]
    public void A_guest_s_achievements_join_one_account_and_follow_it_to_another_device()
    {
        using (var game = new GameRun(Open(laptop)))
        {
            // The guest's game reports no achievements, although it counts towards them: the merge
            // below brings them into the account.
            Assert.Empty(game.App.Await(Play(game).Achievements!));
            SignUp(game.App);
            // An answer that the service has not heard of.
            AchievementManager.Instance.SetLanguage(Language.Italian);
            // Sent past the game, so no upload goes with it. This single right answer is what
            // earns the Italian medal expected on the other device.
            EventQueue.SendEvent(new AnswerGivenEvent(Language.Italian, Topic.ActivityType, "animals", GameType.EasyGame, "cat", true, false));
            game.App.Await(AchievementManager.Instance.MergeAchievementsAndStats(TestContext.Current.CancellationToken));
            // Only this medal is new in the second game. The other two French ones expected below
            // must therefore have come with the guest's game.
            Assert.Equal("On a Roll", Assert.Single(game.App.Await(Play(game).Achievements!)).Name);
            game.App.Pass(2);

            SignUp(game.App, "ben@example.com");
            game.App.Await(AchievementManager.Instance.MergeAchievementsAndStats(TestContext.Current.CancellationToken));
            // The guest's medals went to the first account, so a second account on the same device
            // must not receive them again.
            Assert.Empty(Earned(Language.French).Concat(Earned(Language.Italian)));
        }

        using var app = Open(desktop);
        SignIn(app, Password);
        // The medals are read only after the first exchange with the service; before that a fresh
        // device has none to show.
        app.Until(() => AchievementManager.Instance.LastStatsSyncTime is not null);
        Assert.Equal(["Liftoff", "On a Roll", "Top Marks"], Earned(Language.French));
        Assert.Equal(["Liftoff"], Earned(Language.Italian));

        static string[] Earned(Language language) =>
            [.. AchievementManager.Instance.GetAchievements(language).Where(medal => medal.Completed).Select(medal => medal.Name)];
    }

    [Fact]
    public void A_phrase_saved_as_the_window_closes_reaches_the_other_device_after_the_next_sign_in()
    {
        const string save = "phrases/save_user_phrasebook";
        using (var app = Open(laptop))
        {
            SignUp(app);
            app.Pass(1);
            // Makes the service drop the upload, so the phrase remains on the laptop alone when
            // the window closes.
            service.Service.Script[save] = new ScriptedReply { Drops = true };
            UserDataManager.PhraseBook.AddOrRemoveFromPhraseBook(Language.British_English, Language.French, "cat", "animals", "va", "cat", "le chat", "");
            app.Close();
        }
        // The script belongs to the service and outlives the application, so the entry must go
        // before the next attempt.
        service.Service.Script.Remove(save, out _);
        // The order matters: the laptop holds the unsent phrase and must sign in first, or the
        // desktop would have nothing to fetch.
        foreach (var device in new[] { laptop, desktop })
        {
            using var app = Open(device);
            SignIn(app, Password);
            app.Until(() => UserDataManager.PhraseBook.Contains(Language.French, "animals", "cat"));
            app.Pass(1);
        }
    }

    [Fact]
    public void A_topic_that_only_the_service_has_is_in_the_catalogue_and_arrives_whole()
    {
        using var app = Open(laptop);
        // The topic does not come with the application, so it appears only when the service's
        // catalogue has arrived.
        app.Until(() => TopicManager.GetTopic("market", eActivityType.va) is not null);
        var bundles = app.Await(TopicCalls.GetMediaLists(new TopicContext(eActivityType.va, "market", Language.French), new()));
        // One bundle common to all languages and one for French.
        Assert.Equal(2, bundles.Length);
        foreach (var bundle in bundles)
        {
            var body = Download(app, bundle.media_url!);
            Assert.Equal((bundle.file_size, bundle.media_digest), (body.Length, SHA1.GetSHA1Hash(body)));
        }
    }

    [Fact]
    public void A_forgotten_password_is_replaced_through_the_letter()
    {
        using var app = Open(laptop);
        SignUp(app);
        // Waits for the reply event, so the letter has been written by the time its link is taken
        // from the end of the list.
        Next<ForgotPasswordResponseEvent>(app, () => UserAccount.ForgotPassword(Email, Language.British_English));
        // The page is opened in a browser, for which the application's clock does not wait.
        using (Clock.Busy()) app.Await(service.Post(RunningService.LinkIn(service.Letters[^1]).PathAndQuery, ("password", "new secret")));
        // Both passwords are tried: the old one must have stopped working, and the new one must
        // work.
        Assert.Equal(AuthenticateUserErrorCode.PasswordMisMatch, SignIn(app, Password));
        Assert.Equal(AuthenticateUserErrorCode.SuccessButUserNotVerified, SignIn(app, "new secret"));
    }

    [Fact]
    public void A_phrase_is_found_heard_and_kept()
    {
        using var app = Open(laptop);
        SignUp(app);
        var token = UserDataManager.GetToken();
        var found = app.Await(TopicCalls.SearchPhrase("cat", Language.British_English, Language.French, Language.British_English)).SearchResults![0];
        Assert.Equal(("cat", "le chat"), (found.SourcePhrase, found.TargetPhrase));
        Assert.NotEmpty(Download(app, found.AssetUrl!.AudioUrlFemale!));

        // An account that has never saved a phrase book gets NotFound, not an empty book.
        Assert.Equal(PhraseBookErrorCode.NotFound, app.Await(TopicCalls.ReadUserPhraseBook(token)).ErrorCode);
        // The service has to return the text exactly as it was given.
        app.Await(TopicCalls.SaveUserPhraseBook(token, "cGhyYXNlcw=="));
        Assert.Equal("cGhyYXNlcw==", app.Await(TopicCalls.ReadUserPhraseBook(token)).SerializedJSON);
    }

    [Fact]
    public void A_message_that_was_read_does_not_come_back()
    {
        using var app = Open(laptop);
        SignUp(app);
        var message = Next<NotificationReceivedEvent>(app, Ask).NotificationItem;
        Assert.Equal("Welcome to Norvi", message.MessageTitleText);
        NotificationCalls.UpdateNotificationTimestamp(UserDataManager.GetToken(), message.AddedDate!.Value);
        // The update gives the test nothing to await, so the service's log tells when it has
        // succeeded. The lines are copied first because the service may add to them meanwhile.
        app.Until(() => service.Lines.ToArray().Any(line => line.Contains("notification/update_notification_last_read_time 200")));

        // This listener must be in place before the second request. That request is awaited
        // through the event for the whole list, as no single message is expected any more.
        using var another = new WaitUntilNext<NotificationReceivedEvent>();
        Next<AllNotificationsReceivedEvent>(app, Ask);
        Assert.False(another.Task.IsCompleted);

        static void Ask() => NotificationCalls.GetNotifications(UserDataManager.GetToken(), (long)Language.British_English, default);
    }

    private static IEnumerable<string> KnownPhrases =>
        UserAnswersManager.GetRightAnswerPhraseCounts(Topic.Language, Topic.ActivityType, Topic.TopicLongCode).Keys;

    /// <summary>Starts the application on a device, set up for the service.</summary>
    private TestApp Open(TemporaryFolder device)
    {
        // The settings must be in the folder before the application starts, since that is how it
        // learns the address and the keys.
        service.Service.SetUp(device["service.json"]);
        var app = new TestApp(device.Path, online: true);
        app.UntilShown<BrowseActivity>();
        return app;
    }

    private static T Next<T>(TestApp app, Action cause) where T : QueuedEvent
    {
        // The listener is created before the cause runs, or an event sent at once would be missed.
        using var next = new WaitUntilNext<T>();
        cause();
        return app.Await(next.Task);
    }

    /// <summary>
    /// Creates the account unverified, which is why later sign-ins answer
    /// SuccessButUserNotVerified. Whether it succeeded is left to the caller: the event carries the
    /// error code.
    /// </summary>
    private static RegisterResponseEvent SignUp(TestApp app, string email = Email) => Next<RegisterResponseEvent>(
        app, () => UserAccount.CreateUser("Ada", email, Password, Language.British_English, verified: false));

    private static AuthenticateUserErrorCode SignIn(TestApp app, string password) =>
        Next<LoginResponseEvent>(app, () => UserAccount.AuthenticateUser(Email, password)).ErrorCode;

    /// <summary>Plays a game without a mistake, click by click.</summary>
    private static ScoreLayout Play(GameRun game)
    {
        game.Start();
        game.PressStart();
        for (var round = 0; round < 10; round++) game.PickRight();
        // The layout is returned as soon as the score screen shows. Its points and achievements
        // are tasks that may still be running, so callers await them.
        return game.App.UntilShown<ScoreActivity>().ActivityLayout;
    }

    private static byte[] Download(TestApp app, string address)
    {
        byte[]? body = null;
        // The callback only stores the body. Until keeps the application going meanwhile, so the
        // request can complete; a reply without a response throws in the callback.
        var controller = new WebRequestController { RequestCompleted = (_, result) => body = result!.Response!.ResponseBody };
        controller.SendRequest(new Uri(address), null);
        app.Until(() => body is not null);
        return body!;
    }
}
