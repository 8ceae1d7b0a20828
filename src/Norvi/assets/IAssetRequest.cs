using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.assetmanagement;

/// <summary>The wish for an asset, on its way from whoever has it to the factory and back.</summary>
public interface IAssetRequest<T> where T : class
{
    IAssetDataSource dataSource { get; }
    IAssetFactory factory { get; }
    string key { get; set; }

    /// <summary>The caller's own, handed back with the result.</summary>
    object? state { get; set; }

    /// <summary>Keep the asset in memory for whoever asks next.</summary>
    bool addToCache { get; set; }

    /// <summary>The download is inflated while it is written.</summary>
    bool downloadGzipped { get; set; }

    AssetCreatedHandler<T>? action { get; }
    ProgressHandler? progressHandler { get; }
    ProgressHandler? extractionProgressHandler { get; }
    AssetMetrics Metrics { get; }
    CancellationToken CancellationToken { get; }
}

/// <summary>A request with settings for the factory.</summary>
public interface IAssetRequest<T, out TConfig> : IAssetRequest<T> where T : class where TConfig : class
{
    TConfig? config { get; }
}
