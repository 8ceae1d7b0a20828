namespace Norvi.Engine;

/// <summary>Knows where the ffmpeg program is, and sees to it that none of its processes outlives the run.</summary>
internal sealed class Decoders : IDisposable
{
    private static readonly PerRun<Decoders> State = new();

    private readonly List<DecoderProcess> processes = [];

    public static Decoders OfThisRun => State.Value;

    /// <summary>Where the program is looked for: beside this one, then on the search path.</summary>
    public IReadOnlyList<string> Folders { get; set; } =
        [AppContext.BaseDirectory, .. (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator)];

    public bool HasProgram => FindProgram() is not null;

    public int Started { get; private set; }

    public int Running => processes.Count(process => !process.HasEnded);

    /// <param name="inputOptions">How the file is to be read.</param>
    /// <param name="outputOptions">What is to be made of it.</param>
    /// <param name="read">Takes the program's output, on a thread of its own.</param>
    public DecoderProcess Start(string file, string[] inputOptions, string[] outputOptions, Action<Stream> read)
    {
        // Files come from downloads: what is no plain video could make the program open other files, or addresses.
        string[] arguments =
        [
            "-nostdin", "-v", "error", "-protocol_whitelist", "file", "-format_whitelist", "mov,matroska,ogg",
            .. inputOptions, "-i", $"file:{file}", .. outputOptions, "pipe:1",
        ];
        var process = new DecoderProcess(FindProgram(), arguments, read);
        processes.RemoveAll(earlier => earlier.HasEnded);
        processes.Add(process);
        Started++;
        return process;
    }

    public void Dispose()
    {
        processes.ForEach(process => process.Dispose());
        processes.ForEach(process => process.WaitForEnd(TimeSpan.FromSeconds(2)));
    }

    /// <summary>An entry of the search path that is not absolute means the working folder, where anything may lie.</summary>
    private string? FindProgram() => Folders
        .Where(Path.IsPathFullyQualified)
        .Select(folder => Path.Combine(folder, OperatingSystem.IsWindows() ? "ffmpeg.exe" : "ffmpeg"))
        .FirstOrDefault(File.Exists);
}
