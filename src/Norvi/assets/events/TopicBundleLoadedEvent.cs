namespace Norvi.app.events.api;

/// <summary>Both bundles of a topic are in place.</summary>
public sealed class TopicBundleLoadedEvent(TopicLoader topicLoader) : QueuedEvent
{
    public TopicLoader TopicLoader { get; } = topicLoader;

    public override string ToString() => "[TopicBundleLoadedEvent]";
}
