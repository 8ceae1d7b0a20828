/*
 * Starts and ends the application ten times in one process and checks that nothing of a run stays
 * in memory. Use leaves unfinished work with many holders and notes each object by a weak
 * reference, Run collects the garbage, and the test looks for objects that are still alive. The
 * total memory is compared as well, for what no reference was noted of.
 */
using System.Collections;
using System.Runtime.CompilerServices;
using Norvi.app.activities.browse;
using Norvi.app.events.system;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using Norvi.util.tasks;
using Norvi.util.timer;

namespace Norvi.Tests.Application;

[Collection(ApplicationTests.Name)]
public sealed class RestartTests
{
    private const int Runs = 10;

    /// <summary>Runs after which all caches are full that belong to the process: fonts, compiled code, types.</summary>
    private const int Settled = 4;

    /// <summary>Far less than one run needs.</summary>
    private const long Noise = 500_000;

    [Fact]
    public void Ten_runs_in_one_process_leave_nothing_of_themselves()
    {
        var settled = 0L;
        for (var run = 1; run <= Runs; run++)
        {
            var remains = Run().Where(item => item.Remains.IsAlive).Select(item => item.Name).Distinct();
            Assert.Empty(remains);
            // The measure is taken after run 4, so the six runs after it together may add at most
            // 500,000 bytes. Using less is always allowed.
            if (run == Settled) settled = GC.GetTotalMemory(forceFullCollection: true);
        }
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - settled, long.MinValue, Noise);
    }

    /// <summary>Starts the application, leaves work of every kind unfinished, and ends it.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static List<(string Name, WeakReference Remains)> Run()
    {
        // Use has to be a method of its own that is not inlined, or its local variables could keep
        // the objects alive during the collection.
        var made = Use();
        GC.Collect();
        GC.WaitForPendingFinalizers();
        // The first collection finds objects with finalizers, and only after these have run can a
        // second one free them.
        GC.Collect();
        return made;
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static List<(string Name, WeakReference Remains)> Use()
    {
        using var app = new TestApp();
        app.UntilShown<BrowseActivity>();
        // Holds names and weak references only, so the list itself keeps nothing alive.
        var made = new List<(string, WeakReference)>();
        foreach (var item in Scene.Root.FindAll<Component>(inactiveToo: true))
            made.Add(($"{item.GetType().Name} of {item.Object.Name}", new WeakReference(item)));

        // From here on each object is given to a different holder and never taken back, so ending
        // the application must make every holder let go. The names tell which one did not.
        EventQueue.CreateEventRegistry().RegisterEventHandler<SystemBackButtonEvent>(new Left("event handler", made).Handle);
        Log.Written += new Left("listener of the log", made).Handle;
        FunctionTimerManager.Instance!.AddTimer(new FunctionTimer(100_000, new Left("timer", made).Call));
        Routines.Run(new Left("routine", made).Wait());
        TaskUtility.WaitUntil(new Left("wait", made).IsDone).RunWithoutAwait();
        TaskUtility.Delay(100_000).ContinueWith(new Left("delay", made).Handle, TaskScheduler.Current);
        return made;
    }

    /// <summary>Something that the run holds until its end.</summary>
    private sealed class Left
    {
        public Left(string name, List<(string, WeakReference)> made) => made.Add((name, new WeakReference(this)));

        public void Call() { }

        public void Handle(object _) { }

        /// <summary>
        /// Never true, so that the wait and the routine are still pending when the application
        /// ends.
        /// </summary>
        public bool IsDone() => false;

        public IEnumerator Wait()
        {
            while (!IsDone()) yield return null;
        }
    }
}
