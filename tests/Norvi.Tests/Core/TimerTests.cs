/*
 * Moves the shared clock by hand and checks which timer callbacks have run, so no test waits for
 * real time. Each callback notes its name in one list, whose order shows the order of firing. The
 * class shares a test collection with others that use the static application state, because xUnit
 * runs the tests of one collection one after another.
 */
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util.framerate;
using Norvi.util.timer;

namespace Norvi.Tests.Core;

[Collection(ApplicationTests.Name)]
public sealed class TimerTests : IDisposable
{
    private readonly TestRun run = new();
    private readonly FunctionTimerManager manager = new();
    private readonly List<string> fired = [];

    public void Dispose() => run.Dispose();

    private void Add(int milliseconds, string name, Action? then = null) =>
        manager.AddTimer(new FunctionTimer(milliseconds, () =>
        {
            fired.Add(name);
            then?.Invoke();
        }));

    [Fact]
    public void Timers_fire_once_at_their_time_whatever_their_neighbours_do()
    {
        Add(500, "late");
        Add(0, "bad", () => throw new InvalidOperationException("no"));
        Add(0, "now");
        manager.Update();
        // The timer added last fires first, so "now" comes before "bad", and the exception from
        // "bad" ends up as one logged fault.
        Assert.Equal(["now", "bad"], fired);
        Assert.StartsWith("Exception in function timer:", Assert.Single(run.Faults));

        // 0.48 s leaves the 500 ms timer 20 ms short. The next 0.02 s make it due.
        Clock.Advance(0.48);
        manager.Update();
        Assert.Equal(2, fired.Count);
        Clock.Advance(0.02);
        manager.Update();
        manager.Update();
        Assert.Equal(["now", "bad", "late"], fired);
        Assert.Equal(0, manager.PendingCount);
    }

    [Fact]
    public void A_callback_that_clears_the_list_ends_the_pass()
    {
        Add(0, "other");
        // Added last, "switch" runs first and empties the list before "other" gets its turn.
        Add(0, "switch", manager.ClearTimers);
        manager.Update();
        manager.Update();
        Assert.Equal(["switch"], fired);
    }

    [Fact]
    public void Nested_frame_rates_are_put_back()
    {
        App.TargetFrameRate = 60;
        using (new TemporaryFrameRate(15, 2))
        {
            // Disposing the inner rate brings back 15 and 2, the values it found, and not the
            // outermost 60.
            using (new TemporaryFrameRate(30, 0)) Assert.Equal(30, App.TargetFrameRate);
            Assert.Equal((15, 2), (App.TargetFrameRate, App.VSyncFrames));
        }
        Assert.Equal((60, 0), (App.TargetFrameRate, App.VSyncFrames));
    }
}
