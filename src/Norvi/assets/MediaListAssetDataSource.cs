using Norvi.app.assetmanagement.caches;

namespace Norvi.app.assetmanagement;

/// <summary>The bundles of a topic that the service named, by their keys.</summary>
public sealed class MediaListAssetDataSource(IEnumerable<TopicMediaListResponse> topicMediaList) : IAssetDataSource
{
    public IReadOnlyList<TopicMediaListResponse> TopicMediaList { get; } = [.. topicMediaList];

    public bool Exists(string key) => BundleFolder.HasFiles(key);

    public Uri GetUrl(string key) => TopicMediaList.FirstOrDefault(bundle => bundle.name == key)?.media_url is { } url
        ? new Uri(url)
        : throw new InvalidOperationException($"Could not resolve media url for key '{key}'");

    /// <summary>The zip lies in the cache's root under the name that it has on the web.</summary>
    public string GetPath(string key) => CacheManager.GetCachePath(Path.GetFileName(GetUrl(key).LocalPath));
}
