using System.Runtime.CompilerServices;
using System.Text;
using Norvi.util.webapi.controllers;
using Norvi.util.webapi.core;
using Norvi.util.webapi.platform;
using Norvi.util.webapi.responses;

namespace Norvi.util.webapi.requests;

/// <summary>What all calls of the web API share.</summary>
public static class ApiRequest
{
    private static readonly PerRun<StrongBox<ICoroutineContext?>> State = new();

    /// <summary>The root object, for routines that belong to a call.</summary>
    public static ICoroutineContext? CoroutineContext { get => State.Value.Value; set => State.Value.Value = value; }
}

/// <summary>A call of the web API. Without a record it is a GET without a body.</summary>
public sealed class ApiRequest<TRequestData> : WebRequest where TRequestData : class
{
    public ApiRequest(TRequestData? requestData, ISerializer serializer, Uri requestUrl, object? state) : base(requestUrl, state)
    {
        ArgumentNullException.ThrowIfNull(serializer);
        RequestData = requestData;
        Serializer = serializer;
    }

    public ApiRequest(TRequestData? requestData, ISerializer serializer, Encoding encoding, Uri requestUrl, object? state)
        : this(requestData, serializer, requestUrl, state)
    {
        ArgumentNullException.ThrowIfNull(encoding);
        Encoding = encoding;
    }

    public TRequestData? RequestData { get; }

    public ISerializer Serializer { get; }

    public CompressionMode CompressionMode { get; init; }

    public CredentialsStore? CredentialsStore { get; init; }

    /// <summary>Null for a call that goes out unsigned.</summary>
    public AbstractSigner? Signer { get; init; }

    internal override long LongestReply => HttpTransfer.JsonLimit;

    public override void ConfigureRequest()
    {
        if (RequestData is not null)
        {
            WriteContent(RequestData);
            HttpMethod = HttpHeaderKeys.PostMethod;
        }
        base.ConfigureRequest();
    }

    /// <summary>Signs the call, with the server's time as it is known by now.</summary>
    public override void FinalizeRequest()
    {
        if (Signer is null) return;
        var clock = Signer.TimeProvider;
        if (clock is DefaultTimeProvider or { Delta: null })
        {
            PlatformDebug.VerboseError(
                $"Using unadjusted {clock.GetType().Name} for request to '{RequestUrl.PathAndQuery}', "
                + $"UtcNow reported as: {clock.UtcNow:o}");
        }
        Signer.Sign(this, CredentialsStore!.GetCredentials());
    }

    /// <summary>The answer, with its record read if the server reports success.</summary>
    public async Task<ApiResponse<TResponseData>> GetApiResponse<TResponseData>() where TResponseData : class
    {
        var response = HttpResponse as ApiResponse<TResponseData> ?? WebResponse.Create<ApiResponse<TResponseData>>(HttpResponse);
        // Kept, so that the request counts as failed when the record can't be read.
        HttpResponse = response;
        if (!response.IsSuccessStatusCode) return response;
        response.Deserializer = Serializer;
        await response.GetResponse();
        return response;
    }

    private void WriteContent(TRequestData record)
    {
        try
        {
            RequestContent = Encoding.GetBytes(Serializer.Serialize(record)!);
        }
        catch (Exception fault)
        {
            throw new ClientException("Exception occurred serializing request", fault);
        }
    }

    protected override void AddHeaders()
    {
        if (RequestData is not null) AddHeader(HttpHeaderKeys.ContentType, $"application/json; charset={Encoding.WebName}");
        AddHeader(HttpHeaderKeys.Accept, "application/json");
        AddHeader(HttpHeaderKeys.XClientVersion, Factory.GetProduct<BuildInfoFactory, BuildInfo>().Version);
        if (CompressionMode.HasFlag(CompressionMode.AcceptCompression)) AddHeader(HttpHeaderKeys.AcceptEncoding, "gzip");
    }
}
