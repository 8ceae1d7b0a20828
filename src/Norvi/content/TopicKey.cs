namespace Norvi.app.topics;

/// <summary>
/// The identity of a topic, key of every set and table of topics. Equal codes are one shared text, so that looking
/// a topic up compares no characters.
/// </summary>
public readonly struct TopicKey : IEquatable<TopicKey>
{
    private readonly int m_HashCode;

    public TopicKey(string? topicCode, eActivityType activityType)
    {
        TopicCode = string.Intern(topicCode ?? "");
        ActivityType = activityType;
        m_HashCode = unchecked(TopicCode.GetHashCode() * 43) ^ (int)activityType;
    }

    public TopicKey(Topic topic) : this(topic.TopicCode, topic.ActivityType) { }

    public TopicKey(Norvi.shared.models.Topic topicDto)
        : this(topicDto.TopicCode, ActivityTypeUtility.Parse(topicDto.ActivityType)) { }

    public TopicKey(Norvi.shared.models.TopicKey dto) : this(dto.TopicCode, ActivityTypeUtility.Parse(dto.ActivityType)) { }

    public string TopicCode { get; }
    public eActivityType ActivityType { get; }

    public bool Equals(TopicKey other) => ReferenceEquals(TopicCode, other.TopicCode) && ActivityType == other.ActivityType;

    public override bool Equals(object? obj) => obj is TopicKey other && Equals(other);

    public override int GetHashCode() => m_HashCode;
}
