namespace Norvi.app.assetmanagement;

/// <summary>An extracted bundle: the files of a topic that all its languages share, or those of one language.</summary>
public sealed class Bundle(string bundleName)
{
    /// <summary>The bundle's key, and the name of its folder in the cache.</summary>
    public string BundleName { get; } = bundleName;

    /// <summary>What the bundle says about itself; null when it says nothing.</summary>
    public BundleManifest? Manifest { get; set; }

    public List<BundleItem> BundleItems { get; } = [];

    /// <summary>Null for a bundle that was extracted earlier.</summary>
    public BundleMetrics? Metrics { get; init; }

    /// <summary>The file with a rooted key, which is the bundle's name and the file's path in it.</summary>
    public BundleItem? GetItem(string key) => BundleItems.Find(item => GetRootedKey(item) == key);

    public string GetRootedKey(BundleItem item) => $"{BundleName}/{item.AssetName}";
}

/// <summary>A file of a bundle.</summary>
/// <param name="AssetName">Its path in the bundle, with "/" between the folders.</param>
/// <param name="FileName">Its full path on the disk.</param>
public sealed record BundleItem(string AssetName, string FileName)
{
    /// <summary>The name of the file alone: the key of the phrase that a picture or a video belongs to.</summary>
    public string KeyName { get; } = Path.GetFileNameWithoutExtension(AssetName);
}
