/*
 * Combines a language, an activity type and a topic code in a key that can't be changed once made,
 * and formats such keys for the log. Both GetKey overloads end in the same constructor.
 */
using Topic = Norvi.app.topics.Topic;

namespace Norvi.app.assetmanagement;

/// <summary>The plain name of a topic in a language.</summary>
public sealed class ActivityKey(Language language, eActivityType activityType, string topicLongCode) : IActivityKey
{
    public Language Language { get; } = language;
    public eActivityType ActivityType { get; } = activityType;
    public string TopicLongCode { get; } = topicLongCode;

    /// <summary>
    /// A topic without a code gives a key with an empty code, not a null one, as TopicLongCode
    /// isn't nullable.
    /// </summary>
    public static IActivityKey GetKey(Language language, Topic topic) =>
        GetKey(language, topic.ActivityType, topic.TopicCode ?? "");

    public static IActivityKey GetKey(Language language, eActivityType activityType, string topicCode) =>
        new ActivityKey(language, activityType, topicCode);
}

public static class ActivityKeyExtensions
{
    /// <summary>For log lines.</summary>
    public static string AsString(this IActivityKey key) =>
        $"Activity Key. Language: {key.Language}, ActivityType: {key.ActivityType}, Topic Code: {key.TopicLongCode}";
}
