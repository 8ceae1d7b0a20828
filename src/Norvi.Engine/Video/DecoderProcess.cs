using System.Diagnostics;

namespace Norvi.Engine;

/// <summary>
/// One run of the ffmpeg program, started and read on a thread of its own. Should this process be killed, that one ends at its next
/// write to the pipe.
/// </summary>
internal sealed class DecoderProcess : IDisposable
{
    /// <summary>
    /// Has Linux's C library give the program one heap of large pages. A decoder fills tens of megabytes at its start, and getting them
    /// four kilobytes at a time takes a quarter of a long seek. Other systems ignore it.
    /// </summary>
    private const string LargePages = "glibc.malloc.hugetlb=1:glibc.malloc.arena_max=1:glibc.malloc.top_pad=0x4000000";

    private readonly Lock gate = new();
    private readonly Thread thread;
    private Process? process;
    private bool isDisposed;
    private volatile bool hasEnded;

    /// <param name="program">Null when it was not found.</param>
    public DecoderProcess(string? program, string[] arguments, Action<Stream> read)
    {
        thread = new Thread(() =>
        {
            try
            {
                Problem = program is null ? "the program ffmpeg is not installed" : Run(program, arguments, read);
            }
            // Nothing that a damaged file or a broken pipe causes may leave this thread.
            catch (Exception fault)
            {
                Problem = fault.Message;
            }
            hasEnded = true;
        })
        { IsBackground = true, Name = "Video decoder" };
        thread.Start();
    }

    /// <summary>The process is gone, and all its output has been read.</summary>
    public bool HasEnded => hasEnded;

    /// <summary>Once it has ended: why it failed, or null.</summary>
    public string? Problem { get; private set; }

    public void WaitForEnd(TimeSpan limit) => thread.Join(limit);

    public void Dispose()
    {
        lock (gate)
        {
            isDisposed = true;
            process?.Kill();
        }
    }

    private static string? LastLine(StreamReader complaints)
    {
        string? last = null;
        while (complaints.ReadLine() is { } line) last = line;
        return last;
    }

    private string? Run(string program, string[] arguments, Action<Stream> read)
    {
        lock (gate)
        {
            if (isDisposed) return null;
        }
        var command = new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true, CreateNoWindow = true };
        command.Environment.TryAdd("GLIBC_TUNABLES", LargePages);
        using var started = Process.Start(command)!;
        using var output = started.StandardOutput;
        using var complaints = started.StandardError;
        var complaint = Task.Factory.StartNew(() => LastLine(complaints), TaskCreationOptions.LongRunning);
        try
        {
            lock (gate)
            {
                if (isDisposed) return null;
                process = started;
            }
            read(output.BaseStream);
            // A reader that has had enough leaves the rest unread.
            output.Close();
            started.WaitForExit();
            return started.ExitCode == 0 ? null : complaint.Result ?? $"ffmpeg ended with code {started.ExitCode}";
        }
        finally
        {
            lock (gate) process = null;
            started.Kill();
            started.WaitForExit();
            complaint.Wait();
        }
    }
}
