using System.Diagnostics;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;

namespace Norvi.Walks;

/// <summary>
/// The program as <c>./run</c> starts it, on the virtual screen, used with the real mouse and keys. Its sound goes to a file, and its
/// microphone hears one. Every step waits for what it needs, never for a fixed time.
/// </summary>
internal sealed class RealWindow : IDisposable
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(60);
    private static readonly TimeSpan LongestBuild = TimeSpan.FromMinutes(20);
    private static readonly TimeSpan Glance = TimeSpan.FromMilliseconds(60);

    private readonly string folder;
    private readonly Process program;
    private readonly StringBuilder terminal = new();
    private readonly string window;

    /// <param name="folder">Holds the data folder and the sound files; the same one brings the same learner back.</param>
    /// <param name="arguments">For <c>./run</c>.</param>
    public RealWindow(string folder, params string[] arguments) : this(folder, soundDriver: "disk", arguments) { }

    private RealWindow(string folder, string soundDriver, string[] arguments)
    {
        this.folder = folder;
        File.Delete(SocketPath);
        WriteVoice(Path.Combine(folder, "voice.raw"));
        var start = RunCommand(arguments);
        start.RedirectStandardError = true;
        start.Environment["DOTNET_STARTUP_HOOKS"] = typeof(Lookout).Assembly.Location;
        start.Environment[Lookout.Variable] = SocketPath;
        start.Environment["SDL_AUDIO_DRIVER"] = soundDriver;
        start.Environment["SDL_AUDIO_DISK_INPUT_FILE"] = Path.Combine(folder, "voice.raw");
        start.Environment["SDL_AUDIO_DISK_OUTPUT_FILE"] = PlayedPath;
        program = Process.Start(start)!;
        program.ErrorDataReceived += (_, line) =>
        {
            lock (terminal) terminal.AppendLine(line.Data);
        };
        program.BeginErrorReadLine();
        window = Wait(() => VirtualScreen.Run("xdotool", "search", "--all", "--onlyvisible", "--pid", program.Id, "--name", "^Norvi"), "its window", LongestBuild);
    }

    public string Data => Path.Combine(folder, "data");

    /// <summary>What it has played: stereo floating-point samples.</summary>
    public string PlayedPath => Path.Combine(folder, "played.raw");

    /// <summary>Time that all its threads have spent on a core.</summary>
    public TimeSpan ProcessorTime => Refreshed.TotalProcessorTime;

    public double ResidentMegabytes => Megabytes(Refreshed);

    /// <summary>The processes of this name that it has started and that still run.</summary>
    public List<Process> Children(string name) =>
        [.. (VirtualScreen.Run("pgrep", "-P", program.Id, "-x", name) ?? "").Split('\n', StringSplitOptions.RemoveEmptyEntries).SelectMany(Find)];

    private string SocketPath => Path.Combine(folder, "lookout");

    private Process Refreshed
    {
        get
        {
            program.Refresh();
            return program;
        }
    }

    /// <summary>Without loudspeaker and microphone, for measuring the program and not the writing of sound to a file.</summary>
    public static RealWindow WithoutSound(string folder, params string[] arguments) => new(folder, soundDriver: "none", arguments);

    public static double Megabytes(Process process) => process.WorkingSet64 / (double)(1 << 20);

    public MemoryWatch WatchMemory() => new(program.Id);

    public View Look()
    {
        using var socket = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified) { ReceiveTimeout = (int)Patience.TotalMilliseconds };
        socket.Connect(new UnixDomainSocketEndPoint(SocketPath));
        return JsonSerializer.Deserialize<View>(new NetworkStream(socket))!;
    }

    /// <exception cref="TimeoutException">It did not come; the message tells what the window shows instead.</exception>
    public View Until(Func<View, bool> condition, string what) => Wait(() => Look() is var view && condition(view) ? view : null, what, Patience);

    /// <summary>Waits until the activity of this class can be used.</summary>
    public View UntilShown(string screen) => Until(view => view.Screen == screen && !view.IsLoading, screen);

    public View UntilSeen(string text) => Until(view => !view.IsLoading && view.Sees(text), $"the text \"{text}\"");

    /// <summary>Waits until the control can be pressed and has come to its place.</summary>
    public Control UntilUsable(string name)
    {
        Control? before = null;
        return Wait(AtRest, $"the control \"{name}\"", Patience);

        Control? AtRest()
        {
            var (last, now) = (before, before = Look() is { IsLoading: false } view ? view.Find(name) : null);
            // What bounces never stands quite still.
            return now is not null && last is not null && Math.Abs(now.X - last.X) + Math.Abs(now.Y - last.Y) <= 2 ? now : null;
        }
    }

    /// <summary>Clicks until it has its effect: like a person, whose click on a panel that has only just opened is not taken.</summary>
    public View Click(string name, Func<View, bool> effect, string what)
    {
        var again = DateTime.MinValue;
        return Until(
            view =>
            {
                if (effect(view)) return true;
                if (DateTime.UtcNow < again || view.IsLoading || view.Find(name) is null) return false;
                Click(name);
                again = DateTime.UtcNow.AddSeconds(3);
                return false;
            },
            $"{what}, after a click on \"{name}\",");
    }

    public void Click(string name) => Click(UntilUsable(name));

    public void Click(Control control) => Point(control, "click", 1);

    public void Hold(Control control) => Point(control, "mousedown", 1);

    public void Release() => Do("mouseup", 1);

    /// <summary>Turns the wheel over the middle of the window until the control shows.</summary>
    public void ScrollTo(string name) => Until(
        view =>
        {
            if (view.Find(name) is null && view.Controls is [_, ..] controls) Point(controls[controls.Count / 2], "click", 5);
            return view.Find(name) is not null;
        },
        $"the control \"{name}\", by scrolling,");

    public void Type(string text) => Do("type", "--", text);

    /// <param name="key">As X names it: "Return", "Escape", "ctrl+a".</param>
    public void Press(string key) => Do("key", key);

    public void Resize(int width, int height) => Do("windowsize", "--sync", window, width, height);

    public void Minimise() => Do("windowminimize", "--sync", window);

    public void Restore() => Do("windowactivate", "--sync", window);

    /// <summary>Stops the program for a while, as a machine does that has no time for it.</summary>
    public void HoldStill(TimeSpan time)
    {
        VirtualScreen.Run("kill", "-STOP", program.Id);
        Thread.Sleep(time);
        VirtualScreen.Run("kill", "-CONT", program.Id);
    }

    /// <summary>Keeps the window's picture, and answers how many colours it has.</summary>
    public int SavePicture(string path)
    {
        VirtualScreen.Run("import", "-window", window, path);
        return int.Parse(VirtualScreen.Run("identify", "-format", "%k", path) ?? throw Failure("There is no picture"));
    }

    /// <summary>Starts the program a second time with a link, as a browser would.</summary>
    public void OpenLink(string link)
    {
        using var second = Process.Start(RunCommand([link]))!;
        if (!second.WaitForExit(Patience) || second.ExitCode != 0) throw Failure("The second start has not handed its link over");
    }

    /// <summary>Closes the window by its corner.</summary>
    /// <exception cref="InvalidOperationException">The program did not end well, left a process behind, or has logged an error.</exception>
    public void Close()
    {
        List<Process> children = [.. Children("Norvi.Service"), .. Children("ffmpeg")];
        VirtualScreen.Run("wmctrl", "-i", "-c", window);
        if (!program.WaitForExit(Patience)) throw Failure("The program does not end");
        if (program.ExitCode != 0) throw Failure($"The program has ended with code {program.ExitCode}");
        if (children.Exists(child => !child.WaitForExit(TimeSpan.FromSeconds(10)))) throw Failure("A process has outlived the program");
        if (File.ReadLines(Path.Combine(Data, "norvi.log")).FirstOrDefault(line => line.Contains(" !!! ")) is { } error)
            throw Failure($"The log has an error: {error}");
    }

    public void Dispose()
    {
        program.Kill();
        program.WaitForExit(Patience);
        program.Dispose();
    }

    private static IEnumerable<Process> Find(string id)
    {
        try
        {
            return [Process.GetProcessById(int.Parse(id))];
        }
        catch (ArgumentException)
        {
            return [];
        }
    }

    /// <summary>Ten seconds of a hum, in the form that the sound library reads a microphone from.</summary>
    private static void WriteVoice(string path)
    {
        const int rate = 44_100;
        using var file = new BinaryWriter(File.Create(path));
        for (var sample = 0; sample < 10 * rate; sample++) file.Write(.3f * MathF.Sin(MathF.Tau * 220 * sample / rate));
    }

    private ProcessStartInfo RunCommand(string[] arguments)
    {
        var start = VirtualScreen.Use(new ProcessStartInfo(Checkout.Run, arguments) { Environment = { ["NORVI_DATA"] = Data, ["LANG"] = "en_GB.UTF-8" } });
        foreach (var name in (string[])["NORVI_QUIET", "LC_ALL", "LC_MESSAGES", "LANGUAGE"]) start.Environment.Remove(name);
        return start;
    }

    private void Point(Control control, string action, int button) => Do("mousemove", "--window", window, control.X, control.Y, action, button);

    private void Do(params object[] command) => _ = VirtualScreen.Run("xdotool", command) ?? throw Failure($"xdotool {command[0]} has failed");

    private T Wait<T>(Func<T?> find, string what, TimeSpan longest) where T : class
    {
        for (var waited = Stopwatch.StartNew(); waited.Elapsed < longest; Thread.Sleep(Glance))
        {
            if (program.HasExited) throw Failure($"The program has ended while {what} was waited for");
            if (find() is { } found) return found;
        }
        throw new TimeoutException(Failure($"Waited in vain for {what}. The window shows {Look()}").Message);
    }

    private InvalidOperationException Failure(string what)
    {
        lock (terminal) return new InvalidOperationException($"{what}\nIts terminal:\n{terminal}");
    }
}
