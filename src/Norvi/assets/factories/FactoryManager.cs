namespace Norvi.app.assetmanagement;

/// <summary>Knows who makes assets of which type. The factories hold no state.</summary>
public static class FactoryManager
{
    private static readonly IReadOnlyDictionary<Type, IAssetFactory> Factories = new Dictionary<Type, IAssetFactory>
    {
        [typeof(Bundle)] = new BundleAssetFactory(),
        [typeof(PhraseDatabase)] = new DatabaseAssetFactory(),
        [typeof(Sprite)] = new TextureAssetFactory(),
        [typeof(AudioClip)] = new AudioAssetFactory(),
        [typeof(VideoAsset)] = new VideoAssetFactory(),
    };

    /// <summary>The factory for exactly this type, or null.</summary>
    public static IAssetFactory? GetFactory<T>() where T : class => Factories.GetValueOrDefault(typeof(T));

    /// <exception cref="FactoryNotSupportedException">Nobody makes assets of that type.</exception>
    public static void Destroy<T>(T? asset) where T : class
    {
        if (asset is null) return;
        (GetFactory<T>() ?? throw new FactoryNotSupportedException(typeof(T))).Destroy(asset);
    }
}
