/*
 * Reads all bytes of a picture from its data source and decodes them into a Sprite, which Destroy
 * disposes. Both Create methods report failure by throwing: one exception for missing bytes,
 * another for bytes that cannot be decoded.
 */
namespace Norvi.app.assetmanagement;

/// <summary>Makes pictures, named after their keys.</summary>
public sealed class TextureAssetFactory : IAssetFactory<Sprite>
{
    /// <summary>A new picture of another size; the source stays as it is.</summary>
    public static Sprite ResizeTexture(Sprite source, int targetWidth, int targetHeight) => source.Resize(targetWidth, targetHeight);

    /// <summary>
    /// The values only fill the config that the generic overload demands; a width of 2 does not
    /// make the picture 2 wide.
    /// </summary>
    public AssetCreated<Sprite> Create(IAssetRequest<Sprite> assetRequest) => Create(
        new AssetRequest<Sprite, TextureConfig>(assetRequest, new TextureConfig { width = 2, height = 2, wrapMode = TextureWrapMode.Clamp }));

    public AssetCreated<Sprite> Create<TConfig>(IAssetRequest<Sprite, TConfig> assetRequest) where TConfig : class
    {
        // Only the type is tested, and the settings are not read.
        if (assetRequest.config is not TextureConfig)
            throw new ArgumentException("Configuration property must be of type TextureConfig.", "assetRequest.config");
        var key = assetRequest.key;
        var bytes = AssetDataSource.GetBytes(assetRequest.dataSource, key)
            ?? throw new FileNotFoundException($"There is no picture '{key}'.");
        return new AssetCreated<Sprite>(
            assetRequest, Sprite.Decode(key, bytes) ?? throw new InvalidDataException($"The picture '{key}' is damaged."));
    }

    public void Destroy(Sprite? asset) => asset?.Dispose();
}
