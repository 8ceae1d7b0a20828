using System.Text.Json.Serialization;

namespace Norvi.shared.models;

/// <summary>What tells one topic from another: its activity type and its code, compared letter for letter.</summary>
public readonly record struct TopicKey
{
    [JsonConstructor]
    public TopicKey(string? activityType, string? topicCode)
    {
        ActivityType = activityType;
        TopicCode = topicCode;
    }

    [JsonPropertyName("at")]
    public string? ActivityType { get; }

    [JsonPropertyName("tc")]
    public string? TopicCode { get; }

    public static TopicKey ForTopic(Topic topic) => new(topic.ActivityType, topic.TopicCode);

    public override int GetHashCode() => (ActivityType ?? "").GetHashCode() ^ (TopicCode ?? "").GetHashCode();
}

/// <summary>Takes topics with the same key for the same topic.</summary>
public class TopicKeyComparer : IEqualityComparer<Topic>
{
    public bool Equals(Topic? x, Topic? y) =>
        x is null || y is null ? ReferenceEquals(x, y) : TopicKey.ForTopic(x) == TopicKey.ForTopic(y);

    public int GetHashCode(Topic? topic) => topic is null ? 0 : TopicKey.ForTopic(topic).GetHashCode();
}
