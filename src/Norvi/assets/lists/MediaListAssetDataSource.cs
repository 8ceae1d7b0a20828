namespace Norvi.app.assetmanagement;

/// <summary>The bundles of a topic that the service named, by their keys.</summary>
public sealed class MediaListAssetDataSource(IEnumerable<TopicMediaListResponse> topicMediaList) : IAssetDataSource
{
    private const string Zip = ".zip";

    public IReadOnlyList<TopicMediaListResponse> TopicMediaList { get; } = [.. topicMediaList];

    public bool Exists(string key) => BundleFolder.HasFiles(key);

    public Uri GetUrl(string key) => TopicMediaList.FirstOrDefault(bundle => bundle.name == key)?.media_url is { } url
        ? new Uri(url)
        : throw new InvalidOperationException($"Could not resolve media url for key '{key}'");

    /// <summary>
    /// The zip lies in the cache's root under the name that it has on the web. Where that might be the name of a folder or of the
    /// other bundle's zip, it is named after its key.
    /// </summary>
    public string GetPath(string key)
    {
        var name = GetFileName(GetUrl(key));
        var taken = TopicMediaList.Where(other => other.name != key && other.media_url is not null)
            .SelectMany(other => new[] { GetFileName(new Uri(other.media_url!)), other.name + Zip });
        var isOwn = name.EndsWith(Zip, StringComparison.Ordinal) && !taken.Contains(name, StringComparer.OrdinalIgnoreCase);
        return CacheManager.GetCachePath(isOwn ? name : key + Zip);
    }

    private static string GetFileName(Uri url) => Path.GetFileName(url.LocalPath);
}
