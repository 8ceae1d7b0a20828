using System.Diagnostics;

namespace Norvi.Benchmarks;

/// <summary>A screen in memory for programs that need one, where the machine has none.</summary>
internal static class VirtualScreen
{
    private static readonly Lazy<string> Display = new(Start);

    /// <summary>Gives the program a screen unless there is a desktop.</summary>
    public static void Use(ProcessStartInfo program)
    {
        if (program.Environment.ContainsKey("DISPLAY") || program.Environment.ContainsKey("WAYLAND_DISPLAY")) return;
        program.Environment["DISPLAY"] = Display.Value;
    }

    private static string Start()
    {
        var start = new ProcessStartInfo("Xvfb", ["-displayfd", "1", "-screen", "0", "1280x800x24"]) { RedirectStandardOutput = true };
        var server = Process.Start(start)!;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => server.Kill();
        return $":{server.StandardOutput.ReadLine()}";
    }
}
