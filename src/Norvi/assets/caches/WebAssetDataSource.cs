namespace Norvi.app.assetmanagement.caches;

/// <summary>One file on the web, and its copy in the cache. It answers the same for every key.</summary>
public sealed class WebAssetDataSource(string url) : IAssetDataSource
{
    private readonly Uri url = new(url);

    public bool Exists(string key) => AssetDataSource.HasContent(GetPath(key));

    public Uri GetUrl(string key) => url;

    public string? GetPath(string key) => CacheManager.GetCachePath(url);
}
