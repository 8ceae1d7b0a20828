using Norvi.Tests.Hosting;
using Norvi.Walks;

namespace Norvi.Benchmarks;

/// <summary>The share of one core that the real window takes, without a graphics card, while nobody touches it: the worst of several pages.</summary>
internal sealed class IdleBenchmark(string name, double limit, string unit, Func<IdleBenchmark.Figures, double> figure) : Benchmark(name, limit, unit)
{
    /// <summary>A page has come in and its sounds have ended by then.</summary>
    private static readonly TimeSpan Settling = TimeSpan.FromSeconds(6);
    private static readonly TimeSpan Watched = TimeSpan.FromSeconds(6);
    private static readonly Lazy<Figures> Measured = new(Walk);

    /// <summary>The list of languages, where nothing moves.</summary>
    public static IdleBenchmark Still { get; } = new("idle", 1, "%", figures => figures.Still);

    /// <summary>A language's page, the path, the choice of games, a game's help, and a question that waits for its answer.</summary>
    public static IdleBenchmark Bouncing { get; } = new("idle-bouncing", 5, "%", figures => figures.Bouncing);

    public static IdleBenchmark Minimised { get; } = new("idle-minimised", 2, "%", figures => figures.Minimised);

    public static IdleBenchmark Service { get; } = new("idle-service", .5, "%", figures => figures.Service);

    public static IdleBenchmark ServiceMemory { get; } = new("service-memory", 100, "MB", figures => figures.ServiceMegabytes);

    public override double Measure() => figure(Measured.Value);

    private static Figures Walk()
    {
        using var folder = new TemporaryFolder();
        using var window = RealWindow.WithoutSound(folder.Path, "--drawing=software");
        var learner = new Learner(window);
        List<double> bouncing = [];

        window.UntilShown(Learner.Home);
        var still = Share();
        learner.OpenLanguage(Learner.French);
        bouncing.Add(Share());
        learner.OpenPath("Getting started");
        bouncing.Add(Share());
        learner.OpenTopic("animals");
        bouncing.Add(Share());
        window.Click("game-EasyGame", view => view.Sees("No loudspeaker"), "what is said without sound");
        window.Click("m_ButtonA", view => view.Find("StartGameButton") is not null, "the game's help");
        bouncing.Add(Share());
        window.Minimise();
        var minimised = Share();
        window.Restore();
        window.Click("StartGameButton", view => view.Find("ImageBox") is not null, "a question");
        bouncing.Add(Share());

        var service = window.Children("Norvi.Service").Single();
        var serviceShare = ShareOf(() =>
        {
            service.Refresh();
            return service.TotalProcessorTime;
        });
        return new Figures(still, bouncing.Max(), minimised, serviceShare, RealWindow.Megabytes(service));

        double Share() => ShareOf(() => window.ProcessorTime);
    }

    private static double ShareOf(Func<TimeSpan> processorTime)
    {
        Thread.Sleep(Settling);
        var before = processorTime();
        Thread.Sleep(Watched);
        return 100 * (processorTime() - before) / Watched;
    }

    internal sealed record Figures(double Still, double Bouncing, double Minimised, double Service, double ServiceMegabytes);
}
