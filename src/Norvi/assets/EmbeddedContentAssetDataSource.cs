namespace Norvi.app.assetmanagement;

/// <summary>The bundles that are shipped with the application. Each is copied to the cache until it is extracted.</summary>
public sealed class EmbeddedContentAssetDataSource(EmbeddedContentManifest manifest) : IAssetDataSource
{
    private const string CopiesFolder = "embedded";

    public EmbeddedContentManifest Manifest { get; } = manifest;

    /// <summary>Whether the bundle was extracted before, or copied at least.</summary>
    public bool Exists(string key) => BundleFolder.HasFiles(key) || AssetDataSource.HasContent(GetPath(key));

    public Uri GetUrl(string key)
    {
        var url = new Uri(Find(key).GetShippedContentURL());
        Log.Message($"embedded URL: {url}");
        return url;
    }

    public string GetPath(string key) => CacheManager.GetCachePath(Path.Combine(CopiesFolder, Find(key).TopicCode, key));

    private EmbeddedContentManifestItem Find(string key) =>
        Manifest.FirstOrDefault(item => item.GetBundleKey() == key)
        ?? throw new InvalidOperationException($"failed to resolve URL for embedded content with key {key}");
}
