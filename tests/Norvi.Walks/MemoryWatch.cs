namespace Norvi.Walks;

/// <summary>Looks at the memory of a program and its video processes twenty times a second, and keeps the most.</summary>
internal sealed class MemoryWatch : IDisposable
{
    private static readonly TimeSpan Pause = TimeSpan.FromMilliseconds(50);

    private readonly Lock gate = new();
    private readonly int program;
    private readonly Timer timer;
    private double most;

    public MemoryWatch(int program)
    {
        this.program = program;
        timer = new Timer(_ => Look(), null, TimeSpan.Zero, Pause);
    }

    /// <summary>The most resident megabytes since this was last asked.</summary>
    public double TakeMost()
    {
        Look();
        lock (gate)
        {
            (var taken, most) = (most, 0);
            return taken;
        }
    }

    public void Dispose() => timer.Dispose();

    /// <summary>Nothing, of a process or thread that has ended meanwhile.</summary>
    private static string Read(string path)
    {
        try
        {
            return File.ReadAllText(path);
        }
        catch (IOException)
        {
            return "";
        }
    }

    private static double Megabytes(string status, string name) =>
        status.Split('\n').Where(line => line.StartsWith(name, StringComparison.Ordinal)).Sum(line => int.Parse(line[name.Length..^2])) / 1024.0;

    private void Look()
    {
        var decoders = Children().Select(child => Read($"/proc/{child}/status")).Where(status => status.StartsWith("Name:\tffmpeg", StringComparison.Ordinal)).ToList();
        // The decoders all run the same libraries, which lie in memory once.
        var now = Megabytes(Read($"/proc/{program}/status"), "VmRSS:")
            + decoders.Sum(status => Megabytes(status, "RssAnon:"))
            + decoders.Select(status => Megabytes(status, "RssFile:")).DefaultIfEmpty().Max();
        lock (gate) most = Math.Max(most, now);
    }

    private string[] Children()
    {
        try
        {
            var threads = Directory.GetDirectories($"/proc/{program}/task");
            return [.. threads.SelectMany(thread => Read($"{thread}/children").Split(' ', StringSplitOptions.RemoveEmptyEntries))];
        }
        catch (IOException)
        {
            return [];
        }
    }
}
