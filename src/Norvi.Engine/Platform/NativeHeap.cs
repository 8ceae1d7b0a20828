using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Norvi.Engine;

/// <summary>
/// The heap in which pixels and everything of the native libraries lie. Left alone, Linux's keeps what was freed: a heap for each
/// thread, each as large as the largest pictures that it ever held.
/// </summary>
public static class NativeHeap
{
    private const int MapThreshold = -3;
    private const int MostArenas = -8;

    /// <summary>Seconds.</summary>
    private const double LeastPause = 2;

    private static readonly PerRun<StrongBox<double>> LastGiven = new(() => new StrongBox<double>(Clock.Now));

    /// <summary>To be called before other threads begin their work.</summary>
    public static void KeepSmall() => WhereThereIsOne(static () =>
    {
        // Larger blocks get pages of their own, which go back to the system when they are freed.
        _ = SetOption(MapThreshold, 256 << 10);
        _ = SetOption(MostArenas, 2);
    });

    /// <summary>
    /// Collects the garbage, which may hold native objects, and gives all free pages back to the system. That takes some 10 ms: it is
    /// for the moment between two screens, and is left out where those follow each other quickly, as at the start.
    /// </summary>
    internal static void GiveBack()
    {
        var last = LastGiven.Value;
        if (Clock.Now - last.Value < LeastPause) return;
        last.Value = Clock.Now;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        WhereThereIsOne(static () => _ = Trim(0));
    }

    private static void WhereThereIsOne(Action call)
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            call();
        }
        catch (EntryPointNotFoundException)
        {
            // Another C library, with other habits.
        }
    }

    [DllImport("libc", EntryPoint = "mallopt")]
    private static extern int SetOption(int option, int value);

    [DllImport("libc", EntryPoint = "malloc_trim")]
    private static extern int Trim(nuint spare);
}
