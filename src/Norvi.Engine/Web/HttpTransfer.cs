using System.Text;

namespace Norvi.Engine;

/// <summary>
/// One request and its reply. Headers leave exactly as given; a gzip-compressed body arrives inflated. Connecting may take 10 s and
/// silence 30 s, so every transfer ends, and its end is reported on the main thread. Failures are told by <see cref="Error"/>,
/// never thrown.
/// </summary>
public sealed class HttpTransfer(string method, Uri address) : IWaitable, IDisposable
{
    /// <summary>Room for the largest reply that is read as one JSON text.</summary>
    public const long JsonLimit = 64 << 20;

    private static readonly PerRun<TransferServices> Services = new();

    private readonly TaskCompletionSource completion = new();
    private TransferWatch? watch;
    private IDisposable? busy;
    private TransferReply reply = TransferReply.None;
    private long sentBytes;
    private long receivedBytes;
    private long expectedBytes;

    /// <summary>What carries web addresses from now on. "file:" addresses are always read from the disk.</summary>
    public static IWeb Web
    {
        get => Services.Value.Web;
        set => Services.Value.Web = value;
    }

    public string Method { get; } = method;

    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Sent from where it lies: leave it unchanged until the transfer is done.</summary>
    public byte[] Body { get; init; } = [];

    /// <summary>Longest time for the whole transfer. Without one it may last as long as it moves.</summary>
    public TimeSpan TimeLimit { get; init; } = TimeSpan.MaxValue;

    /// <summary>A reply that is longer, after inflation, is a failure.</summary>
    public long LengthLimit { get; init; } = Array.MaxLength;

    /// <summary>The file that takes the body of a successful reply, whole or not at all. <see cref="Content"/> stays empty then.</summary>
    public string? TargetFile { get; init; }

    public bool IsDone { get; private set; }

    /// <summary>Ends with the transfer, in whatever way, and never in a fault.</summary>
    public Task Completion => completion.Task;

    /// <summary>Why the transfer failed; empty exactly when it is done and was answered with a success status.</summary>
    public string Error => IsDone ? reply.Error : "Not done";

    /// <summary>The reply's status, or 0 when there was none.</summary>
    public int Status => reply.Status;

    /// <summary>Where the reply came from, after redirections.</summary>
    public Uri Address => reply.Address ?? address;

    /// <summary>The reply's headers by name, letter case aside, and the status line under "Status".</summary>
    public IReadOnlyDictionary<string, string> ResponseHeaders => reply.Headers;

    /// <summary>The reply's body. It belongs to whoever takes it.</summary>
    public byte[] Content => reply.Content;

    public string Text => Encoding.UTF8.GetString(reply.Content);

    /// <summary>From 0 to 1.</summary>
    public float UploadProgress => IsDone && reply.Status != 0 ? 1 : Share(Volatile.Read(ref sentBytes), Body.Length);

    /// <summary>From 0 to 1. Stays 0 until the end when the server does not tell the length.</summary>
    public float DownloadProgress => IsDone && reply.Status != 0 ? 1 : Share(Volatile.Read(ref receivedBytes), Volatile.Read(ref expectedBytes));

    /// <summary>Bytes of the body that have come in, as they were sent.</summary>
    public long ReceivedBytes => Volatile.Read(ref receivedBytes);

    public static HttpTransfer Get(Uri address) => new("GET", address);

    public static HttpTransfer Post(Uri address, byte[] body) => new("POST", address) { Body = body };

    /// <summary>Starts the transfer. Returns <see cref="Completion"/>.</summary>
    public Task Send()
    {
        if (watch is not null) throw new InvalidOperationException("A transfer is sent once.");
        var services = Services.Value;
        var web = address.IsFile ? services.Files : services.Web;
        var mainThread = MainThread.Context;
        watch = new TransferWatch(TimeLimit, services.EndOfRun);
        busy = web.TakesRealTime ? Clock.Busy() : null;
        if (web.TakesRealTime) Task.Run(Carry);
        else _ = Carry();
        return Completion;

        async Task Carry()
        {
            var outcome = await Exchange(web, watch);
            mainThread.Post(_ => Finish(outcome), null);
        }
    }

    /// <summary>Ends the transfer where it stands. It is done a moment later.</summary>
    public void Cancel()
    {
        if (!IsDone) watch?.Cancel();
    }

    /// <summary>Ends the transfer if it is under way, and lets go of the reply.</summary>
    public void Dispose()
    {
        Cancel();
        reply = reply with { Content = [] };
    }

    private void Finish(TransferReply outcome)
    {
        reply = outcome;
        IsDone = true;
        watch!.Dispose();
        busy?.Dispose();
        completion.SetResult();
    }

    private async Task<TransferReply> Exchange(IWeb web, TransferWatch watch)
    {
        try
        {
            using var request = CreateRequest(watch);
            using var response = await web.Send(request, watch.Token);
            watch.Touch();
            return await Receive(response, watch);
        }
        catch (Exception fault)
        {
            var reason = watch.Token.IsCancellationRequested ? watch.Reason : fault.GetBaseException().Message;
            return TransferReply.None with { Error = reason.Length > 0 ? reason : fault.GetType().Name };
        }
    }

    private HttpRequestMessage CreateRequest(TransferWatch watch)
    {
        var request = new HttpRequestMessage(new HttpMethod(Method), address);
        if (Body.Length > 0 || Method != "GET") request.Content = CreateContent();
        foreach (var (name, value) in Headers)
        {
            if (value.AsSpan().IndexOfAny('\r', '\n', '\0') >= 0) throw new FormatException($"The header {name} holds a line break");
            if (request.Headers.TryAddWithoutValidation(name, value)) continue;
            // Some names belong to the body, if only to an empty one.
            request.Content ??= CreateContent();
            if (!request.Content.Headers.TryAddWithoutValidation(name, value)) throw new FormatException($"\"{name}\" is no name of a header");
        }
        return request;

        UploadContent CreateContent() => new(Body, sent =>
        {
            Volatile.Write(ref sentBytes, sent);
            watch.Touch();
        });
    }

    private async Task<TransferReply> Receive(HttpResponseMessage response, TransferWatch watch)
    {
        Volatile.Write(ref expectedBytes, response.Content.Headers.ContentLength ?? 0);
        var body = await response.Content.ReadAsStreamAsync(watch.Token);
        var incoming = new DownloadStream(body, count =>
        {
            Interlocked.Add(ref receivedBytes, count);
            watch.Touch();
        });
        return await TransferReply.Read(response, incoming, LengthLimit, TargetFile, watch.Token);
    }

    private static float Share(long part, long whole) => whole > 0 ? Math.Clamp((float)part / whole, 0, 1) : 0;
}
