/*
 * Runs the benchmarks named on the command line one after another in this process and compares
 * each figure with its limit. The exit code is 0 when all are within their limits, 1 when one is
 * over, and 2 when the names do not fit. ManyGamesBenchmark starts this program again and reads
 * its output, so the form of the printed line matters to it.
 */
using System.Globalization;

namespace Norvi.Benchmarks;

/// <summary>Measures what is named, or "all", and prints a line for each. Ends with exit code 1 when a figure is over its limit.</summary>
internal static class Program
{
    /// <summary>
    /// Benchmarks run and are listed in this order, whatever the order of the names given.
    /// </summary>
    private static readonly Benchmark[] All =
    [
        new LabelsBenchmark(),
        new CoreIdleFrameBenchmark(),
        new LocalFilesBenchmark(),
        new FirstFrameBenchmark(),
        StartToHomeBenchmark.Alone,
        StartToHomeBenchmark.WithService,
        new StartBuiltInBenchmark(),
        IdleBenchmark.Still,
        IdleBenchmark.Bouncing,
        IdleBenchmark.Minimised,
        IdleBenchmark.Service,
        IdleBenchmark.ServiceMemory,
        new ManyGamesBenchmark(),
        SwitchBenchmark.Whole,
        SwitchBenchmark.Frame,
        new SceneBenchmark(),
        new ResizeBenchmark(),
        CatalogueBenchmark.Whole,
        CatalogueBenchmark.Step,
        new InterfaceLanguageBenchmark(),
        AnswersBenchmark.OfGame,
        AnswersBenchmark.OfMark,
        new AchievementsBenchmark(),
        new BundleBenchmark(),
        new DownloadBenchmark(),
        new TopicDownloadBenchmark(),
        new ReplyBenchmark(),
        new RefreshBenchmark(),
        new IdleIconsBenchmark(),
        new PoolBenchmark(),
        new LongListBenchmark(),
        new MixingBenchmark(),
        VideoSeekBenchmark.Starter,
        VideoSeekBenchmark.Large,
        VideoPlaybackBenchmark.Pictures,
        VideoPlaybackBenchmark.Sync,
        VideoPlaybackBenchmark.Paused,
        ReviewBenchmark.Save,
        ReviewBenchmark.Export,
        new EasyGameShuffleBenchmark(),
        new BoardBuildBenchmark(),
        new ParticlesBenchmark(),
        new SearchBenchmark(),
        new InstitutionsBenchmark(),
        ServiceBenchmark.Uploads,
        ServiceBenchmark.Search,
        new HomePagesBenchmark(),
        new PhraseBookBenchmark(),
    ];

    private static int Main(string[] names)
    {
        var chosen = names.Contains("all") ? All : [.. All.Where(benchmark => names.Contains(benchmark.Name))];
        // "labels nosuch" finds one benchmark for two names and is refused; so is "labels labels".
        // With "all" the chosen array is All itself, and other names beside it do not matter.
        if (chosen.Length == 0 || (chosen != All && chosen.Length < names.Length))
        {
            Console.Error.WriteLine($"Name what to measure: all, {string.Join(", ", All.Select(benchmark => benchmark.Name))}");
            return 2;
        }
        // Figures only: the log of what is measured in this process stays out of the terminal.
        Environment.SetEnvironmentVariable("NORVI_QUIET", "1");
        var kept = true;
        foreach (var benchmark in chosen)
        {
            var figure = benchmark.Measure();
            // Infinity is over every finite limit, which is how LongListBenchmark reports a list
            // that does not come to rest.
            var ok = figure <= benchmark.Limit;
            // One figure over its limit decides the exit code, but the remaining benchmarks still
            // run.
            kept &= ok;
            // The invariant culture keeps the decimal point, and the figure stays the second word;
            // ManyGamesBenchmark parses it that way.
            Console.WriteLine(string.Create(
                CultureInfo.InvariantCulture,
                $"{benchmark.Name,-15}{figure,10:0.###} {benchmark.Unit,-3} limit {benchmark.Limit} {benchmark.Unit}  {(ok ? "ok" : "over")}"));
        }
        return kept ? 0 : 1;
    }
}
