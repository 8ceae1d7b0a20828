namespace Norvi.app.assetmanagement;

/// <summary>Makes pictures, named after their keys. They take no settings.</summary>
public sealed class TextureAssetFactory : IAssetFactory<Sprite>
{
    public AssetCreated<Sprite> Create(IAssetRequest<Sprite> assetRequest)
    {
        var key = assetRequest.key;
        var bytes = AssetDataSource.GetBytes(assetRequest.dataSource, key)
            ?? throw new FileNotFoundException($"There is no picture '{key}'.");
        return new AssetCreated<Sprite>(
            assetRequest, Sprite.Decode(key, bytes) ?? throw new InvalidDataException($"The picture '{key}' is damaged."));
    }

    public AssetCreated<Sprite> Create<TConfig>(IAssetRequest<Sprite, TConfig> assetRequest) where TConfig : class =>
        Create((IAssetRequest<Sprite>)assetRequest);

    public void Destroy(Sprite? asset) => asset?.Dispose();
}
