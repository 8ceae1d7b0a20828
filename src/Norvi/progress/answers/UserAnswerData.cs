using System.Text.Json.Serialization;

namespace Norvi.app.user;

/// <summary>All answers of one learner, by language.</summary>
public sealed class UserAnswerData : IJsonOnDeserialized
{
    [JsonInclude, JsonPropertyName("LanguageAnswerData")]
    public Dictionary<long, UserLanguageAnswerData> Languages { get; private set; } = [];

    /// <summary>
    /// When the service was last asked for answers, by this device's clock; the minimum date for never, and once the clock was set
    /// back before it.
    /// </summary>
    [JsonPropertyName("<LastSyncTime>k__BackingField")]
    public DateTime LastSyncTime { get => field = SyncTime.UnlessAhead(field); set => field = value.AsUtc(); }

    /// <summary>
    /// The service's time of the newest answers that it has sent, after which there may be others. The minimum date before the first,
    /// and in files of earlier versions.
    /// </summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public DateTime ServiceTime { get; set => field = value.AsUtc(); }

    [JsonIgnore]
    public IEnumerable<(ActivityKey Key, UserTopicAnswerData Answers)> Topics =>
        from language in Languages
        from activity in language.Value.Activities
        from topic in activity.Value.Topics
        select (new ActivityKey((Language)language.Key, activity.Key, topic.Key), topic.Value);

    /// <summary>Those that the service is to hear of.</summary>
    [JsonIgnore]
    public IEnumerable<(ActivityKey Key, UserTopicAnswerData Answers)> ChangedTopics =>
        Topics.Where(topic => topic.Answers.IsNew || WasChangedBefore(topic.Answers));

    /// <summary>The language's answers, made when there are none.</summary>
    [JsonIgnore]
    public UserLanguageAnswerData this[Language language] => Languages.GetOrAdd((long)language);

    /// <summary>The topic's answers, to be changed; made when there are none.</summary>
    public UserTopicAnswerData GetTopic(IActivityKey key)
    {
        var topic = this[key.Language][key.ActivityType][key.TopicLongCode];
        if (!topic.IsNew && WasChangedBefore(topic)) topic.CountChangesFrom(new UserTopicAnswerData());
        return topic;
    }

    /// <summary>Adds what somebody has answered who turns out to be the same learner.</summary>
    public void Merge(UserAnswerData guest)
    {
        foreach (var (key, answers) in guest.Topics) GetTopic(key).MergeFromGuest(answers);
    }

    /// <summary>Adds what another device has sent.</summary>
    /// <param name="key">The topic.</param>
    /// <param name="copy">The service's copy of it.</param>
    /// <param name="arrived">When it arrived there, by the service's clock, and so no later than <see cref="ServiceTime"/>.</param>
    public void MergeFromService(ActivityKey key, UserTopicAnswerData copy, DateTime arrived)
    {
        var activity = this[key.Language][key.ActivityType];
        if (!activity.TryGetTopicAnswers(key.TopicLongCode, out var topic)) activity[key.TopicLongCode] = topic = copy;
        else if (topic.Copy.Is(arrived)) return;
        else topic.MergeFromService(copy, ChooseMarks(topic, copy, arrived));
        topic.Copy = new ServiceCopy { Seen = ServiceTime };
    }

    private MarkRule ChooseMarks(UserTopicAnswerData topic, UserTopicAnswerData copy, DateTime arrived)
    {
        if (topic.IsNew || !topic.Copy.IsUnknown) return topic.Copy.IsContainedIn(copy.Copy) ? MarkRule.Changed : MarkRule.Either;
        var isLater = arrived > LastSyncTime;
        if (WasChangedBefore(topic)) return isLater ? MarkRule.Either : MarkRule.Own;
        return isLater ? MarkRule.Incoming : MarkRule.Either;
    }

    /// <summary>Earlier versions went by the device's clock. Theirs is what was never compared with a copy whose time is known.</summary>
    private bool WasChangedBefore(UserTopicAnswerData topic) => topic.Copy.IsUnknown && topic.UpdateTime > LastSyncTime;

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
