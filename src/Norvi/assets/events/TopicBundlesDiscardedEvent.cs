namespace Norvi.app.events.api;

/// <summary>The damaged bundles of a topic were deleted. One of them served all its languages.</summary>
public sealed class TopicBundlesDiscardedEvent : QueuedEvent;
