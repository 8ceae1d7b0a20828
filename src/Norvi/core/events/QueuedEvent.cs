namespace Norvi.util.eventsystem;

/// <summary>Base of everything that travels over the <see cref="EventQueue"/>. Its text is what the log shows.</summary>
public abstract class QueuedEvent
{
    public override string ToString() => GetType().FullName!;
}

public delegate void QueuedEventHandler<T>(T queuedEvent) where T : QueuedEvent;

public interface IEventRegister
{
    /// <summary>Adds a handler for exactly this event type. One that is registered twice is called twice.</summary>
    void RegisterEventHandler<T>(QueuedEventHandler<T> handler) where T : QueuedEvent;

    void DeregisterEventHandler<T>(QueuedEventHandler<T> handler) where T : QueuedEvent;
}

/// <summary>What an owner of handlers holds: disposing it drops them all.</summary>
public interface IDisposableEventRegister : IEventRegister, IDisposable;
