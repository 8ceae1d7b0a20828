namespace Norvi.app.assetmanagement;

/// <summary>Makes assets of one type, and releases them.</summary>
public interface IAssetFactory
{
    /// <summary>Ignores what is no asset of its type.</summary>
    void Destroy(object? asset);
}

/// <summary>Makes its assets while the caller waits.</summary>
public interface IAssetFactory<T> : IAssetFactory where T : class
{
    AssetCreated<T> Create(IAssetRequest<T> assetRequest);

    AssetCreated<T> Create<TConfig>(IAssetRequest<T, TConfig> assetRequest) where TConfig : class;

    void Destroy(T? asset);

    void IAssetFactory.Destroy(object? asset) => Destroy(asset as T);
}

/// <summary>Makes its assets in frames to come, and hands them to the action.</summary>
public interface IAssetFactoryAsync<T> : IAssetFactory where T : class
{
    void CreateAsync(IAssetRequest<T> assetRequest, AssetCreatedHandler<T> action);

    void CreateAsync<TConfig>(IAssetRequest<T, TConfig> assetRequest, AssetCreatedHandler<T> action) where TConfig : class;

    void Destroy(T? asset);

    void IAssetFactory.Destroy(object? asset) => Destroy(asset as T);
}
