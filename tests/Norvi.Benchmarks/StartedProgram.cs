using System.Diagnostics;
using Norvi.Walks;

namespace Norvi.Benchmarks;

/// <summary>The program as people start it, in a window on the virtual screen, for timing its start.</summary>
internal sealed class StartedProgram : IDisposable
{
    public const string FirstFrame = "The first frame is drawn.";

    /// <summary>The home screen is there, and takes clicks.</summary>
    public const string HomeScreen = "The application has started.";

    private static readonly TimeSpan LongestStart = TimeSpan.FromSeconds(30);

    private readonly Process program;
    private readonly DirectoryInfo? ownData;

    private StartedProgram(Process program, DirectoryInfo? ownData, double millisecondsToStart)
    {
        this.program = program;
        this.ownData = ownData;
        MillisecondsToStart = millisecondsToStart;
    }

    /// <summary>From the start of the process to the moment that was waited for.</summary>
    public double MillisecondsToStart { get; }

    /// <summary>Starts the program and waits until it logs that it has come so far.</summary>
    /// <param name="until">What it logs.</param>
    /// <param name="data">The folder of earlier starts; without one this is the first.</param>
    /// <param name="command">What starts it; without one the program itself, alone.</param>
    public static StartedProgram Start(string until = FirstFrame, string? data = null, string? command = null)
    {
        var start = new ProcessStartInfo(command ?? FindProgram()) { RedirectStandardError = true };
        start.Environment.Remove("NORVI_QUIET");
        // Data of its own: a program that runs already would only show its window.
        var ownData = data is null ? Directory.CreateTempSubdirectory("norvi-benchmark-") : null;
        start.Environment["NORVI_DATA"] = data ?? ownData!.FullName;
        VirtualScreen.Use(start);
        var begun = Stopwatch.GetTimestamp();
        var program = Process.Start(start)!;
        using var limit = new Timer(_ => program.Kill(), null, LongestStart, Timeout.InfiniteTimeSpan);
        while (program.StandardError.ReadLine() is { } line)
        {
            if (!line.Contains(until)) continue;
            var taken = Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
            // Nobody reads on: a full pipe would stop the program.
            _ = program.StandardError.ReadToEndAsync();
            return new StartedProgram(program, ownData, taken);
        }
        throw new InvalidOperationException($"The program ended without a word of this: {until}");
    }

    public void Dispose()
    {
        // As people end it, so that it keeps for its next start what it would keep.
        VirtualScreen.Run("kill", program.Id);
        if (!program.WaitForExit(LongestStart)) program.Kill();
        program.Dispose();
        ownData?.Delete(recursive: true);
    }

    /// <summary>What ./run has built, which is compiled ahead of time.</summary>
    private static string FindProgram()
    {
        var built = Path.Combine(Checkout.Root, "artifacts", "run", "Norvi");
        return File.Exists(built) ? built : throw new FileNotFoundException("Call ./run once: it builds the program that is measured here.");
    }
}
