using Norvi.util.webapi.core;
using Norvi.util.webapi.platform;
using Norvi.util.webapi.requests;
using Norvi.util.webapi.responses;

namespace Norvi.util.webapi.controllers;

/// <summary>Counts the failed calls of the web API.</summary>
public abstract class ApiRequestController : WebRequestController
{
    public const int MaxFailedRequests = 3;

    private static readonly PerRun<Counter> State = new();

    /// <summary>Failed calls since the application last got the focus.</summary>
    public static int FailedRequestCount
    {
        get => State.Value.FailedRequestCount;
        protected set => State.Value.FailedRequestCount = value;
    }

    public static void ResetFailedRequestCount() => FailedRequestCount = 0;

    private sealed class Counter
    {
        public int FailedRequestCount;
    }
}

/// <summary>Sends calls of the web API: a record goes out as JSON, and the reply comes back as a record.</summary>
public sealed class ApiRequestController<TRequestData, TResponseData> : ApiRequestController
    where TRequestData : class
    where TResponseData : class
{
    public const CompressionMode DefaultCompressionMode = CompressionMode.AcceptCompression;

    /// <summary>Signs with the keys of the installation.</summary>
    public ApiRequestController()
        : this(new BuiltInCredentialsStore(ServiceSettings.Current.AccessKey, ServiceSettings.Current.SecretKey), new JsonSerializer()) { }

    /// <summary>Never signs.</summary>
    public ApiRequestController(ISerializer serializer)
    {
        ArgumentNullException.ThrowIfNull(serializer);
        Serializer = serializer;
    }

    public ApiRequestController(CredentialsStore credentialsStore, ISerializer serializer) : this(serializer)
    {
        ArgumentNullException.ThrowIfNull(credentialsStore);
        CredentialsStore = credentialsStore;
    }

    public ISerializer Serializer { get; }

    public CredentialsStore? CredentialsStore { get; }

    public new ResultCallback<ApiRequest<TRequestData>, ApiResponse<TResponseData>>? RequestCompleted { get; set; }

    /// <summary>Sends a signed call without a record.</summary>
    public override void SendRequest(Uri requestUrl, object? state) =>
        SendRequest(null, requestUrl, DefaultCompressionMode, signed: true, state, RequestPriority.Normal);

    /// <summary>Sends a signed call.</summary>
    public void SendRequest(TRequestData? requestData, Uri requestUrl) =>
        SendRequest(requestData, requestUrl, DefaultCompressionMode, signed: true, state: null, RequestPriority.Normal);

    /// <exception cref="ClientException">The record can't be written as JSON.</exception>
    public void SendRequest(
        TRequestData? requestData, Uri requestUrl, CompressionMode compressionMode, bool signed, object? state, RequestPriority priority)
    {
        var request = new ApiRequest<TRequestData>(requestData, Serializer, requestUrl, state)
        {
            CancellationToken = CancellationToken,
            CredentialsStore = CredentialsStore,
            CompressionMode = compressionMode,
            RequestCallback = Complete,
            ProgressHandler = ProgressHandler,
            ExtractionHandler = ExtractionProgressHandler,
            Signer = signed && CredentialsStore is not null ? new ApiSigner { TimeProvider = TimeProvider } : null,
        };
        request.ConfigureRequest();
        if (priority == RequestPriority.High) WebRequestQueue.Instance.EnqueuePriorityRequest(request);
        else WebRequestQueue.Instance.EnqueueRequest(request);
    }

    /// <summary>Sends the request once more, as it went out before.</summary>
    public void RetryRequest(ApiRequest<TRequestData> request)
    {
        ArgumentNullException.ThrowIfNull(request);
        request.ResetRequest();
        WebRequestQueue.Instance.RetryRequest(request);
    }

    /// <summary>Sends the entry's request once more, with what is left of its tries.</summary>
    public void RetryRequest(RetryRequest retryRequest)
    {
        ArgumentNullException.ThrowIfNull(retryRequest);
        retryRequest.Request?.ResetRequest();
        WebRequestQueue.Instance.RetryRequest(retryRequest);
    }

    private async Task Complete(WebRequest ended)
    {
        var request = (ApiRequest<TRequestData>)ended;
        ApiResponse<TResponseData>? response = null;
        if (request.HttpResponse is not null && !request.Cancelled)
        {
            response = await request.GetApiResponse<TResponseData>();
            if (request.Failed)
            {
                // An unanswered one gets this line with its reason, from whoever looks at the result.
                if (request.WhyUnanswered is null) PlatformDebug.VerboseWarning($"Request failed: {request.RequestUrl}");
                FailedRequestCount++;
            }
        }
        Tell(
            RequestCompleted,
            Result.Create(request, response, null),
            "One or more unhandled exceptions occurred invoking the RequestCompleted handlers.");
    }
}
