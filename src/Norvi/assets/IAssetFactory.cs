namespace Norvi.app.assetmanagement;

/// <summary>Makes assets of one type, and releases them.</summary>
public interface IAssetFactory
{
    /// <summary>Ignores what it did not make.</summary>
    void Destroy(object? asset);
}

/// <summary>Makes its assets while the caller waits.</summary>
public interface IAssetFactory<T> where T : class
{
    AssetCreated<T> Create(IAssetRequest<T> assetRequest);

    AssetCreated<T> Create<TConfig>(IAssetRequest<T, TConfig> assetRequest) where TConfig : class;

    void Destroy(T? asset);
}

/// <summary>Makes its assets in frames to come, and hands them to the handler.</summary>
public interface IAssetFactoryAsync<T> where T : class
{
    void CreateAsync(IAssetRequest<T> assetRequest, AssetCreatedHandler<T> action);

    void CreateAsync<TConfig>(IAssetRequest<T, TConfig> assetRequest, AssetCreatedHandler<T> action) where TConfig : class;

    void Destroy(T? asset);
}
