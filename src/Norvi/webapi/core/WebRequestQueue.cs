using Norvi.util.webapi.controllers;
using Norvi.util.webapi.requests;

namespace Norvi.util.webapi.core;

/// <summary>
/// Holds every request until it is its turn, and every ended one until it is handed back. First come urgent requests, then one
/// that waited for the server's clock, then the others, then those that are tried again. May be called from any thread.
/// </summary>
public sealed class WebRequestQueue
{
    /// <summary>Seconds that a signed request may wait for the server's clock.</summary>
    public const float MaxDeferredRequestQueueAge = 10;

    private static readonly PerRun<WebRequestQueue> State = new(() => new WebRequestQueue());

    private readonly Lock requestQueueLock = new();
    private readonly Lock callbackQueueLock = new();
    private readonly Queue<WebRequest> priorityRequestQueue = new();
    private readonly Queue<WebRequest> activeRequestQueue = new();
    private readonly Queue<WebRequest> callbackQueue = new();
    private readonly Queue<RetryRequest> deferredRequestQueue = new();
    private readonly Queue<RetryRequest> retryRequestQueue = new();
    private int unfinished;

    private WebRequestQueue() { }

    public static WebRequestQueue Instance => State.Value;

    /// <summary>Whether every request has ended, and its owner has heard of that.</summary>
    public bool IsIdle => Volatile.Read(ref unfinished) == 0;

    private static bool IsClockKnown => WebRequestController.TimeProvider.Delta is not null;

    public void EnqueueRequest(WebRequest request) => Enqueue(request, activeRequestQueue);

    /// <summary>Sees to it that the server's clock is asked for, and lets signed requests wait until it is known.</summary>
    public void EnqueueRequest<TRequestData>(ApiRequest<TRequestData> request) where TRequestData : class
    {
        ArgumentNullException.ThrowIfNull(request);
        Interlocked.Increment(ref unfinished);
        if (EndUnconfigured(request)) return;
        SystemCalls.GetServerTime();
        lock (requestQueueLock)
        {
            if (request.Signer is null || IsClockKnown) activeRequestQueue.Enqueue(request);
            else deferredRequestQueue.Enqueue(new RetryRequest(request, 1, MaxDeferredRequestQueueAge));
        }
    }

    public void EnqueuePriorityRequest(WebRequest request) => Enqueue(request, priorityRequestQueue);

    /// <summary>Sends the request once more when nothing else waits.</summary>
    public RetryRequest RetryRequest(WebRequest request)
    {
        ArgumentNullException.ThrowIfNull(request);
        var retryRequest = new RetryRequest(request, 1, 0);
        RetryRequest(retryRequest);
        return retryRequest;
    }

    public void RetryRequest(RetryRequest retryRequest)
    {
        ArgumentNullException.ThrowIfNull(retryRequest);
        Interlocked.Increment(ref unfinished);
        lock (requestQueueLock) retryRequestQueue.Enqueue(retryRequest);
    }

    /// <summary>The request to send now, signed if it is to be, or null. Cancelled ones on the way to it are ended.</summary>
    public WebRequest? DequeueRequest()
    {
        // Signed outside the lock: that may log an error, and whoever reports errors queues a request.
        while (ChooseRequest() is { } request)
        {
            if (TryFinalize(request)) return request;
        }
        return null;
    }

    /// <summary>Takes a request that has ended, to be handed back to its owner.</summary>
    public void EnqueueCallback(WebRequest request)
    {
        ArgumentNullException.ThrowIfNull(request);
        lock (callbackQueueLock) callbackQueue.Enqueue(request);
    }

    public WebRequest? DequeueCallback()
    {
        lock (callbackQueueLock) return callbackQueue.TryDequeue(out var request) ? request : null;
    }

    /// <summary>Gives requests that were queued before anything could be sent their full time.</summary>
    public void ResetDeferredTimeouts()
    {
        lock (requestQueueLock)
        {
            foreach (var entry in deferredRequestQueue) entry.RestartClock();
        }
    }

    /// <summary>Tells the owner of a request that <see cref="DequeueCallback"/> gave.</summary>
    internal async Task HandBack(WebRequest ended)
    {
        try
        {
            if (ended.RequestCallback is { } callback) await callback(ended);
        }
        finally
        {
            Interlocked.Decrement(ref unfinished);
        }
    }

    /// <summary>Ends all that wait for the server's clock, because it can't be had.</summary>
    internal void EndDeferredRequests()
    {
        lock (requestQueueLock)
        {
            while (deferredRequestQueue.Count > 0) EndOldestDeferred();
        }
    }

    private void Enqueue(WebRequest request, Queue<WebRequest> queue)
    {
        ArgumentNullException.ThrowIfNull(request);
        Interlocked.Increment(ref unfinished);
        if (EndUnconfigured(request)) return;
        lock (requestQueueLock) queue.Enqueue(request);
    }

    /// <summary>Without a configured service every call ends at once, unsent.</summary>
    private bool EndUnconfigured(WebRequest request)
    {
        if (!ServiceSettings.IsNowhere(request.RequestUrl)) return false;
        request.AddException(new ClientException($"No host is configured for {request.RequestUrl.AbsolutePath}"));
        EnqueueCallback(request);
        return true;
    }

    private WebRequest? ChooseRequest()
    {
        lock (requestQueueLock)
        {
            if (NextLive(priorityRequestQueue) is { } urgent) return urgent;
            while (deferredRequestQueue.TryPeek(out var oldest) && oldest.Expired) EndOldestDeferred();
            return NextDeferred() ?? NextLive(activeRequestQueue) ?? NextRetry();
        }
    }

    private WebRequest? NextLive(Queue<WebRequest> queue)
    {
        while (queue.TryDequeue(out var request))
        {
            if (!EndCancelled(request)) return request;
        }
        return null;
    }

    private WebRequest? NextDeferred()
    {
        if (!IsClockKnown || !deferredRequestQueue.TryDequeue(out var entry)) return null;
        return EndCancelled(entry.Request!) ? null : entry.Request;
    }

    private WebRequest? NextRetry()
    {
        while (retryRequestQueue.TryDequeue(out var entry))
        {
            if (EndCancelled(entry.Request!)) continue;
            entry.Retry();
            return entry.Request;
        }
        return null;
    }

    private bool EndCancelled(WebRequest request)
    {
        if (!request.CancellationToken.Cancelled) return false;
        request.Cancelled = true;
        EnqueueCallback(request);
        return true;
    }

    private bool TryFinalize(WebRequest request)
    {
        // A request that is tried again goes out as it did before.
        if (request.IsFinal) return true;
        try
        {
            request.FinalizeRequest();
            request.IsFinal = true;
            return true;
        }
        catch (Exception fault)
        {
            request.AddException(new ClientException("Exception creating WWW request", fault));
            EnqueueCallback(request);
            return false;
        }
    }

    private void EndOldestDeferred()
    {
        var request = deferredRequestQueue.Dequeue().Request!;
        request.AddException(new ClientException($"Timeout waiting for dependent requests: {request.RequestUrl}"));
        EnqueueCallback(request);
    }
}
