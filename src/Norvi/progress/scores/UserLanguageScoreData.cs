using System.Text.Json.Serialization;
using Norvi.app.activities.game;
using Norvi.app.topics;
using Norvi.util.generic;
using Topic = Norvi.app.topics.Topic;

namespace Norvi.app.user;

/// <summary>The scores in one language, by activity type.</summary>
public sealed class UserLanguageScoreData
{
    [JsonInclude, JsonPropertyName("ActivityScoreData")]
    private AutoFillDictionary<eActivityType, UserActivityScoreData> activityScoreData = new();

    [JsonIgnore]
    public IReadOnlyDictionary<eActivityType, UserActivityScoreData> ActivityScores => activityScoreData;

    [JsonIgnore]
    public DateTime LastUpdated => activityScoreData.Values.Select(activity => activity.LastUpdated).DefaultIfEmpty().Max();

    /// <summary>The activity type's scores, made when there are none.</summary>
    public UserActivityScoreData GetOrAdd(eActivityType activityType) => activityScoreData[activityType];

    public IScoreSheet GetScore(eActivityType activityType, string topicCode, GameType gameType) =>
        activityScoreData.TryGetValue(activityType, out var activity) ? activity.GetScore(topicCode, gameType) : ScoreSheet.Empty;

    public IEnumerable<(Topic Topic, DateTime LastUpdated)> CollectRecentTopics() =>
        activityScoreData.SelectMany(activity => activity.Value.GetRecentTopics(activity.Key));
}
