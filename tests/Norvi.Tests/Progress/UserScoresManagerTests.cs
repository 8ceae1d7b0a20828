/*
 * Checks how the static UserScoresManager turns game results into points and progress, stores them
 * in scores.txt and exchanges them with a scripted service. Finish hands a result straight to
 * WriteUserScores, which records it before returning. Uploads follow while frames run, under
 * run.Pass or run.Await, and are read back from the recorded calls. Correct answers serve as a
 * tracer: they add up until the service has counted them, whereas the score kept for a game is the
 * best one.
 */
using System.Text.Json.Nodes;
using Norvi.app.activities.game;
using Norvi.app.events.game;
using Norvi.app.topics;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using Norvi.util.json;
using static Norvi.app.user.UserScoresManager;
using static Norvi.Tests.Progress.LearnerFiles;

namespace Norvi.Tests.Progress;

/// <summary>
/// Shares the collection with the other tests of static state, so that they take turns.
/// </summary>
[Collection(ApplicationTests.Name)]
public sealed class UserScoresManagerTests : IDisposable
{
    private const string WritePath = "userScores/write_user_scores";
    private const string ReadPath = "userScores/read_user_scores";

    /// <summary>
    /// The same topic that the JSON below names with language code 3, "va" and "greetings". Change
    /// them together, or the answers will no longer match the recorded results.
    /// </summary>
    private static readonly ActivityKey Greetings = new(Language.French, eActivityType.va, "greetings");

    private readonly ServiceRun run = new();

    public void Dispose() => run.Dispose();

    /// <summary>
    /// The quiz rounds up: 0.333 gives 34 and 0.001 still gives 1. 33 / 55f lies slightly above 0.6
    /// as a float and must nevertheless give 60, not 61. Phrase practice is worth nothing even with
    /// a full score.
    /// </summary>
    [Theory]
    [InlineData(GameType.EasyGame, 0.8f, 24)]
    [InlineData(GameType.HardVideoGame, 0.55f, 27)]
    [InlineData(GameType.MemoryGame, 1, 100)]
    [InlineData(GameType.RecallVideoGame, 1, 90)]
    [InlineData(GameType.QuizGame, 0.333f, 34)]
    [InlineData(GameType.QuizGame, 33 / 55f, 60)]
    [InlineData(GameType.QuizGame, 0.001f, 1)]
    [InlineData(GameType.QuizGame, 0, 0)]
    [InlineData(GameType.PhrasePractice, 1, 0)]
    public void A_score_is_worth_points(GameType game, float score, int points) => Assert.Equal(points, game.GameScoreToPointScore(score));

    [Fact]
    public void Played_games_add_up_to_progress()
    {
        // The topic below is picked from the catalogue, and the category and language maxima
        // depend on it, so it has to be loaded first.
        run.Await(TopicManager.LoadCoreData(false));
        // Takes the first French "va" topic that is not a quiz, together with its category.
        var (category, topic) = (
            from known in TopicManager.GetCategories(Language.French)
            from first in TopicManager.GetCategoryTopics(known.Guid, Language.French)
            where first is { ActivityType: eActivityType.va, IsQuiz: false }
            select (known, first)).First();
        var key = new ActivityKey(Language.French, eActivityType.va, topic.TopicCode!);
        // From here on no frame runs: the service, which can't be reached, would not have Anna signed in for long.
        SignIn(Anna);
        Assert.Equal((0, 0f), (GetGameScoreCount(key), GetTopicScore(key)));

        Finish(GameType.EasyGame, 0.5f, key);
        Finish(GameType.EasyGame, 0.2f, key);
        Finish(GameType.MemoryGame, 1, key);

        // The later 0.2 does not lower the best score of 0.5. A full easy game is worth 30 points,
        // so half of it is 15.
        Assert.Equal((0.5f, 15), (GetGameScore(key, GameType.EasyGame), GetGamePointScore(key, GameType.EasyGame)));
        // Counts games with a score, not rounds played: three finishes, but two different games.
        Assert.Equal((2, 1), (GetGameScoreCount(key), GetLanguageTopicsAttempted(Language.French)));
        // 15 points from the easy game and 100 from the memory game make 115, out of 330 for the
        // topic.
        Assert.Equal((115, 115 / 330f), (GetTopicPointScore(key), GetTopicScore(key)));
        Assert.Equal(115f / GetCategoryMaxScore(Language.French, category.Guid), GetCategoryScore(Language.French, category.Guid));
        Assert.Equal(115f / LangaugeMaximumEarnablePoints(Language.French), GetOverallLanguageProgress(Language.French));
        Assert.Equal([Language.French], GetRecentLanguages(TopicManager.Languages));
        Assert.Equal([topic], GetRecentTopics(Language.French, category));
        Assert.Equal(115, GetTotalScoreForRecentLanguages());

        // A language that the catalogue does not count has no maximum.
        Finish(GameType.EasyGame, 1, new ActivityKey(Language.Unknown, eActivityType.pa, "x"));
        // The 30 points earned here have no maximum to be divided by; the result has to be 0 and
        // not infinity.
        Assert.Equal(0, GetOverallLanguageProgress(Language.Unknown));
        Assert.Equal([0f], GetAllTopicScoresForLanguage(Language.Unknown));

        // Moves the clock without running a frame. After 366 days French no longer counts as
        // recent.
        Clock.Advance(366 * 24 * 3600d);
        Assert.Empty(GetRecentLanguages(TopicManager.Languages));
    }

    /// <summary>
    /// Infinity is refused like NaN and logged with the same text. Were one stored, each sum built
    /// on it would be spoilt.
    /// </summary>
    [Theory]
    [InlineData(float.NaN)]
    [InlineData(float.PositiveInfinity)]
    public void A_score_that_is_no_number_is_refused(float score)
    {
        SignIn(Anna);
        Finish(GameType.EasyGame, score);
        Assert.Equal(0, GetGameScoreCount(Greetings));
        Assert.Contains("Tying to add a score that is NaN in EasyGame for topic greetings", run.Faults);
    }

    /// <summary>Only scored games of a learner with an account are recorded, and that before anybody waits.</summary>
    [Theory]
    [InlineData(true, GameType.EasyGame, 1)]
    [InlineData(true, GameType.PhrasePractice, 0)]
    [InlineData(false, GameType.EasyGame, 0)]
    public void A_finished_game_is_recorded_at_once(bool isSignedIn, GameType game, int records)
    {
        if (isSignedIn) SignIn(Anna);
        // No frame runs between this and the checks, so the record and its file must be there when
        // the call returns.
        Finish(game, 0.5f);
        Assert.Equal(records, GetGameScoreCount(Greetings));
        Assert.Equal(records == 1, LocalDataHelper.HasLocalData("scores.txt", Anna));
    }

    /// <summary>What the service answers to an upload, and whether the result goes up again.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(4, false)]
    [InlineData(5, false)]
    [InlineData(1, true)]
    [InlineData(7, true)]
    [InlineData(99, true)]
    public void Only_what_the_service_has_counted_is_done(int code, bool isSentAgain)
    {
        // Codes 0, 4 and 5 settle a result, so it goes up once and leaves the file. After 1, 7 or
        // the unknown 99 it stays stored and goes up a second time.
        SignIn(Anna);
        run.Answers[WritePath] = () => Answer(code);
        Finish(GameType.EasyGame, 0.5f, correct: 5);
        run.Pass(0.5);
        // Gives the manager another occasion to upload whatever is still waiting.
        run.Await(PopulateScores(null));
        Assert.Equal(isSentAgain ? 2 : 1, Uploads.Count());
        Assert.Equal(isSentAgain, Read("scores.txt", Anna).Contains("\"CorrectAnswers\":5"));
    }

    [Fact]
    public void Answers_given_during_an_upload_go_up_with_the_next_one()
    {
        SignIn(Anna);
        // The answer takes a second, so the two games finished after half a second fall into an
        // upload that is still open.
        run.Answers[WritePath] = () => Answer(0) with { AfterSeconds = 1 };
        Finish(GameType.EasyGame, 0.5f, correct: 5);
        run.Pass(0.5);
        Finish(GameType.EasyGame, 0.7f, correct: 7);
        Finish(GameType.EasyGame, 0.1f, correct: 1);
        run.Pass(0.3);
        // After 0.8 seconds the first upload is unanswered, and the newer results must wait.
        Assert.Equal([5], CorrectAnswersSent);

        run.Pass(5);
        // The waiting results go up together, 7 + 1 = 8. A 13 would mean that the 5 already
        // counted was sent again.
        Assert.Equal([5, 8], CorrectAnswersSent);
        Assert.Contains("\"UnredeemedScores\":[]", Read("scores.txt", Anna));
    }

    /// <summary>What is stored here, what the service has, and what counts then.</summary>
    [Theory]
    [InlineData("0.4", 0.4f)]
    [InlineData("0.6", 0.6f)]
    [InlineData("0.5", 0.5f)]
    [InlineData("1.5", 0.5f)]
    [InlineData("-1", 0.5f)]
    [InlineData("\"NaN\"", 0.5f)]
    public void The_better_score_wins_when_it_can_be_one(string sent, float score)
    {
        SignIn(Anna);
        // Skipped for the expected 0.4, so that there the service's score meets no local one and
        // is taken. In the other cases 0.5 is stored: 0.6 beats it, while 1.5, -1 and NaN are no
        // possible scores and leave it.
        if (score >= 0.5f) Finish(GameType.EasyGame, 0.5f);
        // The record without a topic code has to be passed over without stopping the one after it,
        // which gives the hard game its score of 1.
        run.Answers[ReadPath] = () => WebAnswer.Json($$"""
            {"ErrorCode":0,"ScoreRecords":[
              {"LanguageEnumCode":3,"ActivityType":"va","TopicCode":"greetings","GameEnumCode":2,"BestScore":{{sent}},"LastUpdated":"2025-05-05T00:00:00Z"},
              {"LanguageEnumCode":3,"ActivityType":"va","TopicCode":null,"GameEnumCode":2,"BestScore":1},
              {"LanguageEnumCode":3,"ActivityType":"va","TopicCode":"greetings","GameEnumCode":4,"BestScore":1}]}
            """);
        run.Await(TrySyncScores());
        Assert.Equal((score, 1f), (GetGameScore(Greetings, GameType.EasyGame), GetGameScore(Greetings, GameType.HardGame)));
        // Whatever the clock here says, the next question is for what the service gets later than this.
        Assert.Equal(new DateTime(2025, 5, 5), LastSyncTime);
    }

    [Fact]
    public void A_failed_read_changes_nothing()
    {
        SignIn(Anna);
        run.Answers[ReadPath] = () => WebAnswer.Json("""{"ErrorCode":3}""");
        run.Await(TrySyncScores());
        // The time must not move on after a failure, or the next read would leave out what was
        // never received.
        Assert.Null(LastSyncTime);
        Assert.Contains(
            "Sync Scores failed with error UserScoreManager: Couldn't read scores from server due to server error: TokenExpired", run.Faults);
    }

    [Fact]
    public void A_guests_scores_are_added_to_the_account_once()
    {
        // Stored without a learner, so these are the guest's: 8 right, 2 wrong and a score of 0.8
        // for the easy game of greetings.
        Write("scores.txt", """
            {"LanguageScoreData":{"dictionary":{"3":{"ActivityScoreData":{"dictionary":{
              "va":{"TopicScoreData":{"dictionary":{"greetings":{"GameScoreData":{"dictionary":{
              "2":{"LastUpdated":"2026-01-01T10:00:00.0000000Z","CorrectAnswers":8,"IncorrectAnswers":2,"SkippedAnswers":0,"Score":0.8}}}}}}}}}}}}}
            """);
        Assert.True(HasFreePlayScores());
        SignIn(Anna);
        Finish(GameType.EasyGame, 0.5f, correct: 5);
        // Merged twice on purpose: the second call finds nothing left and logs that, instead of
        // adding the answers again.
        run.Await(TryMergeFreePlayScores());
        run.Await(TryMergeFreePlayScores());

        Assert.False(HasFreePlayScores());
        Assert.Contains("MergeFreePlayScores threw no free play scores to merge", run.Faults);
        run.Answers[ReadPath] = () => WebAnswer.Json("""{"ErrorCode":5}""");
        run.Answers[WritePath] = () => Answer(0);
        run.Await(TrySyncScores());
        // Anna's 5 and the guest's 8 make 13; a second merge would have made 21. The last upload
        // is taken because an earlier one may have gone out during the merges.
        Assert.Equal(13, CorrectAnswersSent.Last());
        // Scores are not added up as answers are: the better of 0.5 and 0.8 stays.
        Assert.Equal(0.8f, GetGameScore(Greetings, GameType.EasyGame));
    }

    /// <summary>
    /// Evaluated anew at each use, so it includes the calls made since the last look.
    /// </summary>
    private IEnumerable<WebCall> Uploads => run.Calls.Where(call => call.Address.AbsolutePath == '/' + WritePath);

    /// <summary>
    /// Looks at the first record of each upload, which is enough while the tests that use it play a
    /// single game of a single topic.
    /// </summary>
    private IEnumerable<int> CorrectAnswersSent => Uploads.Select(call => JsonNode.Parse(call.Text)![0]!["CorrectAnswers"]!.GetValue<int>());

    private static void Finish(GameType game, float score, ActivityKey? key = null, int correct = 0) =>
        WriteUserScores(new GameFinishedEvent(key ?? Greetings, game, true, new Result(score, correct)));

    /// <summary>
    /// Answers for the easy game of greetings and nothing else, so it fits tests that finish just
    /// that game.
    /// </summary>
    private static WebAnswer Answer(int code) =>
        WebAnswer.Json($$"""[{"LanguageEnumCode":3,"ActivityType":"va","TopicCode":"greetings","GameEnumCode":2,"ErrorCode":{{code}}}]""");

    private sealed record Result(float Score, int CorrectAnswers) : IScoreSheet
    {
        public int IncorrectAnswers => 0;
        public int SkippedAnswers => 0;
    }
}
