namespace Norvi.Engine;

/// <summary>
/// The only source of time. In a window it follows the machine's monotonic clock, in a test it moves when the test says so.
/// Seconds start at 1, so that 0 can mean "never".
/// </summary>
public static class Clock
{
    private static readonly PerRun<ClockState> State = new();

    /// <summary>Monotonic seconds, right now. May be read from any thread.</summary>
    public static double Now => State.Value.Now;

    /// <summary>Seconds since the application started.</summary>
    public static double Elapsed => State.Value.Now - ClockState.Start;

    /// <summary>Monotonic seconds at the start of the present frame.</summary>
    public static double FrameTime => State.Value.FrameTime;

    /// <summary>Seconds from the start of the last frame to the start of this one.</summary>
    public static float Delta => State.Value.Delta;

    /// <summary>Frames begun in this run.</summary>
    public static long FrameCount => State.Value.FrameCount;

    public static DateTime UtcNow => State.Value.UtcNow;

    /// <summary>For delays, time limits and cancellation: <c>Task.Delay(span, Clock.Provider)</c>. Its timers fire on the main thread.</summary>
    public static TimeProvider Provider => State.Value.Provider;

    /// <summary>Whether a test moves the time.</summary>
    public static bool IsVirtual => State.Value.IsVirtual;

    /// <summary>Whether work is under way that lasts real time: a transfer, the background queue, a child process.</summary>
    public static bool IsBusy => State.Value.BusyCount > 0;

    /// <summary>Tells a virtual clock to stand still until the returned mark is disposed. Harmless with a real clock.</summary>
    public static IDisposable Busy() => State.Value.MarkBusy();

    /// <summary>From now on the time moves by <see cref="Advance"/> only.</summary>
    public static void UseVirtual(DateTime utcNow) => State.Value.UseVirtual(utcNow);

    /// <summary>Moves a virtual clock on and fires the timers that fall due, each at its own moment.</summary>
    public static void Advance(double seconds) => State.Value.Advance(seconds);

    internal static void BeginFrame() => State.Value.BeginFrame();
}
