using Norvi.Service.Hosting;
using Norvi.Tests.Hosting;
using Norvi.Walks;

namespace Norvi.Benchmarks;

/// <summary>The middle one of several starts, after one that fills the caches.</summary>
internal abstract class StartBenchmark(string name, double limit) : Benchmark(name, limit, "s")
{
    private const int Starts = 7;

    public override double Measure()
    {
        StartAndEnd();
        var times = new double[Starts];
        for (var start = 0; start < Starts; start++) times[start] = StartAndEnd() / 1000;
        Array.Sort(times);
        return times[Starts / 2];
    }

    /// <summary>Milliseconds that the start took.</summary>
    protected abstract double StartAndEnd();
}

/// <summary>From the start of the process to the first painted frame, with an empty data folder.</summary>
internal sealed class FirstFrameBenchmark() : StartBenchmark("first-frame", 0.5)
{
    protected override double StartAndEnd()
    {
        using var program = StartedProgram.Start();
        return program.MillisecondsToStart;
    }
}

/// <summary>From the start of the process to the home screen, for a learner who comes back.</summary>
internal sealed class StartToHomeBenchmark : StartBenchmark
{
    private readonly bool hasService;
    private string data = "";

    private StartToHomeBenchmark(string name, double limit, bool hasService) : base(name, limit) => this.hasService = hasService;

    public static StartToHomeBenchmark Alone { get; } = new("start-to-home", 1, hasService: false);

    /// <summary>With the web service of this machine, which is asked for the version and the catalogue.</summary>
    public static StartToHomeBenchmark WithService { get; } = new("start-online", 2, hasService: true);

    public override double Measure()
    {
        using var folder = new TemporaryFolder();
        data = Directory.CreateDirectory(folder["application"]).FullName;
        if (!hasService) return base.Measure();
        var service = LocalService.Start(new ServiceOptions
        {
            Port = 0,
            Data = folder["service"],
            Content = Path.Combine(AppContext.BaseDirectory, "content"),
            ClientSettings = Path.Combine(data, "service.json"),
        }).GetAwaiter().GetResult();
        try
        {
            return base.Measure();
        }
        finally
        {
            service.DisposeAsync().AsTask().GetAwaiter().GetResult();
        }
    }

    protected override double StartAndEnd()
    {
        using var program = StartedProgram.Start(StartedProgram.HomeScreen, data);
        return program.MillisecondsToStart;
    }
}

/// <summary>From <c>./run</c>, with nothing to build, to the home screen of a signed-in learner. The service starts with the program.</summary>
internal sealed class StartBuiltInBenchmark() : StartBenchmark("start-built-in", 1.2)
{
    private string data = "";

    public override double Measure()
    {
        using var folder = new TemporaryFolder();
        using (var window = new RealWindow(folder.Path))
        {
            new Learner(window).SignUp();
            window.Close();
            data = window.Data;
        }
        return base.Measure();
    }

    protected override double StartAndEnd()
    {
        using var program = StartedProgram.Start(StartedProgram.HomeScreen, data, Checkout.Run);
        return program.MillisecondsToStart;
    }
}
