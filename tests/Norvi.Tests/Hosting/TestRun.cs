using Norvi.Engine;

namespace Norvi.Tests.Hosting;

/// <summary>One run of the engine in memory, with the time in the test's hand.</summary>
public class TestRun : IDisposable
{
    public const double FrameSeconds = 1 / 60.0;

    private readonly FrameLoop loop;

    public TestRun(int width = 1280, int height = 800)
    {
        Clock.UseVirtual(new DateTime(2026, 1, 2, 3, 4, 5));
        Log.Written += entry =>
        {
            lock (Entries) Entries.Add(entry);
        };
        // No test opens the browser of whoever runs it.
        OpenUrl.Opener = static _ => true;
        Host = new OffscreenHost(width, height) { PaintsWhenAsked = true };
        loop = new FrameLoop(Host);
    }

    public OffscreenHost Host { get; }

    /// <summary>Everything that was logged in this run.</summary>
    public List<LogEntry> Entries { get; } = [];

    /// <summary>Messages of the errors, exceptions and assertions logged so far.</summary>
    public List<string> Faults
    {
        get
        {
            lock (Entries) return [.. Entries.Where(entry => entry.Kind >= LogKind.Error).Select(entry => entry.Message)];
        }
    }

    public bool Ended => loop.Ended;

    /// <summary>Runs a frame. The clock stands still for it while real work is under way.</summary>
    public void NextFrame(double seconds = FrameSeconds)
    {
        loop.MakeCurrent();
        if (Clock.IsBusy) Thread.Sleep(1);
        else Clock.Advance(seconds);
        loop.RunFrame();
    }

    /// <summary>
    /// Runs so many frames of the test's clock. Those in which it stands still for real work do not count, or the outcome would
    /// depend on the machine; unless the work takes so long that the test must be holding it up on purpose.
    /// </summary>
    public void Frames(int count)
    {
        var patienceEnds = Environment.TickCount64 + 1000;
        for (var frame = 0; frame < count; NextFrame())
        {
            if (!Clock.IsBusy || Environment.TickCount64 > patienceEnds) frame++;
        }
    }

    /// <summary>Runs frames for a time of the test's clock.</summary>
    public void Pass(double seconds)
    {
        for (var end = Clock.Now + seconds; Clock.Now < end - 1e-9;) NextFrame(Math.Min(FrameSeconds, end - Clock.Now));
    }

    /// <summary>Runs frames until the condition holds.</summary>
    /// <exception cref="TimeoutException">It did not within the time of the test's clock, or within a minute of real time.</exception>
    public void Until(Func<bool> condition, double withinSeconds = 60, string? what = null)
    {
        var end = Clock.Now + withinSeconds;
        var realEnd = Environment.TickCount64 + 60_000;
        while (!condition())
        {
            if (Clock.Now > end || Environment.TickCount64 > realEnd) throw new TimeoutException(Describe(what ?? "The condition"));
            NextFrame();
        }
    }

    /// <summary>Runs frames until the task has ended, and gives its result or throws its fault.</summary>
    public T Await<T>(Task<T> task, double withinSeconds = 60)
    {
        Until(() => task.IsCompleted, withinSeconds, "The task");
        return task.GetAwaiter().GetResult();
    }

    public void Await(Task task, double withinSeconds = 60)
    {
        Until(() => task.IsCompleted, withinSeconds, "The task");
        task.GetAwaiter().GetResult();
    }

    public virtual void Dispose()
    {
        loop.MakeCurrent();
        loop.Dispose();
        GC.SuppressFinalize(this);
    }

    private string Describe(string what)
    {
        var faults = Faults;
        var tail = faults.Count == 0 ? "" : $" Logged: {string.Join(" | ", faults.TakeLast(5))}";
        return $"{what} did not come true in time.{tail}";
    }
}
