namespace Norvi.app.events.api;

/// <summary>A catalogue has been put in place.</summary>
public sealed class CoreTopicDataReceivedEvent : QueuedEvent
{
    public override string ToString() => "[CoreTopicDataReceivedEvent]";
}

/// <summary>No catalogue could be had from anywhere.</summary>
public sealed class CoreTopicDataErrorEvent(bool networkError) : QueuedEvent
{
    /// <summary>The service could not be reached.</summary>
    public bool NetworkError { get; } = networkError;

    public override string ToString() => "[CoreTopicDataErrorEvent]";
}

/// <summary>The learner has chosen a language to learn.</summary>
public sealed class LanguageSelectedEvent(Language language) : QueuedEvent
{
    public Language Language { get; } = language;

    public override string ToString() => $"[LanguageDataLoadedEvent({Language})]";
}
