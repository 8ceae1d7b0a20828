using System.Diagnostics;

namespace Norvi.util.eventsystem;

/// <summary>
/// The event bus. Nothing is queued: <see cref="SendEvent{T}"/> returns when every handler has run. Handlers are matched by
/// the type that the event is sent as, and called in the order in which their registries were created.
/// </summary>
public static class EventQueue
{
    private static readonly PerRun<Senders> State = new();

    /// <summary>Registries that are alive, the one behind the static operations included.</summary>
    public static int RegistryCount => State.Value.EventSendersList.Count;

    public static IDisposableEventRegister CreateEventRegistry() => new EventRegistry(State.Value);

    public static void SendEvent<T>(T queuedEvent) where T : QueuedEvent
    {
        // Taken before the first call: what handlers register or dispose holds from the next event on.
        QueuedEventHandler<T>? handlers = null;
        foreach (var registry in State.Value.EventSendersList) handlers += registry.Collect<T>();
        if (handlers is null) return;
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                handler(queuedEvent);
            }
            catch (Exception fault)
            {
                Log.Exception(fault, $"a handler of {typeof(T).Name}");
            }
        }
    }

    [Obsolete("Please create and mange an 'IDisposableEventRegister' using 'CreateEventRegistry'")]
    public static void RegisterEventHandler<T>(QueuedEventHandler<T> handler) where T : QueuedEvent =>
        State.Value.ObsoleteEventRegistry.RegisterEventHandler(handler);

    [Obsolete("Please create and mange an 'IDisposableEventRegister' using 'CreateEventRegistry'")]
    public static void DeregisterEventHandler<T>(QueuedEventHandler<T> handler) where T : QueuedEvent =>
        State.Value.ObsoleteEventRegistry.DeregisterEventHandler(handler);

    /// <summary>A debugging aid: writes an event with the place that reports it.</summary>
    public static void DebugLogEvent<T>(T queuedEvent) where T : QueuedEvent =>
        PlatformDebug.VerboseLog($"[Event @ frame {Clock.FrameCount}] {queuedEvent}\n{new StackTrace(2)}");

    private sealed class Senders
    {
        public Senders() => ObsoleteEventRegistry = new EventRegistry(this);

        public List<EventRegistry> EventSendersList { get; } = [];

        /// <summary>This event registry is only used for backwards compatability and should be removed.</summary>
        public EventRegistry ObsoleteEventRegistry { get; }
    }

    private sealed class EventRegistry : IDisposableEventRegister
    {
        private readonly Senders senders;
        private readonly Dictionary<Type, Delegate?> eventHandlerDictionary = [];

        public EventRegistry(Senders senders)
        {
            this.senders = senders;
            senders.EventSendersList.Add(this);
        }

        public QueuedEventHandler<T>? Collect<T>() where T : QueuedEvent =>
            (QueuedEventHandler<T>?)eventHandlerDictionary.GetValueOrDefault(typeof(T));

        public void RegisterEventHandler<T>(QueuedEventHandler<T> handler) where T : QueuedEvent =>
            eventHandlerDictionary[typeof(T)] = Collect<T>() + handler;

        public void DeregisterEventHandler<T>(QueuedEventHandler<T> handler) where T : QueuedEvent
        {
            if (!eventHandlerDictionary.ContainsKey(typeof(T)))
            {
                PlatformDebug.VerboseError($"Trying to deregister event: {typeof(T).FullName} before it has been registered.");
                return;
            }
            eventHandlerDictionary[typeof(T)] = Collect<T>() - handler;
        }

        public void Dispose()
        {
            eventHandlerDictionary.Clear();
            senders.EventSendersList.Remove(this);
        }
    }
}
