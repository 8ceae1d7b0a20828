/*
 * Holds two benchmarks of the engine's core. The first fills a scene with routines, timers and
 * conditions that stay waiting, then times one event and one frame on a virtual clock. The second
 * stores an array as a learner's local file, loads it again and answers the slower of the two
 * medians.
 */
using System.Collections;
using Norvi.app.events.system;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using Norvi.util.json;
using Norvi.util.tasks;
using Norvi.util.timer;

namespace Norvi.Benchmarks;

/// <summary>
/// A frame in which everything waits: 7 workers for routines, 10 timers and 10 conditions. One event goes through 20 registries.
/// </summary>
internal sealed class CoreIdleFrameBenchmark() : Benchmark("core-idle-frame", 50, "us")
{
    private const int Hour = 3_600_000;

    public override double Measure()
    {
        Clock.UseVirtual(new DateTime(2026, 1, 2));
        using var loop = new FrameLoop(new OffscreenHost());
        Scene.Root.Children.Add(new SceneObject("root") { Components = { new Root() } });
        // Each handler gets a registry of its own, so the event has to pass through 20 of them
        // instead of one with 20 handlers.
        for (var index = 0; index < 20; index++) EventQueue.CreateEventRegistry().RegisterEventHandler<SystemBackButtonEvent>(static _ => { });
        for (var index = 0; index < 10; index++) _ = TaskUtility.WaitUntil(static () => false);
        // The factor turns milliseconds into the microseconds of the limit: 0.05 ms become 50.
        return 1_000 * MedianMilliseconds(_ =>
        {
            // Warm-up and timed runs make 10,000 steps of 1/60 second, about 167 seconds in all.
            // That is far short of the timers' hour, so they are still waiting at the end.
            Clock.Advance(1 / 60.0);
            EventQueue.SendEvent(new SystemBackButtonEvent());
            loop.RunFrame();
        }, runs: 5_000);
    }

    /// <summary>
    /// Gives the pool the context on which it starts its routines, and updates the timers with each
    /// fixed step.
    /// </summary>
    private sealed class Root : Component, ICoroutineContext
    {
        private readonly FunctionTimerManager timers = new();

        public Routine StartCoroutine(IEnumerator routine) => Run(routine);

        protected override void OnCreate()
        {
            _ = new CoroutinePool(this, 7);
            for (var index = 0; index < 10; index++) timers.AddTimer(new FunctionTimer(Hour, null));
        }

        protected override void OnFixedStep() => timers.Update();
    }
}

/// <summary>Storing or loading a megabyte of JSON for a learner who is signed in, whichever takes longer.</summary>
internal sealed class LocalFilesBenchmark() : Benchmark("local-files", 50, "ms")
{
    private const int Numbers = 150_000;

    public override double Measure()
    {
        using var folder = new TemporaryFolder();
        using var loop = new FrameLoop(new OffscreenHost());
        Folders.Use(folder.Path);
        var learner = Guid.NewGuid();
        // The numbers 100,000 to 249,999 have six digits each. With a comma that is 7 bytes, so
        // 150,000 of them make about 1.05 MB.
        var record = Enumerable.Range(100_000, Numbers).ToArray();
        // Storing has to come first, since loading reads the file that it leaves behind.
        var storing = MedianMilliseconds(_ => Check(LocalDataHelper.StoreLocalData("scores.txt", record, learner)), runs: 15);
        var loading = MedianMilliseconds(_ => Check(LocalDataHelper.LoadLocalData("scores.txt", out int[]? _, learner)), runs: 15);
        return Math.Max(storing, loading);

        static void Check(bool succeeded)
        {
            if (!succeeded) throw new InvalidOperationException("The file can't be written or read.");
        }
    }
}
