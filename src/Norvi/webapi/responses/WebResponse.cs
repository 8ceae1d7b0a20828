/*
 * Holds an answer's status, headers, body and exceptions for the code that made the request.
 * Create makes an empty response of the wanted kind and lets GetHttpResponse fill it from the
 * transfer's answer; GetResponse then finishes it. Subclasses hook into either step:
 * AudioClipResponse picks up its clip in the first, ApiResponse reads its record in the second. A
 * missing answer becomes an exception on the response, so callers have to look at Exceptions as
 * well as at the status.
 */
using System.Net;
using System.Text;
using Norvi.util.webapi.core;
using AggregateException = Norvi.util.webapi.core.AggregateException;

namespace Norvi.util.webapi.responses;

/// <summary>A server's answer as the code that asked gets it.</summary>
public class WebResponse : IHttpResponse, IResponse
{
    public WebResponse() { }

    /// <summary>An answer that no transfer has brought.</summary>
    public WebResponse(byte[] responseData, IReadOnlyDictionary<string, string> headers) : this(responseData, null, headers) { }

    /// <param name="encoding">UTF-8 without one.</param>
    public WebResponse(byte[] responseData, Encoding? encoding, IReadOnlyDictionary<string, string> headers)
    {
        // A response made by this constructor keeps status code 0 and IsSuccessStatusCode false,
        // so WebRequest.Failed is true for a request that holds it.
        ArgumentNullException.ThrowIfNull(responseData);
        ArgumentNullException.ThrowIfNull(headers);
        (ResponseBody, Encoding) = (responseData, encoding ?? Encoding.UTF8);
        // A copy, so later changes to the caller's dictionary don't show here. Two names that
        // differ only in letter case, such as "ETag" and "etag", make this throw an
        // ArgumentException.
        Headers = new Dictionary<string, string>(headers, StringComparer.OrdinalIgnoreCase);
    }

    public Encoding Encoding { get; private set; } = Encoding.UTF8;
    /// <summary>
    /// MaxValue means that the response is not completed yet.
    /// </summary>
    public DateTime ResponseCompleted { get; private set; } = DateTime.MaxValue;
    public AggregateException? Exceptions { get; private set; }
    public Uri? Url { get; private set; }
    public long ContentLength { get; private set; }
    public string ContentType { get; private set; } = "";
    public string ContentEncoding { get; private set; } = "";
    public HttpStatusCode StatusCode { get; private set; }
    public bool IsSuccessStatusCode { get; private set; }
    public IReadOnlyDictionary<string, string> Headers { get; private set; } = new Dictionary<string, string>();

    /// <summary>Shared with the transfer: bodies can be large.</summary>
    public byte[]? ResponseBody { get; private set; }

    public static TResponse Create<TResponse>(IHttpResponse? httpResponse, Encoding? encoding = null) where TResponse : WebResponse, new()
    {
        // The encoding is set before GetHttpResponse runs, so an override can already decode with
        // it.
        var response = new TResponse { Encoding = encoding ?? Encoding.UTF8 };
        response.GetHttpResponse(httpResponse);
        return response;
    }

    public void AddException(Exception exception) =>
        (Exceptions ??= new AggregateException("One or more errors occurred processing the WebResponse")).Add(exception);

    /// <summary>
    /// An override awaits this first, as ApiResponse does, so that the completion time is set
    /// before its own work begins.
    /// </summary>
    public virtual Task GetResponse()
    {
        // Set once: a second call, or a time taken over from another response, leaves the first
        // one standing.
        if (ResponseCompleted == DateTime.MaxValue) ResponseCompleted = Clock.UtcNow;
        return Task.CompletedTask;
    }

    /// <summary>
    /// Each call gives a new stream at position 0 over the same array, without a copy. A body of
    /// zero bytes gives an empty stream, not null.
    /// </summary>
    public virtual Stream? OpenResponse() => ResponseBody is null ? null : new MemoryStream(ResponseBody, writable: false);

    /// <summary>Describes what a transfer has brought in one warning, for whoever looks for a fault.</summary>
    public void LogVerbose(IHttpResponse httpResponse) => Log.Warning(string.Join("\n",
    [
        $"{GetType().Name} HttpResponse:",
        $"    Url: {httpResponse.Url}",
        $"    StatusCode: {httpResponse.StatusCode}",
        $"    IsSuccessStatusCode: {httpResponse.IsSuccessStatusCode}",
        $"    ContentType: {httpResponse.ContentType}",
        $"    ContentLength: {httpResponse.ContentLength}",
        $"    ContentEncoding: {httpResponse.ContentEncoding}",
        $"    ResponseBody: {httpResponse.ResponseBody?.Length ?? 0} bytes",
        $"    Headers: {httpResponse.Headers.Count} elements",
        .. httpResponse.Headers.Select(header => $"        [{header.Key}]: {header.Value}"),
    ]));

    /// <summary>Takes over what the transfer brought.</summary>
    protected virtual void GetHttpResponse(IHttpResponse? httpResponse)
    {
        if (httpResponse is null)
        {
            // With the status code left at 0 and this as the single exception, without an inner
            // one, WebRequest.WhyUnanswered can return this message as its reason.
            AddException(new ClientException("HttpResponse is null"));
            return;
        }
        Url = httpResponse.Url;
        StatusCode = httpResponse.StatusCode;
        IsSuccessStatusCode = httpResponse.IsSuccessStatusCode;
        ContentType = httpResponse.ContentType ?? "";
        ContentLength = httpResponse.ContentLength;
        ContentEncoding = httpResponse.ContentEncoding ?? "";
        // An answer without a body gets an empty array, so after this step null still means that
        // there was no answer.
        ResponseBody = httpResponse.ResponseBody ?? [];
        Headers = httpResponse.Headers;
        // Other kinds of answer carry neither a time nor exceptions, so the time stays at MaxValue
        // until GetResponse sets it.
        if (httpResponse is not IResponse response) return;
        ResponseCompleted = response.ResponseCompleted;
        // The same object, not a copy: an exception added to this response later also shows on the
        // one it was made from.
        Exceptions = response.Exceptions;
    }
}
