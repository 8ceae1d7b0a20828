/*
 * Cancels a token when a transfer passes its limit or falls silent, and keeps the reason that
 * HttpTransfer.Exchange then reports. Touch only notes the time, which is cheap enough for each
 * piece; a one-shot timer calls Look, which either ends the transfer or sets the timer for the
 * nearer deadline. Cancel must not follow Dispose, because the token source is gone by then.
 */
namespace Norvi.Engine;

/// <summary>Ends a transfer that was cancelled, stands still or lasts too long, and knows which of these it was.</summary>
internal sealed class TransferWatch : IDisposable
{
    private static readonly TimeSpan LongestSilence = TimeSpan.FromSeconds(30);

    private readonly TimeProvider time = Clock.Provider;
    private readonly CancellationTokenSource source;
    private readonly TimeSpan limit;
    private readonly long begun;
    private readonly ITimer timer;
    private long lastSign;

    public TransferWatch(TimeSpan limit, CancellationToken endOfRun)
    {
        this.limit = limit;
        source = CancellationTokenSource.CreateLinkedTokenSource(endOfRun);
        begun = lastSign = time.GetTimestamp();
        // Created without a due time, so that the field is set before Look uses it to start the
        // timer.
        timer = time.CreateTimer(_ => Look(), null, Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
        Look();
    }

    public CancellationToken Token => source.Token;

    public string Reason { get; private set; } = "Cancelled";

    /// <summary>Something moved.</summary>
    public void Touch() => Volatile.Write(ref lastSign, time.GetTimestamp());

    public void Cancel()
    {
        timer.Dispose();
        source.Cancel();
    }

    public void Dispose()
    {
        timer.Dispose();
        source.Dispose();
    }

    private void Look()
    {
        // Without a limit, a last sign at 20 s and a look at 30 s leave a patience of 20 s, so the
        // next look comes at 50 s. With a limit of 40 s, 10 s are left and that deadline wins.
        var left = limit - time.GetElapsedTime(begun);
        var patience = LongestSilence - time.GetElapsedTime(Volatile.Read(ref lastSign));
        if (left <= TimeSpan.Zero) End($"Not done within {limit.TotalSeconds} s");
        else if (patience <= TimeSpan.Zero) End($"Nothing received for {LongestSilence.TotalSeconds} s");
        else timer.Change(left < patience ? left : patience, Timeout.InfiniteTimeSpan);
    }

    private void End(string reason)
    {
        // Set before the cancellation, because Exchange reads the reason once it finds the token
        // cancelled.
        Reason = reason;
        source.Cancel();
    }
}
