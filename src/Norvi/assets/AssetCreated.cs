namespace Norvi.app.assetmanagement;

public delegate void AssetCreatedHandler<T>(AssetCreated<T> assetCreated) where T : class;

/// <summary>What came of a request: the asset, or the reason why there is none.</summary>
public sealed class AssetCreated<T> where T : class
{
    public AssetCreated(string key, object? state, T? asset, Exception? exception)
    {
        ArgumentNullException.ThrowIfNull(key);
        if (asset is null && exception is null) throw new ArgumentException("asset and exception parameters cannot both be null.");
        Key = key;
        State = state;
        Asset = asset;
        Exception = exception;
    }

    public string Key { get; }
    public T? Asset { get; }
    public object? State { get; }
    public Exception? Exception { get; }
}
