using System.Text;
using Norvi.util.webapi.core;
using Norvi.util.webapi.responses;
using AggregateException = Norvi.util.webapi.core.AggregateException;

namespace Norvi.util.webapi.requests;

/// <summary>One call to a server, with its progress, its cancellation and what came of it.</summary>
public class WebRequest : IHttpRequest, IRequest
{
    /// <summary>For a request that gets its <see cref="RequestUrl"/> later, before it is sent.</summary>
    public WebRequest(object? state) => State = state;

    public WebRequest(Uri requestUrl, object? state) : this(state)
    {
        ArgumentNullException.ThrowIfNull(requestUrl);
        RequestUrl = requestUrl;
    }

    /// <summary>Posts a copy of the bytes.</summary>
    public WebRequest(byte[] requestData, Uri requestUrl, object? state) : this(requestUrl, state)
    {
        ArgumentNullException.ThrowIfNull(requestData);
        HttpMethod = HttpHeaderKeys.PostMethod;
        RequestContent = [.. requestData];
    }

    public WebRequest(string requestData, Uri requestUrl, object? state) : this(requestData, Encoding.UTF8, requestUrl, state) { }

    public WebRequest(string requestData, Encoding encoding, Uri requestUrl, object? state) : this(requestUrl, state)
    {
        ArgumentNullException.ThrowIfNull(requestData);
        ArgumentNullException.ThrowIfNull(encoding);
        HttpMethod = HttpHeaderKeys.PostMethod;
        Encoding = encoding;
        RequestContent = encoding.GetBytes(requestData);
    }

    public string? ClientIPAddress => null;

    public string HttpMethod { get; protected set; } = HttpHeaderKeys.GetMethod;

    public Uri RequestUrl { get; set; } = null!;

    public IDictionary<string, string> Headers { get; } = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);

    /// <summary>The body; empty for a GET.</summary>
    public byte[] RequestContent { get; protected set; } = [];

    public object? State { get; }

    public DateTime RequestStarted { get; set; } = DateTime.MaxValue;

    /// <summary>Failures before and around the transfer. Those that the server reported stand on the response.</summary>
    public AggregateException? Exceptions { get; private set; }

    /// <summary>The encoding of a text that is sent.</summary>
    public Encoding Encoding { get; protected init; } = Encoding.UTF8;

    /// <summary>The answer, once there is one.</summary>
    public IHttpResponse? HttpResponse { get; set; }

    /// <summary>Cancelling it takes the request out of the queue, or ends its transfer.</summary>
    public CancellationToken CancellationToken { get; set; } = CancellationToken.None;

    /// <summary>Whether the request ended because its token was cancelled.</summary>
    public bool Cancelled { get; set; }

    public ProgressHandler? ProgressHandler { get; set; }

    /// <summary>Carried for whoever unpacks the download.</summary>
    public ProgressHandler? ExtractionHandler { get; set; }

    /// <summary>Called on the main thread when the request has ended.</summary>
    public RequestFinishedCallback<WebRequest>? RequestCallback { get; set; }

    public virtual bool Failed =>
        Exceptions is { Count: > 0 }
        || HttpResponse is not { IsSuccessStatusCode: true }
        || HttpResponse is IResponse { Exceptions.Count: > 0 };

    /// <summary>
    /// Why no server has answered, in one line; null when one has, or the failure is another. Being offline is nothing that a
    /// report with all its details would explain.
    /// </summary>
    public string? WhyUnanswered =>
        HttpResponse is null or { StatusCode: 0 }
        && (Exceptions ?? (HttpResponse as IResponse)?.Exceptions)?.InnerExceptions is [ClientException { InnerException: null } fault]
            ? fault.Message
            : null;

    /// <summary>A reply longer than this is a failure.</summary>
    internal virtual long LongestReply => Array.MaxLength;

    /// <summary>Whether <see cref="FinalizeRequest"/> has made the request ready to be sent.</summary>
    internal bool IsFinal { get; set; }

    /// <summary>A type's name as log lines show it.</summary>
    public static string GetTypeName(Type type) => type.ToString();

    public string GetTypeName() => GetTypeName(GetType());

    /// <summary>Replaces the header if there is one of that name, whatever its letter case.</summary>
    public void AddHeader(string name, string value)
    {
        ArgumentNullException.ThrowIfNull(name);
        Headers[name] = value;
    }

    public void AddException(Exception exception) =>
        (Exceptions ??= new AggregateException("One or more errors occurred processing the WebRequest")).Add(exception);

    /// <summary>Called once, before the request is queued.</summary>
    public virtual void ConfigureRequest()
    {
        if (RequestUrl is null) throw new InvalidOperationException("The request has no address.");
        AddHeaders();
    }

    /// <summary>Called when it is the request's turn to be sent for the first time.</summary>
    public virtual void FinalizeRequest() { }

    /// <summary>Makes the request ready for another try with the headers and the body that it has.</summary>
    public virtual void ResetRequest()
    {
        Exceptions = null;
        HttpResponse = null;
        RequestStarted = DateTime.MaxValue;
    }

    /// <summary>The answer in the form that the caller works with.</summary>
    public virtual async Task<TResponse> GetResponse<TResponse>() where TResponse : WebResponse, new()
    {
        var response = HttpResponse as TResponse ?? WebResponse.Create<TResponse>(HttpResponse, Encoding);
        await response.GetResponse();
        return response;
    }

    protected virtual void AddHeaders() { }
}
