using Category = Norvi.app.topics.Category;
using Topic = Norvi.app.topics.Topic;

namespace Norvi.app.activities.score;

/// <summary>A progress before and after a game, from 0 to 1.</summary>
internal readonly record struct ProgressChange(float Old, float New);

/// <summary>
/// What a game has changed: the progress of its topic, and that of the whole that the topic belongs to. This is its category, if that
/// has a lesson path, or else the language.
/// </summary>
internal sealed record ScoreRecap(Topic? PlayedTopic, int TopicPoints, ProgressChange Topic, Category? Category, ProgressChange Whole)
{
    /// <param name="layout">The game's result and the progress before it. By now the result is among the learner's scores.</param>
    public static ScoreRecap Of(ScoreLayout layout)
    {
        var played = TopicManager.GetTopic(layout.TopicLongCode, layout.ActivityType);
        var (points, oldPoints, topic) = played is { IsQuiz: true } ? OfQuiz(layout) : OfTopic(layout);
        var category = FindLessonCategory(layout.Language, played);
        return new ScoreRecap(played, points, topic, category, category is null ? OfLanguage(layout) : OfCategory(layout.Language, category, gained: points - oldPoints));
    }

    private static (int Points, int OldPoints, ProgressChange Progress) OfTopic(ScoreLayout layout)
    {
        // The nearest number: the fraction was made of whole points.
        var oldPoints = (int)MathF.Round(layout.TopicProgress * layout.ActivityType.GetMaxScore());
        return (UserScoresManager.GetTopicPointScore(layout), oldPoints, new ProgressChange(layout.TopicProgress, UserScoresManager.GetTopicScore(layout)));
    }

    private static (int Points, int OldPoints, ProgressChange Progress) OfQuiz(ScoreLayout layout) => (
        UserScoresManager.GetGamePointScore(layout, GameType.QuizGame),
        GameType.QuizGame.GameScoreToPointScore(layout.HighScore),
        new ProgressChange(layout.HighScore, layout.PointScore / (float)GameScoreUtility.MAX_QUIZ_SCORE));

    private static ProgressChange OfLanguage(ScoreLayout layout) => new(
        layout.LanguageProgress,
        Share(UserScoresManager.GetLanguagePointScore(layout.Language), UserScoresManager.GetMaxPointScore(layout.Language)));

    private static ProgressChange OfCategory(Language language, Category category, int gained)
    {
        var points = UserScoresManager.GetCategoryPointScore(language, category.Guid);
        var maximum = UserScoresManager.GetCategoryMaxScore(language, category.Guid);
        return new ProgressChange(Share(points - gained, maximum), Share(points, maximum));
    }

    private static Category? FindLessonCategory(Language language, Topic? played)
    {
        var profile = UserDataManager.UserProfileData;
        if (played is null || UserDataManager.IsLanguageKioskMode || !profile.LastUsingLessonPlan) return null;
        var category = TopicManager.FindCategoryOf(played, language, preferred: profile.LastPlayedCategoryGuid);
        return category is not null && TopicManager.CategoryIsLessonPlan(category.Guid, language) ? category : null;
    }

    private static float Share(float points, float maximum) => maximum == 0 ? 0 : points / maximum;
}
