using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;

namespace Norvi.util;

/// <summary>
/// The web service that runs beside the program for as long as the program does. The program opens the port itself and hands it
/// on: so a call that comes before the service is ready waits for it, and nobody else can ever be listening there.
/// </summary>
public sealed class BuiltInService : IDisposable
{
    /// <summary>Its files, in the data folder.</summary>
    public const string FolderName = "service";

    private static readonly TimeSpan LongestEnd = TimeSpan.FromSeconds(2);

    private readonly Socket listener;
    private readonly Process process;
    private volatile bool isDisposed;
    private volatile bool hasEnded;

    private BuiltInService(Socket listener, Process process)
    {
        this.listener = listener;
        this.process = process;
        Address = new Uri($"http://{listener.LocalEndPoint}");
        // The pipe is read by a blocking call, which must not take a thread from the pool for the whole run.
        new Thread(Watch) { IsBackground = true, Name = "Built-in service" }.Start();
    }

    public Uri Address { get; }

    public bool HasEnded => hasEnded;

    /// <summary>Null, and a line in the log, when it can't be started.</summary>
    /// <param name="program">The service's executable file.</param>
    /// <param name="accessKey">With <paramref name="secretKey"/>, what the calls of this run are signed with.</param>
    /// <param name="secretKey">Both reach the service through its standard input, whose end is its end.</param>
    public static BuiltInService? Start(string program, string accessKey, string secretKey)
    {
        var folder = Path.Combine(Folders.Persistent, FolderName);
        Socket? listener = null;
        try
        {
            listener = Listen(RememberedPort.Read(folder));
            var process = StartProcess(program, folder, listener);
            Tell(process, $"{accessKey}\n{secretKey}\n");
            return new BuiltInService(listener, process);
        }
        catch (Exception fault) when (fault is SocketException or System.ComponentModel.Win32Exception or IOException)
        {
            listener?.Dispose();
            ReportLoss(fault.Message);
            return null;
        }
    }

    /// <summary>Ends the service, and waits for that.</summary>
    public void Dispose()
    {
        isDisposed = true;
        process.StandardInput.BaseStream.Dispose();
        if (!process.WaitForExit(LongestEnd)) process.Kill();
        listener.Dispose();
    }

    private static void Tell(Process process, string text)
    {
        try
        {
            process.StandardInput.BaseStream.Write(System.Text.Encoding.UTF8.GetBytes(text));
        }
        catch (IOException)
        {
            // It has ended already, and says why on its standard error.
        }
    }

    private static Socket Listen(int port)
    {
        var listener = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        try
        {
            listener.Bind(new IPEndPoint(IPAddress.Loopback, port));
            listener.Listen();
            return listener;
        }
        catch (SocketException) when (port != 0)
        {
            listener.Dispose();
            return Listen(0);
        }
    }

    private static Process StartProcess(string program, string folder, Socket listener)
    {
        // Child processes inherit a duplicate, but not the handles that the framework opens.
        using var inherited = new SafeSocketHandle(Duplicate((int)listener.Handle), ownsHandle: true);
        string[] arguments = ["--built-in", $"{inherited.DangerousGetHandle()}", "--data", folder, "--content", Folders.Shipped];
        var start = new ProcessStartInfo(program, arguments) { RedirectStandardInput = true, RedirectStandardError = true };
        // From this size on (bytes) the C library gives memory back when it is freed. By itself it learns from long uploads to keep it.
        start.Environment["MALLOC_MMAP_THRESHOLD_"] = "1000000";
        return Process.Start(start)!;
    }

    private static void ReportLoss(string reason) => Log.Warning($"There are no accounts in this run, the built-in service does not run: {reason}");

    [DllImport("libc", EntryPoint = "dup")]
    private static extern int Duplicate(int handle);

    /// <summary>What the service writes is the address of a page for the learner, such as that for a new password, or why it ends.</summary>
    private void Watch()
    {
        string? reason = null;
        while (process.StandardError.ReadLine() is { } line)
        {
            if (WebPage.TryParse(line, out var page) && Address.IsBaseOf(page)) MainThread.Post(() => OpenUrl.Open(page.AbsoluteUri));
            else if (line.Trim().Length > 0) reason ??= line.Trim();
        }
        process.WaitForExit();
        hasEnded = true;
        if (isDisposed) return;
        ReportLoss(reason ?? $"it has ended with code {process.ExitCode}.");
        _ = TurnCallsAway();
    }

    /// <summary>The port stays ours, so that nobody else gets the learner's calls; those that wait there end at once.</summary>
    private async Task TurnCallsAway()
    {
        try
        {
            while (true) (await listener.AcceptAsync()).Dispose();
        }
        catch (Exception fault) when (fault is SocketException or ObjectDisposedException)
        {
            // The program ends.
        }
    }
}
