namespace Norvi.app.events.browse;

/// <summary>The learner has chosen a topic to play.</summary>
public sealed class LastPlayedTopicUpdatedEvent(
    Language language,
    string topic,
    string topicPhraseCode,
    eActivityType activityType,
    string category,
    bool usingLessonPlan,
    Guid categoryGuid) : QueuedEvent
{
    public Language Language { get; } = language;
    public Guid Pack { get; init; }
    public string Topic { get; } = topic;

    /// <summary>Phrase key of the topic's title.</summary>
    public string TopicPhraseCode { get; } = topicPhraseCode;

    public eActivityType ActivityType { get; } = activityType;

    /// <summary>Phrase key of the category's name.</summary>
    public string Category { get; } = category;

    /// <summary>The topic was reached along the lesson plan.</summary>
    public bool UsingLessonPlan { get; } = usingLessonPlan;

    public Guid CategoryGuid { get; } = categoryGuid;

    public override string ToString() => "[LastPlayedTopicUpdatedEvent]";
}
