using System.Diagnostics;

namespace Norvi.Walks;

/// <summary>A desktop in memory with a window manager, so that nothing gets in the way of whoever sits at the machine.</summary>
internal static class VirtualScreen
{
    private static readonly TimeSpan LongestTool = TimeSpan.FromSeconds(30);
    private static readonly Lazy<string> Display = new(Start);

    /// <summary>Has the program use it.</summary>
    public static ProcessStartInfo Use(ProcessStartInfo program)
    {
        program.Environment["DISPLAY"] = Display.Value;
        program.Environment.Remove("WAYLAND_DISPLAY");
        return program;
    }

    /// <summary>Runs a tool there, and answers what it printed; null when it failed.</summary>
    public static string? Run(string tool, params IEnumerable<object> arguments) => Run(Display.Value, tool, arguments);

    private static string? Run(string display, string tool, IEnumerable<object> arguments)
    {
        using var process = Process.Start(Quiet(tool, display, [.. arguments.Select(argument => $"{argument}")]))!;
        process.BeginErrorReadLine();
        var printed = process.StandardOutput.ReadToEndAsync();
        if (process.WaitForExit(LongestTool)) return process.ExitCode == 0 ? printed.Result.Trim() : null;
        process.Kill();
        throw new TimeoutException($"{tool} {string.Join(' ', arguments)} does not end.");
    }

    private static string Start()
    {
        // The window manager ends with the screen.
        var server = Process.Start(Quiet("Xvfb", "", ["-displayfd", "1", "-noreset", "-screen", "0", "1400x1300x24"]))!;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => server.Kill();
        server.BeginErrorReadLine();
        var display = $":{server.StandardOutput.ReadLine()}";
        Process.Start(Quiet("openbox", display, []))!.BeginErrorReadLine();
        if (!SpinWait.SpinUntil(() => Run(display, "wmctrl", ["-m"]) is not null, TimeSpan.FromMinutes(1)))
            throw new TimeoutException("The window manager does not start.");
        return display;
    }

    private static ProcessStartInfo Quiet(string tool, string display, string[] arguments) =>
        new(tool, arguments) { RedirectStandardOutput = true, RedirectStandardError = true, Environment = { ["DISPLAY"] = display } };
}
