/*
 * Drives one request to its end, a step per frame. Send starts the transfer, reports progress
 * while it runs, stores the answer on the request and then waits for a sound to be decoded.
 * Failures at the start and at completion become exceptions on the request instead of being
 * thrown. The finally block queues the callback, so the routine has to be advanced to its end or
 * disposed for the caller to hear of the result.
 */
using System.Collections;
using Norvi.util.webapi.core;
using Norvi.util.webapi.requests;

namespace Norvi.util.webapi.platform;

/// <summary>Carries one request to its server and back. However that ends, the request reaches the callback queue exactly once.</summary>
internal sealed class RequestTransfer(WebRequest request)
{
    private const float LongestDecoding = 5;

    /// <summary>
    /// Decided at construction: a handler that is set on the request later gets no reports.
    /// </summary>
    private bool reportsProgress = request.ProgressHandler is not null;

    /// <summary>A routine that advances once a frame.</summary>
    public IEnumerator Send()
    {
        // Null after a failed start, which using accepts. The finally block below runs before the
        // disposal, so the request is queued while the transfer is still open.
        using var transfer = Start();
        try
        {
            if (transfer is null) yield break;
            while (!transfer.IsDone && !request.CancellationToken.Cancelled)
            {
                Report(request.RequestContent.Length > 0 ? transfer.UploadProgress : transfer.DownloadProgress);
                yield return null;
            }
            Report(transfer.DownloadProgress);
            if (request.CancellationToken.Cancelled) yield break;

            Complete(transfer);
            var decodingTime = 0f;
            // The time limit keeps a clip that stays in Loading from holding back the callback.
            // The request may then be queued with its clip still loading.
            while (IsDecoding && decodingTime < LongestDecoding)
            {
                yield return null;
                decodingTime += Clock.Delta;
            }
        }
        finally
        {
            // Read again here, so a token that is cancelled during decoding marks the request too,
            // although its answer is already stored.
            request.Cancelled = request.CancellationToken.Cancelled;
            WebRequestQueue.Instance.EnqueueCallback(request);
        }
    }

    private bool IsDecoding => request.HttpResponse is EngineWebResponse
    {
        AudioClip.LoadState: AudioLoadState.Loading,
    };

    private HttpTransfer? Start()
    {
        try
        {
            var isPost = request.HttpMethod == HttpHeaderKeys.PostMethod;
            // A method other than POST goes out as GET, and its content is left behind.
            var transfer = new HttpTransfer(isPost ? HttpHeaderKeys.PostMethod : HttpHeaderKeys.GetMethod, request.RequestUrl)
            {
                Body = isPost ? request.RequestContent : [],
                LengthLimit = request.LongestReply,
            };
            foreach (var (name, value) in request.Headers) transfer.Headers[name] = value;
            transfer.Send();
            return transfer;
        }
        catch (Exception fault)
        {
            request.AddException(new ClientException("Exception creating WWW request", fault));
            return null;
        }
    }

    private void Complete(HttpTransfer transfer)
    {
        try
        {
            request.HttpResponse = new EngineWebResponse(request, transfer);
        }
        catch (Exception fault)
        {
            request.AddException(new ClientException("Exception completing WWW request", fault));
        }
    }

    /// <summary>A handler that throws is not called again.</summary>
    private void Report(float progress)
    {
        if (reportsProgress) reportsProgress = Guard.Run(() => request.ProgressHandler!(progress), "a progress handler");
    }
}
