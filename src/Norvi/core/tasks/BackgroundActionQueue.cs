/*
 * Runs work in the order added and reports each outcome through a task. In BackgroundActionQueue,
 * Add enqueues an entry and sets a signal, and the Process loop wakes, moves the whole queue into
 * a private batch and runs it entry by entry. The queue, the signal and the stop flag change under
 * one lock, while the entries run outside it. NoBackgroundActionQueue does the work inside Add,
 * and the factory picks it for the browser.
 */
namespace Norvi.util.tasks;

/// <summary>The queue's worker is one item on the thread pool that sleeps without holding a thread.</summary>
public sealed class BackgroundActionQueue : IBackgroundQueue
{
    private readonly Lock queueLock = new();
    private readonly Queue<IEntry> backgroundActions = new();
    private readonly string threadName;
    private TaskCompletionSource<bool> requiresProcessing = NewSignal();
    private bool keepRunning = true;
    /// <summary>
    /// Counts entries from Add until they have run or been cancelled. When the worker takes three
    /// entries in one batch, BackgroundActionCount falls to 0 while this is still 3, so IsIdle
    /// stays false.
    /// </summary>
    private int unfinished;

    public BackgroundActionQueue(string threadName)
    {
        this.threadName = threadName;
        Task.Run(Process);
    }

    /// <summary>Entries that the worker has not taken yet.</summary>
    public int BackgroundActionCount
    {
        get
        {
            lock (queueLock) return backgroundActions.Count;
        }
    }

    public bool IsIdle => Volatile.Read(ref unfinished) == 0;

    public Task Add(Action action) => Add(() =>
    {
        action();
        return true;
    });

    public Task<T> Add<T>(Func<T> function)
    {
        // The busy mark is taken on the caller's thread, before the entry is visible to the
        // worker, and the entry releases it in Run or Cancel.
        var entry = new Entry<T>(function, Clock.Busy());
        lock (queueLock)
        {
            if (keepRunning)
            {
                Interlocked.Increment(ref unfinished);
                backgroundActions.Enqueue(entry);
                requiresProcessing.TrySetResult(true);
                return entry.Task;
            }
        }
        // Reached only after Destroy: the caller gets a cancelled task rather than an exception.
        entry.Cancel();
        return entry.Task;
    }

    /// <summary>
    /// Cancels what is still queued and wakes the worker so that it can leave its loop. Entries
    /// already moved to the worker's batch still run.
    /// </summary>
    public void Destroy()
    {
        IEntry[] dropped;
        lock (queueLock)
        {
            keepRunning = false;
            requiresProcessing.TrySetResult(true);
            dropped = [.. backgroundActions];
            backgroundActions.Clear();
        }
        // Cancelling can run awaiting code at once on this thread, so it happens after the lock is
        // released.
        foreach (var entry in dropped)
        {
            Interlocked.Decrement(ref unfinished);
            entry.Cancel();
        }
    }

    public override string ToString() => threadName;

    private async Task Process()
    {
        var batch = new Queue<IEntry>();
        while (Volatile.Read(ref keepRunning))
        {
            await requiresProcessing.Task.ConfigureAwait(false);
            lock (queueLock)
            {
                while (backgroundActions.TryDequeue(out var entry)) batch.Enqueue(entry);
                // Replaced under the lock that guards the queue: whoever adds from now on wakes the next wait.
                requiresProcessing = NewSignal();
            }
            while (batch.TryDequeue(out var entry))
            {
                // Counted out before its task completes, so that whoever awaits the last entry finds the queue idle.
                entry.Run(() => Interlocked.Decrement(ref unfinished));
            }
        }
    }

    /// <summary>
    /// Continuations must run asynchronously, or setting the signal could run the worker inside
    /// Add, on the caller's thread and with the lock held.
    /// </summary>
    private static TaskCompletionSource<bool> NewSignal() => new(TaskCreationOptions.RunContinuationsAsynchronously);

    private interface IEntry
    {
        void Run(Action beforeCompletion);

        void Cancel();
    }

    private sealed class Entry<T>(Func<T> function, IDisposable busy) : IEntry
    {
        private readonly TaskCompletionSource<T> completionSource = new();

        public Task<T> Task => completionSource.Task;

        public void Run(Action beforeCompletion)
        {
            // A fault goes into the entry's task and does not leave Run, so one failing entry does
            // not end the worker loop.
            try
            {
                var result = function();
                beforeCompletion();
                completionSource.TrySetResult(result);
            }
            catch (Exception fault)
            {
                beforeCompletion();
                completionSource.TrySetException(fault);
            }
            finally
            {
                // After the completion: what it set going on the main thread is queued by now.
                busy.Dispose();
            }
        }

        public void Cancel()
        {
            completionSource.TrySetCanceled();
            busy.Dispose();
        }
    }
}

/// <summary>Runs everything at once on the caller's thread, where no other thread can be had.</summary>
public sealed class NoBackgroundActionQueue : IBackgroundQueue
{
    public bool IsIdle => true;

    public Task Add(Action action) => Add(() =>
    {
        action();
        return true;
    });

    public Task<T> Add<T>(Func<T> function)
    {
        // Faults are returned in the task, as the threaded queue does, so callers handle both
        // queues alike.
        try
        {
            return Task.FromResult(function());
        }
        catch (Exception fault)
        {
            return Task.FromException<T>(fault);
        }
    }

    public void Destroy() { }
}

public static class BackgroundActionQueueFactory
{
    private static readonly PerRun<Counter> State = new();

    public static bool CanCreateThreads => !OperatingSystem.IsBrowser();

    public static IBackgroundQueue Create()
    {
        // Labels count up from 0 within a run; the number advances even when the queue without
        // threads is made, which takes no label.
        var label = $"Norvi Background Action Thread: {State.Value.Next++}";
        return CanCreateThreads ? new BackgroundActionQueue(label) : new NoBackgroundActionQueue();
    }

    private sealed class Counter
    {
        public int Next;
    }
}
