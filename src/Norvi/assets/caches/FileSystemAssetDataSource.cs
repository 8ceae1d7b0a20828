namespace Norvi.app.assetmanagement.caches;

/// <summary>Files below a folder; their keys are their paths in it.</summary>
public sealed class FileSystemAssetDataSource(string root) : IAssetDataSource
{
    public string Root { get; } = root;

    public bool Exists(string key) => AssetDataSource.HasContent(GetPath(key));

    public Uri GetUrl(string key) => new(GetPath(key));

    public string GetPath(string key) => CacheManager.GetFullPath(Root, key);
}
