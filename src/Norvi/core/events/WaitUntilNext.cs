namespace Norvi.app.events;

public interface IWaitableEvent
{
    Task<QueuedEvent> Task { get; }
}

/// <summary>
/// Awaits the next event of a type. Create it before starting what sends the event: only events sent from now on count.
/// </summary>
public sealed class WaitUntilNext<T> : IWaitableEvent, IDisposable where T : QueuedEvent
{
    private readonly TaskCompletionSource<T> completionSource = new();
    private readonly IDisposableEventRegister eventRegistry = EventQueue.CreateEventRegistry();

    public WaitUntilNext() => eventRegistry.RegisterEventHandler<T>(OnEvent);

    public Task<T> Task => completionSource.Task;

    Task<QueuedEvent> IWaitableEvent.Task => AsQueuedEvent();

    /// <summary>Stops listening. A waiter disposed before its event never completes.</summary>
    public void Dispose() => eventRegistry.Dispose();

    private void OnEvent(T queuedEvent)
    {
        eventRegistry.Dispose();
        completionSource.TrySetResult(queuedEvent);
    }

    private async Task<QueuedEvent> AsQueuedEvent() => await Task;
}

/// <summary>Awaits an event or, in its place, the event that tells of the failure; then <see cref="Error"/> holds it.</summary>
public sealed class WaitUntilNextOrError<TEvent, TErrorEvent> : IDisposable
    where TEvent : QueuedEvent
    where TErrorEvent : QueuedEvent
{
    private readonly TaskCompletionSource<TEvent?> completionSource = new();
    private readonly IDisposableEventRegister eventRegistry = EventQueue.CreateEventRegistry();

    public WaitUntilNextOrError()
    {
        eventRegistry.RegisterEventHandler<TEvent>(OnEvent);
        eventRegistry.RegisterEventHandler<TErrorEvent>(OnEvent);
    }

    public Task<TEvent?> Task => completionSource.Task;

    public TErrorEvent? Error { get; private set; }

    public void Dispose() => eventRegistry.Dispose();

    private void OnEvent(QueuedEvent queuedEvent)
    {
        // An event that was sent from within the delivery of another one came first.
        if (Task.IsCompleted) return;
        eventRegistry.Dispose();
        Error = queuedEvent as TErrorEvent;
        completionSource.TrySetResult(queuedEvent as TEvent);
    }
}

/// <summary>Awaits whichever of several events comes first; the other waiters then stop listening.</summary>
public sealed class WaitForOne
{
    public WaitForOne(IEnumerable<IWaitableEvent> waiters) => Task = Wait([.. waiters]);

    public Task<QueuedEvent> Task { get; }

    private static async Task<QueuedEvent> Wait(List<IWaitableEvent> waiters)
    {
        var first = await System.Threading.Tasks.Task.WhenAny(waiters.Select(waiter => waiter.Task));
        foreach (var waiter in waiters) (waiter as IDisposable)?.Dispose();
        return await first;
    }
}
