/*
 * Keeps time in seconds, from the stopwatch or from a value moved by hand, and queues timers by
 * due moment. A ClockTimer that ClockTimeProvider makes enters the queue through Change and
 * Schedule; BeginFrame and Advance take due entries out through FireDue and pass them to Fire,
 * which queues a repeating timer again. Changing or disposing a timer leaves its old entry queued,
 * for Fire to discard. Where both locks are needed, the timer's is taken before the clock's.
 */
using System.Diagnostics;

namespace Norvi.Engine;

/// <summary>The clock of one run, real or virtual, with its timers.</summary>
internal sealed class ClockState
{
    public const double Start = 1;

    private readonly Lock gate = new();
    private readonly long origin = Stopwatch.GetTimestamp();
    /// <summary>
    /// Order breaks ties: the queue alone promises nothing among equal priorities, so timers due at
    /// the same moment fire as they were scheduled.
    /// </summary>
    private readonly PriorityQueue<ClockTimer, (double Due, long Order)> timers = new();
    private double virtualNow = Start;
    private DateTime virtualUtcAtStart;
    private long timerOrder;
    private int busyCount;

    public ClockState() => Provider = new ClockTimeProvider(this);

    public TimeProvider Provider { get; }
    public bool IsVirtual { get; private set; }
    public double FrameTime { get; private set; } = Start;
    public float Delta { get; private set; }
    public long FrameCount { get; private set; }
    public int BusyCount => Volatile.Read(ref busyCount);

    public double Now => IsVirtual ? Volatile.Read(ref virtualNow) : Start + Stopwatch.GetElapsedTime(origin).TotalSeconds;

    public DateTime UtcNow => IsVirtual ? virtualUtcAtStart.AddSeconds(Now - Start) : DateTime.UtcNow;

    public void UseVirtual(DateTime utcNow)
    {
        virtualUtcAtStart = DateTime.SpecifyKind(utcNow, DateTimeKind.Utc);
        IsVirtual = true;
    }

    public void Advance(double seconds)
    {
        if (!IsVirtual) throw new InvalidOperationException("Only a virtual clock is moved by hand.");
        var target = virtualNow + seconds;
        // With the clock at 1 and a timer due at 3 that repeats every 2, Advance(5) stops at 3 and
        // 5, then ends at 6. Each pass looks again, so timers that callbacks add within the span
        // fire too.
        while (NextDue(target) is { } due)
        {
            Volatile.Write(ref virtualNow, Math.Max(virtualNow, due));
            FireDue();
        }
        Volatile.Write(ref virtualNow, target);
    }

    public void BeginFrame()
    {
        var now = Now;
        // The first frame has none before it and reports 0. This must be worked out before
        // FrameTime is overwritten.
        Delta = FrameCount == 0 ? 0 : (float)(now - FrameTime);
        FrameTime = now;
        FrameCount++;
        FireDue();
    }

    public IDisposable MarkBusy()
    {
        Interlocked.Increment(ref busyCount);
        return new BusyMark(this);
    }

    public void Schedule(ClockTimer timer, double due)
    {
        lock (gate) timers.Enqueue(timer, (due, timerOrder++));
    }

    private double? NextDue(double until)
    {
        lock (gate) return timers.TryPeek(out _, out var next) && next.Due <= until ? next.Due : null;
    }

    private void FireDue()
    {
        while (true)
        {
            ClockTimer timer;
            double due;
            // The lock is let go before Fire, which takes the timer's lock and then this one;
            // holding it there could deadlock with a Change on another thread.
            lock (gate)
            {
                if (!timers.TryPeek(out timer!, out var next) || next.Due > Now) return;
                timers.Dequeue();
                due = next.Due;
            }
            timer.Fire(due);
        }
    }

    private sealed class BusyMark(ClockState clock) : IDisposable
    {
        private ClockState? clock = clock;

        public void Dispose()
        {
            // The exchange yields the clock only once, so a second Dispose does not lower the
            // count again.
            if (Interlocked.Exchange(ref clock, null) is { } owner) Interlocked.Decrement(ref owner.busyCount);
        }
    }
}

/// <summary>Lets the framework's own delays and time limits follow the <see cref="Clock"/>.</summary>
internal sealed class ClockTimeProvider(ClockState clock) : TimeProvider
{
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override DateTimeOffset GetUtcNow() => new(clock.UtcNow, TimeSpan.Zero);
    public override long GetTimestamp() => (long)(clock.Now * TimeSpan.TicksPerSecond);

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new ClockTimer(clock, callback, state);
        timer.Change(dueTime, period);
        return timer;
    }
}

/// <summary>A timer that the frame loop fires on the main thread.</summary>
internal sealed class ClockTimer(ClockState clock, TimerCallback callback, object? state) : ITimer
{
    private readonly Lock gate = new();
    private double due = double.PositiveInfinity;
    private double period = double.PositiveInfinity;
    private bool disposed;

    public bool Change(TimeSpan dueTime, TimeSpan newPeriod)
    {
        lock (gate)
        {
            if (disposed) return false;
            period = newPeriod <= TimeSpan.Zero ? double.PositiveInfinity : newPeriod.TotalSeconds;
            // A negative time, such as Timeout.InfiniteTimeSpan, parks the timer; zero is due at
            // once but still waits for the next FireDue.
            due = dueTime < TimeSpan.Zero ? double.PositiveInfinity : clock.Now + dueTime.TotalSeconds;
            if (due < double.PositiveInfinity) clock.Schedule(this, due);
            return true;
        }
    }

    /// <summary>Fires unless the timer was changed or disposed since it was scheduled for <paramref name="scheduledDue"/>.</summary>
    public void Fire(double scheduledDue)
    {
        lock (gate)
        {
            if (disposed || due != scheduledDue) return;
            // Counted from the planned moment, so a late frame adds no drift. An infinite period
            // makes this infinite, which ends a one-shot timer.
            due = scheduledDue + period;
            if (due < double.PositiveInfinity) clock.Schedule(this, due);
        }
        Guard.Run(() => callback(state), "timer");
    }

    public void Dispose()
    {
        lock (gate) disposed = true;
    }

    public ValueTask DisposeAsync()
    {
        Dispose();
        return ValueTask.CompletedTask;
    }
}
