using System.Diagnostics;

namespace Norvi.Benchmarks;

/// <summary>One figure that must stay under a limit. Each benchmark is a small class, listed in <see cref="Program"/>.</summary>
internal abstract class Benchmark(string name, double limit, string unit)
{
    public string Name => name;
    public double Limit => limit;
    public string Unit => unit;

    /// <summary>Does the work and answers its figure, in <see cref="Unit"/>.</summary>
    public abstract double Measure();

    /// <summary>Milliseconds that the action usually takes once it is warm: the median of many runs.</summary>
    protected static double MedianMilliseconds(Action<int> action, int runs = 200)
    {
        for (var run = 0; run < runs; run++) action(run);
        var times = new double[runs];
        for (var run = 0; run < runs; run++)
        {
            var begun = Stopwatch.GetTimestamp();
            action(run);
            times[run] = Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
        }
        Array.Sort(times);
        return times[runs / 2];
    }
}
