using System.IO.Pipes;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;

namespace Norvi.Engine;

/// <summary>
/// Lets one process at a time work in a data folder. A second start hands its link to the first, which shows its window and tells
/// <see cref="App.LinkReceived"/>. The claim goes with its process, however that ends.
/// </summary>
public sealed class SingleInstance : IDisposable
{
    private const int LongestLink = 32_768;

    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(8);
    private static readonly TimeSpan AnswerTime = TimeSpan.FromSeconds(2);

    private readonly FileStream? claim;
    private readonly CancellationTokenSource ended = new();

    private SingleInstance(FileStream? claim, string folder)
    {
        this.claim = claim;
        if (claim is not null) Task.Run(() => Listen(ChannelOf(folder)));
    }

    /// <summary>Claims the folder for this process, or hands the link to the process that has it.</summary>
    /// <param name="link">Empty or null to have the other process show its window only.</param>
    /// <returns>Null when the other process took over: this one is to end.</returns>
    /// <exception cref="TimeoutException">Another process has the folder and does not answer.</exception>
    public static SingleInstance? Claim(string folder, string? link)
    {
        var lastTry = Environment.TickCount64 + (long)Patience.TotalMilliseconds;
        while (true)
        {
            if (TryLock(folder, out var claim)) return new SingleInstance(claim, folder);
            // The other process may be about to start or to end, so both ways are tried again.
            if (Task.Run(() => HandOver(ChannelOf(folder), link ?? "")).GetAwaiter().GetResult()) return null;
            if (Environment.TickCount64 > lastTry) throw new TimeoutException("The program is already running, but it does not answer.");
            Thread.Sleep(50);
        }
    }

    public void Dispose()
    {
        ended.Cancel();
        claim?.Dispose();
    }

    /// <summary>A folder that can't be written to needs no lock: the answer is true, without a claim.</summary>
    private static bool TryLock(string folder, out FileStream? claim)
    {
        claim = null;
        try
        {
            claim = new FileStream(Path.Combine(folder, "running.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            return true;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return !IsTaken(fault);
        }
    }

    /// <summary>The system's codes for a file that another process has locked: on Windows, Linux and macOS.</summary>
    private static bool IsTaken(Exception fault) => fault.HResult is unchecked((int)0x80070020) or 11 or 35;

    /// <summary>Data folders may lie deeper than the name of a channel can be long.</summary>
    internal static string ChannelOf(string folder)
    {
        var path = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder));
        var name = "norvi-" + Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(path)))[..16];
        // A bare name would lie in TMPDIR, and a browser may start the program with another one than the desktop did.
        return OperatingSystem.IsWindows() ? name : "/tmp/" + name;
    }

    private static async Task<bool> HandOver(string channel, string link)
    {
        link = link.ReplaceLineEndings("");
        // The other process reads no further, and would never get to its answer.
        if (link.Length > LongestLink) link = link[..(LongestLink + 1)];
        using var limit = new CancellationTokenSource(AnswerTime);
        try
        {
            await using var client = new NamedPipeClientStream(".", channel, PipeDirection.InOut, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            await client.ConnectAsync(limit.Token);
            await client.WriteAsync(Encoding.UTF8.GetBytes(link + "\n"), limit.Token);
            return await client.ReadAsync(new byte[1], limit.Token) == 1;
        }
        catch (Exception fault) when (fault is IOException or SocketException or UnauthorizedAccessException or OperationCanceledException)
        {
            return false;
        }
    }

    private async Task Listen(string channel)
    {
        while (!ended.IsCancellationRequested)
        {
            try
            {
                await using var server = new NamedPipeServerStream(
                    channel, PipeDirection.InOut, 1, PipeTransmissionMode.Byte, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
                await server.WaitForConnectionAsync(ended.Token);
                using var limit = CancellationTokenSource.CreateLinkedTokenSource(ended.Token);
                limit.CancelAfter(AnswerTime);
                var link = await ReadLink(server, limit.Token);
                // Only a link that has arrived is confirmed; without an answer the other process tries again, or takes over.
                if (await Deliver(link, limit.Token).WaitAsync(limit.Token)) await server.WriteAsync(new byte[1], limit.Token);
            }
            catch (Exception fault) when (fault is IOException or OperationCanceledException)
            {
                // A caller that left or said nothing, or a channel that can't be opened just now.
                await Task.Delay(50);
            }
            catch (Exception fault) when (fault is UnauthorizedAccessException or SocketException)
            {
                Log.Warning($"Later starts can't hand their links over: {fault.Message}");
                return;
            }
        }
    }

    /// <summary>One line; empty in place of one that is too long.</summary>
    private static async Task<string> ReadLink(Stream channel, CancellationToken due)
    {
        using var reader = new StreamReader(channel, leaveOpen: true);
        var (text, length) = (new char[LongestLink + 1], 0);
        while (length < text.Length)
        {
            var read = await reader.ReadAsync(text.AsMemory(length), due);
            var end = Array.IndexOf(text, '\n', length, read);
            if (read == 0 || end >= 0) return new string(text, 0, end >= 0 ? end : length);
            length += read;
        }
        Log.Warning($"A link of more than {LongestLink} characters was dropped.");
        return "";
    }

    /// <summary>Not after the answer was due: the other process has then gone on to its next try.</summary>
    private static Task<bool> Deliver(string link, CancellationToken due)
    {
        var delivered = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        MainThread.Post(() => delivered.SetResult(!due.IsCancellationRequested && App.TakeLink(link)));
        return delivered.Task;
    }
}
