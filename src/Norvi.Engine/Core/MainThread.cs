using System.Collections.Concurrent;

namespace Norvi.Engine;

/// <summary>
/// The main thread's queue and its one <see cref="SynchronizationContext"/>. A task that completes on the main thread
/// resumes its awaiters at once, inside the completing call; from other threads they come through the queue.
/// </summary>
public static class MainThread
{
    private static readonly PerRun<MainThreadContext> State = new();

    public static SynchronizationContext Context => State.Value;

    public static bool IsCurrent => ReferenceEquals(SynchronizationContext.Current, State.Value);

    /// <summary>Runs the action in the coming frame, on the main thread. May be called from any thread.</summary>
    public static void Post(Action action) => State.Value.Post(static action => ((Action)action!)(), action);

    /// <summary>Runs the action now when this is the main thread, else posts it.</summary>
    public static void Run(Action action)
    {
        if (IsCurrent) action();
        else Post(action);
    }

    /// <summary>Makes the calling thread the main thread of this run.</summary>
    /// <param name="wake">Called from any thread when work is posted, to end the loop's rest.</param>
    internal static void Claim(Action wake)
    {
        State.Value.Wake = wake;
        SynchronizationContext.SetSynchronizationContext(State.Value);
    }

    /// <summary>Whether entries wait for the next drain.</summary>
    internal static bool HasWork => State.Value.HasWork;

    internal static void Drain() => State.Value.Drain();

    private sealed class MainThreadContext : SynchronizationContext
    {
        private readonly ConcurrentQueue<(SendOrPostCallback Callback, object? State)> queue = new();

        public bool HasWork => !queue.IsEmpty;

        public Action? Wake { get; set; }

        public override void Post(SendOrPostCallback callback, object? state)
        {
            queue.Enqueue((callback, state));
            // What this thread posts finds the loop awake.
            if (!ReferenceEquals(Current, this)) Wake?.Invoke();
        }

        public override void Send(SendOrPostCallback callback, object? state)
        {
            if (ReferenceEquals(Current, this))
            {
                callback(state);
                return;
            }
            using var done = new ManualResetEventSlim();
            Exception? fault = null;
            Post(_ =>
            {
                try
                {
                    callback(state);
                }
                catch (Exception thrown)
                {
                    fault = thrown;
                }
                done.Set();
            }, null);
            done.Wait();
            if (fault is not null) throw new AggregateException(fault);
        }

        public override SynchronizationContext CreateCopy() => this;

        /// <summary>Runs exactly the entries that are present now; what they post waits for the next frame.</summary>
        public void Drain()
        {
            for (var left = queue.Count; left > 0 && queue.TryDequeue(out var entry); left--)
            {
                try
                {
                    entry.Callback(entry.State);
                }
                catch (Exception fault)
                {
                    Log.Exception(fault, "posted to the main thread");
                }
            }
        }
    }
}
