using System.Text.Json.Serialization;

namespace Norvi.app.user;

/// <summary>All answers of one learner, by language.</summary>
public sealed class UserAnswerData : IJsonOnDeserialized
{
    [JsonInclude, JsonPropertyName("LanguageAnswerData")]
    public Dictionary<long, UserLanguageAnswerData> Languages { get; private set; } = [];

    /// <summary>When the service was last asked for answers; the minimum date for never, and once the clock was set back before it.</summary>
    [JsonPropertyName("<LastSyncTime>k__BackingField")]
    public DateTime LastSyncTime { get => field = SyncTime.UnlessAhead(field); set => field = value.AsUtc(); }

    [JsonIgnore]
    public IEnumerable<(ActivityKey Key, UserTopicAnswerData Answers)> Topics =>
        from language in Languages
        from activity in language.Value.Activities
        from topic in activity.Value.Topics
        select (new ActivityKey((Language)language.Key, activity.Key, topic.Key), topic.Value);

    /// <summary>Those that the service is to hear of.</summary>
    [JsonIgnore]
    public IEnumerable<(ActivityKey Key, UserTopicAnswerData Answers)> ChangedTopics =>
        Topics.Where(topic => topic.Answers.UpdateTime > LastSyncTime);

    /// <summary>The language's answers, made when there are none.</summary>
    [JsonIgnore]
    public UserLanguageAnswerData this[Language language] => Languages.GetOrAdd((long)language);

    /// <summary>The topic's answers, made when there are none.</summary>
    public UserTopicAnswerData GetTopic(IActivityKey key) => this[key.Language][key.ActivityType][key.TopicLongCode];

    /// <summary>
    /// Adds what somebody has answered who turns out to be the same learner. No mark is lost by it, and what changes counts as
    /// changed now.
    /// </summary>
    public void Merge(UserAnswerData incoming)
    {
        // The merge follows a synchronisation at once, and a coarse clock may not have moved since.
        var now = new[] { Clock.UtcNow, LastSyncTime.AddTicks(1) }.Max();
        foreach (var (key, answers) in incoming.Topics)
        {
            var topic = GetTopic(key);
            if (topic.Merge(answers, lastSyncTime: DateTime.MinValue)) topic.UpdateTime = now;
        }
        var isEarlier = incoming.LastSyncTime > DateTime.MinValue && incoming.LastSyncTime < LastSyncTime;
        if (isEarlier) LastSyncTime = incoming.LastSyncTime;
    }

    /// <summary>Puts right what could not be written again, and drops what can't be used.</summary>
    void IJsonOnDeserialized.OnDeserialized()
    {
        foreach (var activity in DropNulls(Languages).Values.SelectMany(language => DropNulls(language.Activities).Values))
        {
            foreach (var (topicCode, topic) in DropNulls(activity.Topics).ToArray())
            {
                DropNulls(topic.Phrases);
                if (!topic.IsValid) activity.Topics.Remove(topicCode);
                else if (topic.UpdateTime.Kind != DateTimeKind.Utc) MarkAsUtc(topicCode, topic);
            }
        }
    }

    private static Dictionary<TKey, TValue> DropNulls<TKey, TValue>(Dictionary<TKey, TValue> entries) where TKey : notnull
    {
        foreach (var (key, value) in entries)
        {
            if (value is null) entries.Remove(key);
        }
        return entries;
    }

    private static void MarkAsUtc(string topicCode, UserTopicAnswerData topic)
    {
        var time = topic.UpdateTime;
        topic.UpdateTime = DateTime.SpecifyKind(time, DateTimeKind.Utc);
        PlatformDebug.VerboseWarning($"Resetting UpdateTime for '{topicCode}' from {time.Kind} to Utc: {topic.UpdateTime:o}");
    }
}
