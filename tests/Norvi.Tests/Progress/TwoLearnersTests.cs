/*
 * Lets a guest, Anna and Ben use one device in turn and checks whose phrases are known, what goes
 * up under whose token and which files remain. Play sends the events of a finished game and starts
 * the synchronisation of scores and answers without awaiting it; time then moves through run.
 * Until GoOnline is called no replies are set up, which makes the first games offline ones. The
 * answer and score managers are static, so their state passes from one learner to the next within
 * a test.
 */
using System.Text.Json.Nodes;
using Norvi.api;
using Norvi.app.activities.game;
using Norvi.app.events.game;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using Norvi.util.json;
using static Norvi.Tests.Progress.LearnerFiles;

namespace Norvi.Tests.Progress;

/// <summary>Several people at one device: nobody loses progress, and nobody gets another's.</summary>
[Collection(ApplicationTests.Name)]
public sealed class TwoLearnersTests : IDisposable
{
    private readonly ServiceRun run = new();

    /// <summary>
    /// Touching both managers initialises them before the first event is sent, so that they don't
    /// miss it.
    /// </summary>
    public TwoLearnersTests() => _ = (UserScoresManager.LastSyncTime, UserAnswersManager.LastSyncTime);

    public void Dispose() => run.Dispose();

    [Fact]
    public void Who_plays_offline_and_leaves_finds_the_results_again()
    {
        Play("pk_guest");
        SignIn(Anna);
        Play("pk_anna");
        SignOut();
        // Anna's phrase has left with her, and the guest's is back from before her sign-in.
        Assert.Equal(["pk_guest"], KnownPhrases);

        GoOnline();
        SignIn(Ben);
        Assert.Empty(KnownPhrases);
        // Signing in alone doesn't hand over the guest's results; these two calls do.
        run.Await(UserAnswersManager.TryMergeFreePlayAnswers());
        run.Await(UserScoresManager.TryMergeFreePlayScores());
        Assert.Equal(["pk_guest"], KnownPhrases);
        Assert.Equal(["Ben: pk_guest"], Uploaded);
        SignOut();
        // The guest's answers now belong to Ben, so nothing is left for the next guest.
        Assert.Empty(KnownPhrases);

        SignIn(Anna);
        run.Await(UserScoresManager.TrySyncScores());
        run.Await(UserAnswersManager.LoadUserAnswers());
        Assert.Equal(["pk_anna"], KnownPhrases);
        // Anna's results waited in her own files through Ben's visit and go up under her token,
        // the score before the phrase.
        Assert.Equal(["Ben: pk_guest", "Anna: 0.5 in greetings", "Anna: pk_anna"], Uploaded);
    }

    /// <summary>The service takes its time; meanwhile somebody else has signed in, and perhaps the first learner's files were deleted.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_late_answer_reaches_the_learner_who_asked(bool hasFiles)
    {
        GoOnline(secondsToAnswer: 5);
        SignIn(Anna);
        Play("pk_anna");
        // With the half second in Play, 1.5 of the 5 seconds have passed, so the first reply is
        // still on its way when Anna leaves.
        run.Pass(1);
        UserDataManager.ClearLastLoggedIn(storeEmail: true);
        if (!hasFiles) run.Await(LocalDataHelper.ClearUserData(Anna));
        SignIn(Ben);
        // Long enough for a read and a following write of 5 seconds each.
        run.Pass(20);

        Assert.Empty(KnownPhrases);
        // Ben has synchronised nothing, so Anna's late reply must not give him a time.
        Assert.Equal((null, null), (UserScoresManager.LastSyncTime, UserAnswersManager.LastSyncTime));
        // If her files were deleted, the late reply must not create them again.
        Assert.Equal(hasFiles, LocalDataHelper.HasLocalData("scores.txt", Anna));
        Assert.Equal(hasFiles, LocalDataHelper.HasLocalData("answers.txt", Anna));
        // An empty list shows that the service's acceptance was recorded in Anna's file although
        // Ben was signed in by then.
        if (hasFiles) Assert.Contains("\"UnredeemedScores\":[]", Read("scores.txt", Anna));
    }

    private static IEnumerable<string> KnownPhrases =>
        UserAnswersManager.GetRightAnswerPhraseCounts(Language.French, eActivityType.va, "greetings").Keys;

    /// <summary>What has reached the service, and whose it was.</summary>
    private IEnumerable<string> Uploaded =>
        from call in run.Calls
        where call.Address.AbsolutePath is "/userScores/write_user_scores" or "/userAnswers/save_user_answers_multiple"
        from item in JsonNode.Parse(call.Text)!.AsArray()
        let learner = item!["Token"]!.GetValue<Guid>() == TokenOf(Anna) ? "Anna" : "Ben"
        select item["SerializedJSON"]?.GetValue<string>() is { } answers
            ? $"{learner}: {string.Join(' ', UserTopicAnswerData.FromBuffer(Convert.FromBase64String(answers)).Phrases.Keys)}"
            : $"{learner}: {item["Score"]} in {item["TopicCode"]}";

    private void GoOnline(double secondsToAnswer = 0)
    {
        // Attempts made while offline are dropped, so Uploaded counts from here.
        run.Calls.Clear();
        Answer("userAnswers/read_user_answers_all", "[]");
        Answer("userAnswers/read_user_answers_timestamp", "[]");
        Answer("userAnswers/save_user_answers_multiple", """{"ErrorCode":1}""");
        Answer("userScores/read_user_scores", """{"ErrorCode":5}""");
        // Names the same language, activity and topic that Play uses, so that the reply matches
        // the score sent.
        Answer("userScores/write_user_scores", """[{"LanguageEnumCode":3,"ActivityType":"va","TopicCode":"greetings","GameEnumCode":2,"ErrorCode":0}]""");

        void Answer(string path, string reply) => run.Answers[path] = () => WebAnswer.Json(reply) with { AfterSeconds = secondsToAnswer };
    }

    /// <summary>One answer, and the end of the game.</summary>
    private void Play(string phrase)
    {
        var topic = new ActivityKey(Language.French, eActivityType.va, "greetings");
        EventQueue.SendEvent(new GameEnteredEvent(topic, GameType.EasyGame));
        EventQueue.SendEvent(new AnswerGivenEvent(topic.Language, topic.ActivityType, topic.TopicLongCode, GameType.EasyGame, phrase, true, false));
        UserScoresManager.WriteUserScores(new GameFinishedEvent(topic, GameType.EasyGame, true, ScoreSheet.GetSheet(0.5f)));
        UserAnswersManager.SyncUserAnswers();
        // Neither write was awaited above; this gives both time to get going.
        run.Pass(0.5);
    }

    /// <summary>As the settings do it: the service's answer, or its silence, comes later.</summary>
    private void SignOut()
    {
        // The token is read before the next line forgets who is signed in.
        UserAccount.LogOut(UserDataManager.GetToken());
        UserDataManager.ClearLastLoggedIn(storeEmail: true);
        run.Pass(1);
    }
}
