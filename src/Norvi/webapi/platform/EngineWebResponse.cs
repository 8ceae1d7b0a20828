/*
 * Reads an ended HttpTransfer into properties that outlive it. The constructor does the work: it
 * takes address, headers, body and status, then either records an exception made by Describe or,
 * for an AudioClipRequest, has the body decoded. A failed transfer therefore does not throw here
 * but shows in Exceptions, and GetResponse has nothing left to wait for.
 */
using System.Globalization;
using Norvi.util.webapi.core;
using Norvi.util.webapi.requests;
using AggregateException = Norvi.util.webapi.core.AggregateException;
using HttpStatusCode = System.Net.HttpStatusCode;

namespace Norvi.util.webapi.platform;

/// <summary>What an ended transfer brought, read out of it so that it can be released.</summary>
public sealed class EngineWebResponse : IHttpResponse, IResponse
{
    public EngineWebResponse(WebRequest request, HttpTransfer wwwRequest)
    {
        ArgumentNullException.ThrowIfNull(wwwRequest);
        if (!wwwRequest.IsDone) throw new ClientException("WWW request has not completed.");

        Url = wwwRequest.Address;
        Headers = wwwRequest.ResponseHeaders;
        ResponseBody = wwwRequest.Content;
        ContentType = Headers.GetValueOrDefault(HttpHeaderKeys.ContentType);
        ContentEncoding = Headers.GetValueOrDefault(HttpHeaderKeys.ContentEncoding);
        // The header counts only if it parses as an int. A missing or malformed one, or one such
        // as 3000000000 that does not fit, gives way to the number of bytes received.
        ContentLength = int.TryParse(Headers.GetValueOrDefault(HttpHeaderKeys.ContentLength), CultureInfo.InvariantCulture, out var length)
            ? length
            : wwwRequest.ReceivedBytes;
        StatusCode = (HttpStatusCode)wwwRequest.Status;
        // Success is the lack of an error text, not a range of status codes.
        IsSuccessStatusCode = wwwRequest.Error.Length == 0;

        // Must follow the assignments above, since Describe reads the status, address and content
        // properties.
        if (!IsSuccessStatusCode) AddException(Describe(wwwRequest.Error));
        else if (request is AudioClipRequest sound) AudioClip = AudioClip.Decode(ResponseBody, sound.AudioType, sound.ClipName);
    }

    /// <summary>The sound that was asked for. It may still be being decoded.</summary>
    public AudioClip? AudioClip { get; }
    public DateTime ResponseCompleted { get; } = Clock.UtcNow;
    public AggregateException? Exceptions { get; private set; }
    public Uri Url { get; }
    public long ContentLength { get; }
    public string? ContentType { get; }
    public string? ContentEncoding { get; }
    public HttpStatusCode StatusCode { get; }
    public bool IsSuccessStatusCode { get; }
    public IReadOnlyDictionary<string, string> Headers { get; }
    public byte[] ResponseBody { get; }

    /// <summary>
    /// The collection is made with the first fault, so null means that none was recorded.
    /// </summary>
    public void AddException(Exception exception) =>
        (Exceptions ??= new AggregateException($"One or more errors occurred processing the {nameof(EngineWebResponse)}")).Add(exception);

    public Task GetResponse() => Task.CompletedTask;

    /// <summary>
    /// Each call gives a new stream that starts at the first byte, so readers don't disturb each
    /// other's position.
    /// </summary>
    public Stream OpenResponse() => new MemoryStream(ResponseBody, writable: false);

    private ApiException Describe(string error)
    {
        ApiException exception;
        // Status 0 means that no server answered, which makes it a ClientException. A 404 becomes
        // a ServerException that also carries the number 404 in its Data.
        if (StatusCode != 0)
        {
            exception = new ServerException(error, StatusCode);
            exception.Data["StatusCode"] = (int)StatusCode;
        }
        else
        {
            exception = new ClientException(error);
        }
        exception.Data["Url"] = Url.AbsoluteUri;
        exception.Data["ContentEncoding"] = ContentEncoding;
        exception.Data["ContentLength"] = ContentLength;
        exception.Data["ContentType"] = ContentType;
        // Whoever reads Data must expect this key to be missing, as an empty body is left out.
        if (ResponseBody.Length > 0) exception.Data["Response"] = ResponseBody;
        return exception;
    }
}
