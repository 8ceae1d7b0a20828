using Topic = Norvi.app.topics.Topic;

namespace Norvi.app.user;

/// <summary>The learner's scores, and what they say about progress. <see cref="GameScoreUtility"/> turns them into points.</summary>
public static partial class UserScoresManager
{
    private static readonly TimeSpan Recently = TimeSpan.FromDays(365);

    public static float GetGameScore(IActivityKey key, GameType gameType) => Scores.GetScoreSheet(key, gameType).Score;

    public static int GetGamePointScore(IActivityKey key, GameType gameType) => gameType.GameScoreToPointScore(GetGameScore(key, gameType));

    /// <summary>How many of the topic's games were played.</summary>
    public static int GetGameScoreCount(IActivityKey key) =>
        Scores.TryGetLanguageData(key.Language, out var language)
        && language.ActivityScores.TryGetValue(key.ActivityType, out var activity)
        && activity.TopicScores.TryGetValue(key.TopicLongCode, out var topic)
            ? topic.Games.Count
            : 0;

    public static int GetTopicPointScore(IActivityKey key) =>
        GameScoreUtility.Rewards.TryGetValue(key.ActivityType, out var games) ? games.Keys.Sum(game => GetGamePointScore(key, game)) : 0;

    /// <summary>From 0 to 1, like all scores that are no points.</summary>
    public static float GetTopicScore(IActivityKey key) => Ratio(GetTopicPointScore(key), key.ActivityType.GetMaxScore());

    public static float GetCategoryPointScore(Language language, Guid categoryGuid) =>
        TopicManager.GetCategoryTopics(categoryGuid, language).Sum(topic =>
        {
            var key = new ActivityKey(language, topic.ActivityType, topic.TopicCode ?? "");
            return topic.IsQuiz ? GetGamePointScore(key, GameType.QuizGame) : GetTopicPointScore(key);
        });

    public static int GetCategoryMaxScore(Language language, Guid categoryGuid) =>
        TopicManager.GetCategoryTopics(categoryGuid, language).Sum(GetMaxScore);

    public static float GetCategoryScore(Language language, Guid categoryGuid) =>
        Ratio(GetCategoryPointScore(language, categoryGuid), GetCategoryMaxScore(language, categoryGuid));

    public static int GetLanguagePointScore(Language language) =>
        StoredTopics(language).Sum(topic => GetTopicPointScore(topic.Key) + GetGamePointScore(topic.Key, GameType.QuizGame));

    public static int GetMaxPointScore(Language language) => TopicManager.GetTopicsInLanguage(language).Sum(GetMaxScore);

    /// <summary>What overall progress is measured by: the topics that the catalogue counts for a language.</summary>
    public static int LangaugeMaximumEarnablePoints(Language language) =>
        TopicManager.TopicCountOfType(language, eActivityType.va) * eActivityType.va.GetMaxScore();

    /// <summary>Topics that are not counted earn points too, but a language is never more than complete.</summary>
    public static float GetOverallLanguageProgress(Language language) =>
        Math.Min(1, Ratio(GetLanguagePointScore(language), LangaugeMaximumEarnablePoints(language)));

    public static int GetLanguageTopicsAttempted(Language language) => StoredTopics(language).Count(topic => topic.Scores.Games.Count > 0);

    /// <summary>The game's result in each stored topic, an empty one where it was not played.</summary>
    public static IEnumerable<IScoreSheet> GetGameTypeScoreSheetsForLanguage(Language language, GameType gameType) =>
        StoredTopics(language).Select(topic => topic.Scores.GetScore(gameType));

    public static IEnumerable<float> GetGameTypeScoresForLanguage(Language language, GameType gameType) =>
        GetGameTypeScoreSheetsForLanguage(language, gameType).Select(sheet => sheet.Score);

    public static IEnumerable<float> GetAllTopicScoresForLanguage(Language language) =>
        StoredTopics(language).Select(topic => GetTopicScore(topic.Key));

    /// <summary>Those of the languages that were played within a year, the latest first.</summary>
    public static IEnumerable<Language> GetRecentLanguages(IEnumerable<Language> languages)
    {
        var start = Clock.UtcNow - Recently;
        return languages.Where(language => LastPlayed(language) > start).OrderByDescending(LastPlayed);
    }

    public static int GetTotalScoreForRecentLanguages() => GetRecentLanguages(TopicManager.Languages).Sum(GetLanguagePointScore);

    /// <summary>The topics played, the latest first, of the whole language or of one category.</summary>
    public static IEnumerable<Topic> GetRecentTopics(Language language, Category? category)
    {
        if (!Scores.TryGetLanguageData(language, out var data)) return [];
        var topics = data.CollectRecentTopics().OrderByDescending(played => played.LastUpdated).Select(played => played.Topic);
        if (category is null) return topics;
        var visible = TopicManager.VisibleTopicsInCategory(category.Guid, language).ToHashSet();
        return topics.Where(visible.Contains);
    }

    private static int GetMaxScore(Topic topic) => topic.IsQuiz ? GameScoreUtility.MAX_QUIZ_SCORE : topic.ActivityType.GetMaxScore();

    private static IEnumerable<(IActivityKey Key, UserTopicScoreData Scores)> StoredTopics(Language language)
    {
        if (!Scores.TryGetLanguageData(language, out var data)) yield break;
        foreach (var (activityType, activity) in data.ActivityScores)
            foreach (var (topicCode, topic) in activity.TopicScores)
                yield return (new ActivityKey(language, activityType, topicCode), topic);
    }

    private static DateTime LastPlayed(Language language) =>
        Scores.TryGetLanguageData(language, out var data) ? data.LastUpdated : DateTime.MinValue;

    private static float Ratio(float points, int maximum) => maximum == 0 ? 0 : points / maximum;
}
