using System.Text.Json.Serialization;
using Norvi.app.assetmanagement;
using Norvi.util.generic;
using Norvi.util.logging;

namespace Norvi.app.user;

/// <summary>All answers of one learner, by language.</summary>
public sealed class UserAnswerData : IJsonOnDeserialized
{
    [JsonInclude, JsonPropertyName("LanguageAnswerData")]
    public Dictionary<long, UserLanguageAnswerData> Languages { get; private set; } = [];

    /// <summary>The minimum date when the answers were never synchronised.</summary>
    [JsonPropertyName("<LastSyncTime>k__BackingField")]
    public DateTime LastSyncTime { get; set => field = value.AsUtc(); }

    [JsonIgnore]
    public IEnumerable<(ActivityKey Key, UserTopicAnswerData Answers)> Topics =>
        from language in Languages
        from activity in language.Value.Activities
        from topic in activity.Value.Topics
        select (new ActivityKey((Language)language.Key, activity.Key, topic.Key), topic.Value);

    /// <summary>The language's answers, made when there are none.</summary>
    [JsonIgnore]
    public UserLanguageAnswerData this[Language language] => Languages.GetOrAdd((long)language);

    /// <summary>The topic's answers, made when there are none.</summary>
    public UserTopicAnswerData GetTopic(IActivityKey key) => this[key.Language][key.ActivityType][key.TopicLongCode];

    /// <summary>Adds what somebody has answered who turns out to be the same learner. What that changes counts as changed now.</summary>
    public void Merge(UserAnswerData incoming)
    {
        foreach (var (key, answers) in incoming.Topics)
        {
            var topic = GetTopic(key);
            if (topic.Merge(answers)) topic.UpdateTime = Clock.UtcNow;
        }
        var isEarlier = incoming.LastSyncTime > DateTime.MinValue && incoming.LastSyncTime < LastSyncTime;
        if (isEarlier) LastSyncTime = incoming.LastSyncTime;
    }

    /// <summary>Puts right what could not be written again, and drops what can't be used.</summary>
    void IJsonOnDeserialized.OnDeserialized()
    {
        foreach (var activity in Languages.Values.SelectMany(language => language.Activities.Values))
        {
            foreach (var (topicCode, topic) in activity.Topics.ToArray())
            {
                if (!topic.IsValid) activity.Topics.Remove(topicCode);
                else if (topic.UpdateTime.Kind != DateTimeKind.Utc) MarkAsUtc(topicCode, topic);
            }
        }
    }

    private static void MarkAsUtc(string topicCode, UserTopicAnswerData topic)
    {
        var time = topic.UpdateTime;
        topic.UpdateTime = DateTime.SpecifyKind(time, DateTimeKind.Utc);
        PlatformDebug.VerboseWarning($"Resetting UpdateTime for '{topicCode}' from {time.Kind} to Utc: {topic.UpdateTime:o}");
    }
}
