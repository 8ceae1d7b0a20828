/*
 * Turns an address into a queued request and, once that request has ended, into one call of the
 * RequestCompleted handlers. SendRequest fills in what the request lacks, lets it configure itself
 * and hands it to WebRequestQueue; nothing is sent here. The queue later awaits the request's
 * callback, by default Complete, which gets the response and passes both on through Tell. Progress
 * handlers are copied at sending, so a later change misses queued requests, whereas
 * RequestCompleted is read at the end.
 */
using Norvi.util.webapi.core;
using Norvi.util.webapi.requests;
using Norvi.util.webapi.responses;
using AggregateException = Norvi.util.webapi.core.AggregateException;
using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.util.webapi.controllers;

/// <summary>Sends plain requests, downloads above all, and tells when they have ended.</summary>
public class WebRequestController
{
    private static readonly PerRun<ClientTimeProvider> ServerClock = new();

    /// <summary>The server's clock, for the whole application.</summary>
    public static ClientTimeProvider TimeProvider => ServerClock.Value;

    /// <summary>Completes relative addresses.</summary>
    public Uri? BaseUrl { get; set; }

    /// <summary>Given to every request that the controller sends.</summary>
    public CancellationToken CancellationToken { get; set; } = new();

    public ResultCallback<WebRequest, WebResponse>? RequestCompleted { get; set; }

    public ProgressHandler? ProgressHandler { get; set; }

    public ProgressHandler? ExtractionProgressHandler { get; set; }

    public virtual void SendRequest(Uri requestUrl, object? state)
    {
        // The usual rules for relative addresses apply: with a base ending in "/a/b", "c" gives
        // "/a/c", but with "/a/b/" it gives "/a/b/c".
        if (!requestUrl.IsAbsoluteUri && BaseUrl is { IsAbsoluteUri: true }) requestUrl = new Uri(BaseUrl, requestUrl);
        SendRequest(new WebRequest(requestUrl, state) { CancellationToken = CancellationToken });
    }

    public virtual void SendRequest(WebRequest request)
    {
        ArgumentNullException.ThrowIfNull(request);
        // Fills only empty slots, so a request with its own callback does not reach
        // RequestCompleted. It must come before queueing, since the queue may end a request at
        // once.
        request.RequestCallback ??= Complete;
        request.ProgressHandler ??= ProgressHandler;
        request.ExtractionHandler ??= ExtractionProgressHandler;
        request.ConfigureRequest();
        WebRequestQueue.Instance.EnqueueRequest(request);
    }

    /// <summary>Calls every handler, and throws what they threw once all have run.</summary>
    protected void Tell<TRequest, TResponse>(
        ResultCallback<TRequest, TResponse>? handlers, Result<TRequest, TResponse> result, string whenOneFails)
        where TRequest : class
        where TResponse : class
    {
        var faults = new List<Exception>();
        // With no handlers the list is empty, so null needs no check.
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                handler(this, result);
            }
            catch (Exception fault)
            {
                Log.Exception(fault);
                faults.Add(fault);
            }
        }
        if (faults.Count > 0) throw new AggregateException(whenOneFails, faults);
    }

    private async Task Complete(WebRequest request)
    {
        // An unsent or cancelled request has nothing to read, so handlers must expect a null
        // response.
        var response = request.HttpResponse is null || request.Cancelled ? null : await request.GetResponse<WebResponse>();
        var result = Result.Create(request, response, null);
        Tell(RequestCompleted, result, "One or more errors occurred invoking the RequestCompleted handlers.");
    }
}
