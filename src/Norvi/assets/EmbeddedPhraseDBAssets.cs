namespace Norvi.app.assetmanagement;

/// <summary>The interface's texts, shipped with the application. Their copy in the cache bears its version.</summary>
public sealed class EmbeddedPhraseDBAssets : IAssetDataSource
{
    private const string Compressed = ".gz";

    public bool Exists(string key) => AssetDataSource.HasContent(GetPath(key));

    public Uri GetUrl(string key) => new(Path.Combine(Folders.Shipped, GUILang.LocalizationDbAssetName));

    public string GetPath(string key)
    {
        var version = Factory.GetProduct<BuildInfoFactory, BuildInfo>().Version;
        var name = key.EndsWith(Compressed, StringComparison.Ordinal) ? key[..^Compressed.Length] : key;
        return CacheManager.GetCachePath(Path.Combine(GUILang.LocalizationCacheDirectory, version.Replace(".", "") + name));
    }
}
