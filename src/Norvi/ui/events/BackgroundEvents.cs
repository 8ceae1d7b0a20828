using Norvi.util.eventsystem;

namespace Norvi.app.events.ui;

/// <summary>The background picture of the language to learn has changed.</summary>
public sealed class BackgroundImageUpdatedEvent : QueuedEvent
{
    public override string ToString() => "[BackgroundImageUpdatedEvent]";
}
