/*
 * Holds what the download, the factory and the delivery need to know about one asset request; the
 * derived class adds settings for the factory. AssetManager fills it through an object
 * initializer, while the copying constructors make a second object for a request that already
 * exists.
 */
using System.Diagnostics.CodeAnalysis;
using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.assetmanagement;

public class AssetRequest<T> : IAssetRequest<T> where T : class
{
    public AssetRequest() { }

    /// <summary>Stands for the same request: both share their metrics and their token.</summary>
    [SetsRequiredMembers]
    public AssetRequest(IAssetRequest<T> request)
    {
        dataSource = request.dataSource;
        factory = request.factory;
        key = request.key;
        state = request.state;
        addToCache = request.addToCache;
        action = request.action;
        progressHandler = request.progressHandler;
        extractionProgressHandler = request.extractionProgressHandler;
        // These two replace the objects made by the initializers, so a cancellation or a measured
        // time reaches both requests. The settable properties are separate: changing one later
        // doesn't alter the other request.
        Metrics = request.Metrics;
        CancellationToken = request.CancellationToken;
    }

    public required IAssetDataSource dataSource { get; set; }
    public required IAssetFactory factory { get; set; }
    public required string key { get; set; }
    public object? state { get; set; }
    /// <summary>
    /// False unless set; only when it is true does AssetManager put the finished asset in its
    /// cache.
    /// </summary>
    public bool addToCache { get; set; }
    public bool downloadGzipped { get; set; }
    public AssetCreatedHandler<T>? action { get; set; }
    public ProgressHandler? progressHandler { get; set; }
    public ProgressHandler? extractionProgressHandler { get; set; }
    public AssetMetrics Metrics { get; } = new();
    public CancellationToken CancellationToken { get; } = new();
}

public class AssetRequest<T, TConfig> : AssetRequest<T>, IAssetRequest<T, TConfig> where T : class where TConfig : class
{
    public AssetRequest() { }

    /// <summary>The same request with settings.</summary>
    [SetsRequiredMembers]
    public AssetRequest(IAssetRequest<T> request, TConfig? config = null) : base(request) => this.config = config;

    /// <summary>
    /// Keeps the settings when a configured request is copied. Through the constructor above, with
    /// no second argument, config would end up null.
    /// </summary>
    [SetsRequiredMembers]
    public AssetRequest(IAssetRequest<T, TConfig> request) : this(request, request.config) { }

    public TConfig? config { get; set; }
}
