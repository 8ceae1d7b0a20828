using System.Text.Json.Serialization;
using Topic = Norvi.app.topics.Topic;

namespace Norvi.app.user;

/// <summary>The scores of one activity type in a language, by topic.</summary>
public sealed class UserActivityScoreData
{
    [JsonInclude]
    private AutoFillDictionary<string, UserTopicScoreData> TopicScoreData { get; set; } = new();

    [JsonIgnore]
    public IReadOnlyDictionary<string, UserTopicScoreData> TopicScores => TopicScoreData;

    [JsonIgnore]
    public DateTime LastUpdated => TopicScoreData.Values.Select(topic => topic.LastUpdated).DefaultIfEmpty().Max();

    /// <summary>The topic's scores, made when there are none.</summary>
    public UserTopicScoreData GetOrAdd(string topicCode) => TopicScoreData[topicCode];

    public IScoreSheet GetScore(string topicCode, GameType gameType) =>
        TopicScoreData.TryGetValue(topicCode, out var topic) ? topic.GetScore(gameType) : ScoreSheet.Empty;

    /// <summary>The topics that the catalogue still knows, with the time at which each was last played.</summary>
    public IEnumerable<(Topic Topic, DateTime LastUpdated)> GetRecentTopics(eActivityType activityType)
    {
        foreach (var (code, scores) in TopicScoreData)
        {
            if (TopicManager.GetTopic(code, activityType) is { } topic) yield return (topic, scores.LastUpdated);
            else PlatformDebug.VerboseWarning($"Missing topic in GetRecentTopics: {code}");
        }
    }
}
