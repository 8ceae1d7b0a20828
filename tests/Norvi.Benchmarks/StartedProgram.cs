using System.Diagnostics;

namespace Norvi.Benchmarks;

/// <summary>The program as people start it, in a window of its own. On a machine without a desktop it gets a virtual screen.</summary>
internal sealed class StartedProgram : IDisposable
{
    private const string FirstFrame = "The first frame is drawn.";

    private readonly Process program;
    private readonly string data;

    private StartedProgram(Process program, string data, double millisecondsToFirstFrame)
    {
        this.program = program;
        this.data = data;
        MillisecondsToFirstFrame = millisecondsToFirstFrame;
    }

    /// <summary>From the start of the process on.</summary>
    public double MillisecondsToFirstFrame { get; }

    /// <summary>Time that all its threads have spent on a core.</summary>
    public TimeSpan ProcessorTime
    {
        get
        {
            program.Refresh();
            return program.TotalProcessorTime;
        }
    }

    /// <summary>Starts the program and waits for its first frame.</summary>
    public static StartedProgram Start()
    {
        var start = new ProcessStartInfo(FindProgram()) { RedirectStandardError = true };
        start.Environment.Remove("NORVI_QUIET");
        // Data of its own: a program that runs already would only show its window.
        var data = Directory.CreateTempSubdirectory("norvi-benchmark-").FullName;
        start.Environment["NORVI_DATA"] = data;
        VirtualScreen.Use(start);
        var begun = Stopwatch.GetTimestamp();
        var program = Process.Start(start)!;
        while (program.StandardError.ReadLine() is { } line)
        {
            if (!line.Contains(FirstFrame)) continue;
            var taken = Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
            // Nobody reads on: a full pipe would stop the program.
            _ = program.StandardError.ReadToEndAsync();
            return new StartedProgram(program, data, taken);
        }
        throw new InvalidOperationException("The program ended before its first frame.");
    }

    public void Dispose()
    {
        program.Kill();
        program.WaitForExit();
        program.Dispose();
        Directory.Delete(data, recursive: true);
    }

    /// <summary>What ./run has built, which is compiled ahead of time.</summary>
    private static string FindProgram()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            var built = Path.Combine(folder.FullName, "artifacts", "run", "Norvi");
            if (File.Exists(built)) return built;
        }
        throw new FileNotFoundException("Call ./run once: it builds the program that is measured here.");
    }
}
