/*
 * Carries the outcome of an asset request to its handler. The constructors all end in the public
 * one with four parameters, which checks the arguments; the private one then adds what only a
 * request can supply, its metrics and the request itself.
 */
namespace Norvi.app.assetmanagement;

public delegate void AssetCreatedHandler<T>(AssetCreated<T> assetCreated) where T : class;

/// <summary>What came of a request: the asset, or the reason why there is none.</summary>
public sealed class AssetCreated<T> where T : class
{
    public AssetCreated(IAssetRequest<T> assetRequest, T asset) : this(assetRequest, asset, null) { }

    public AssetCreated(IAssetRequest<T> assetRequest, Exception exception) : this(assetRequest, null, exception) { }

    public AssetCreated(string key, object? state, T? asset) : this(key, state, asset, null) { }

    public AssetCreated(string key, Exception? exception) : this(key, null, null, exception) { }

    public AssetCreated(string key, T? asset, Exception? exception) : this(key, null, asset, exception) { }

    public AssetCreated(string key, object? state, T? asset, Exception? exception)
    {
        ArgumentNullException.ThrowIfNull(key);
        // Only the lack of both is refused; an asset may come with an exception. A null asset
        // passed to the constructor with key, state and asset ends here, since that one supplies
        // no exception.
        if (asset is null && exception is null)
            throw new ArgumentException("asset and exception parameters cannot both be null.");
        Key = key;
        State = state;
        Asset = asset;
        Exception = exception;
    }

    private AssetCreated(IAssetRequest<T> assetRequest, T? asset, Exception? exception)
        : this(assetRequest.key, assetRequest.state, asset, exception)
    {
        // The same object, not a copy: AssetManager writes the creation time to the request after
        // the factory has returned, and it still shows up in this result.
        Metrics = assetRequest.Metrics;
        AssetRequest = assetRequest;
    }

    public string Key { get; }
    public T? Asset { get; }
    public object? State { get; set; }
    public Exception? Exception { get; }
    public AssetMetrics Metrics { get; set; } = new();

    /// <summary>The request that this answers; null where there was none.</summary>
    public IAssetRequest<T>? AssetRequest { get; }
}
