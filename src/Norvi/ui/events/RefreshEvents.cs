namespace Norvi.app.events.ui;

/// <summary>A refresh of the interface begins: sizes are applied in the next frame, texts in the one after.</summary>
public sealed class UIRefreshedEvent(bool doFullRefresh) : QueuedEvent
{
    public bool DoFullRefresh { get; } = doFullRefresh;

    public override string ToString() => "[UIRefreshedEvent]";
}

/// <summary>A full refresh has reached every element and text: the screen can be shown.</summary>
public sealed class DynamicUIUpdatedEvent : QueuedEvent
{
    public override string ToString() => "[DynamicUIUpdatedEvent]";
}

/// <summary>Follows <see cref="DynamicUIUpdatedEvent"/>, for what begins once the screen shows.</summary>
public sealed class UIFinishedUpdatingEvent : QueuedEvent
{
    public override string ToString() => "[UIFinishedUpdatingEvent]";
}
