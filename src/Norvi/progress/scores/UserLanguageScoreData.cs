/*
 * Passes questions about one language's scores down to the data of each activity type, and
 * combines the answers.
 */
using System.Text.Json.Serialization;
using Topic = Norvi.app.topics.Topic;

namespace Norvi.app.user;

/// <summary>The scores in one language, by activity type.</summary>
public sealed class UserLanguageScoreData
{
    /// <summary>
    /// Private, so without JsonInclude the serializer would leave the scores out.
    /// </summary>
    [JsonInclude]
    private AutoFillDictionary<eActivityType, UserActivityScoreData> ActivityScoreData { get; set; } = new();

    [JsonIgnore]
    public IReadOnlyDictionary<eActivityType, UserActivityScoreData> ActivityScores => ActivityScoreData;

    /// <summary>
    /// DefaultIfEmpty yields DateTime.MinValue when nothing is stored, where Max alone would throw.
    /// </summary>
    [JsonIgnore]
    public DateTime LastUpdated => ActivityScoreData.Values.Select(activity => activity.LastUpdated).DefaultIfEmpty().Max();

    /// <summary>The activity type's scores, made when there are none.</summary>
    public UserActivityScoreData GetOrAdd(eActivityType activityType) => ActivityScoreData[activityType];

    /// <summary>
    /// Reads with TryGetValue, since the indexer behind GetOrAdd would create an entry.
    /// </summary>
    public IScoreSheet GetScore(eActivityType activityType, string topicCode, GameType gameType) =>
        ActivityScoreData.TryGetValue(activityType, out var activity) ? activity.GetScore(topicCode, gameType) : ScoreSheet.Empty;

    /// <summary>
    /// Lazy: the catalogue is asked only during enumeration.
    /// </summary>
    public IEnumerable<(Topic Topic, DateTime LastUpdated)> CollectRecentTopics() =>
        ActivityScoreData.SelectMany(activity => activity.Value.GetRecentTopics(activity.Key));
}
