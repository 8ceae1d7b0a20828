namespace Norvi.Benchmarks;

/// <summary>From the start of the process to the first painted frame: the middle one of several starts, after one that fills the caches.</summary>
internal sealed class FirstFrameBenchmark() : Benchmark("first-frame", 0.5, "s")
{
    private const int Starts = 7;

    public override double Measure()
    {
        StartedProgram.Start().Dispose();
        var times = new double[Starts];
        for (var start = 0; start < Starts; start++)
        {
            using var program = StartedProgram.Start();
            times[start] = program.MillisecondsToFirstFrame / 1000;
        }
        Array.Sort(times);
        return times[Starts / 2];
    }
}

/// <summary>The share of one core that the window takes while nobody touches it.</summary>
internal sealed class IdleBenchmark() : Benchmark("idle", 1, "%")
{
    private static readonly TimeSpan Settling = TimeSpan.FromSeconds(5);
    private static readonly TimeSpan Watched = TimeSpan.FromSeconds(10);

    public override double Measure()
    {
        using var program = StartedProgram.Start();
        Thread.Sleep(Settling);
        var before = program.ProcessorTime;
        Thread.Sleep(Watched);
        return 100 * (program.ProcessorTime - before) / Watched;
    }
}
