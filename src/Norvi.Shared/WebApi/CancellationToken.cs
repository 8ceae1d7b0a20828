using System.Diagnostics;

namespace Norvi.util.webapi.requests;

/// <summary>Tells requests, screens, games and playbacks that nobody waits for them any more.</summary>
public class CancellationToken
{
    private int cancelling;
    private volatile bool cancelled;

    public delegate void OnTokenCancelled();

    /// <summary>Raised once, before <see cref="Cancelled"/> is set.</summary>
    public event OnTokenCancelled? TokenCancelledEvent;

    /// <summary>A new token that nobody else can cancel.</summary>
    public static CancellationToken None => new();

    public bool Cancelled => cancelled;

    /// <summary>A handler that throws keeps no other handler from being called; one that cancels again changes nothing.</summary>
    public void Cancel()
    {
        if (Interlocked.Exchange(ref cancelling, 1) == 1) return;

        var handlers = Interlocked.Exchange(ref TokenCancelledEvent, null);
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                handler();
            }
            catch (Exception fault)
            {
                Trace.TraceError($"CancellationToken: a handler failed: {fault}");
            }
        }
        cancelled = true;
    }
}
