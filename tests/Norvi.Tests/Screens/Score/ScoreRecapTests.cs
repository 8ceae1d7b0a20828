/*
 * Compares the recap that ScoreRecap computes with points written through UserScoresManager. The
 * constructor loads the topics and signs Anna in, and both tests then work on the managers' shared
 * state without showing a screen. A ScoreLayout carries the progress from before the game, while
 * the stored scores give the progress after it. The same result is read twice, once against the
 * language and once against a lesson path.
 */
using Norvi.app.activities.game;
using Norvi.app.activities.score;
using Norvi.app.events.game;
using Norvi.app.topics;
using Norvi.app.user;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.tasks;
using static Norvi.Tests.Progress.LearnerFiles;

namespace Norvi.Tests.Screens;

/// <summary>The figures of the recap.</summary>
[Collection(ApplicationTests.Name)]
public sealed class ScoreRecapTests : IDisposable
{
    private readonly ServiceRun run = new();

    public ScoreRecapTests()
    {
        // The topics must be there first, since both tests look theirs up in TopicManager.
        run.Await(TopicManager.LoadCoreData(false));
        // From here on no frame runs: the service, which can't be reached, would not have Anna signed in for long.
        SignIn(Anna);
    }

    public void Dispose() => run.Dispose();

    [Fact]
    public void A_game_adds_to_its_topic_and_to_the_language_or_the_lesson_path()
    {
        // Takes the first ordinary va topic of a lesson plan, so that the topic also has a
        // category to count towards. First throws if the data has none.
        var (category, topic) = (
            from known in TopicManager.GetCategories(Language.French)
            where TopicManager.CategoryIsLessonPlan(known.Guid, Language.French)
            from first in TopicManager.GetCategoryTopics(known.Guid, Language.French)
            where first is { ActivityType: eActivityType.va, IsQuiz: false }
            select (known, first)).First();
        var most = UserScoresManager.GetMaxPointScore(Language.French);
        var result = new ScoreLayout(null) { Language = Language.French, ActivityType = eActivityType.va, TopicLongCode = topic.TopicCode! };
        // 22 points, whose share of the whole is not exact.
        Finish(result, GameType.EasyGame, 0.75f);
        (result.TopicProgress, result.LanguageProgress) = (22 / 330f, 22f / most);
        // The progress noted above is that after the first game, 22 of 330. This game adds 100
        // points, so the recap has to go from 22/330 to 122/330.
        Finish(result, GameType.MemoryGame, 1);

        var recap = ScoreRecap.Of(result);
        Assert.Equal((topic, null, new ProgressChange(22 / 330f, 122 / 330f)), (recap.PlayedTopic, recap.Category, recap.Topic));
        Assert.Equal(new ProgressChange(22f / most, 122f / most), recap.Whole);

        // Once the profile says that a lesson plan was used last, the whole is the category
        // instead of the language. LanguageProgress still holds the language's share, yet the
        // change is expected to start at 22 points of the category's maximum.
        var profile = UserDataManager.UserProfileData;
        (profile.LastUsingLessonPlan, profile.LastPlayedLanguage, profile.LastPlayedCategoryGuid) = (true, Language.French, category.Guid);
        recap = ScoreRecap.Of(result);
        float mostOfCategory = UserScoresManager.GetCategoryMaxScore(Language.French, category.Guid);
        Assert.Equal((category, new ProgressChange(22 / mostOfCategory, 122 / mostOfCategory)), (recap.Category, recap.Whole));
    }

    [Fact]
    public void A_quiz_is_its_whole_topic()
    {
        var quiz = TopicManager.Topics.First(topic => topic.IsQuiz);
        var recap = ScoreRecap.Of(new ScoreLayout(null)
        {
            Language = Language.French,
            ActivityType = quiz.ActivityType,
            TopicLongCode = quiz.TopicCode!,
            CurrentGameActivity = GameType.QuizGame,
            HighScore = 0.5f,
            PointScore = 70,
        });
        // A quiz is measured by its own result and not by stored points: the earlier high score
        // 0.5 is the start, and 70 points become 0.7.
        Assert.Equal(new ProgressChange(0.5f, 0.7f), recap.Topic);
    }

    /// <summary>
    /// Nothing waits for the write, and the recap is read straight afterwards, so the scores have
    /// to be in place when this call returns.
    /// </summary>
    private static void Finish(ScoreLayout topic, GameType game, float score) =>
        UserScoresManager.WriteUserScores(new GameFinishedEvent(topic, game, true, ScoreSheet.GetSheet(score))).RunWithoutAwait();
}
