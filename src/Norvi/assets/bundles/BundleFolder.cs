namespace Norvi.app.assetmanagement;

/// <summary>The folders of the cache that hold extracted bundles. Each gets its name when it is whole.</summary>
internal static class BundleFolder
{
    public static bool HasFiles(string key)
    {
        var folder = new DirectoryInfo(CacheManager.GetCachePath(key));
        return folder.Exists && folder.EnumerateFiles("*", SearchOption.AllDirectories).Any(file => file.Length > 0);
    }

    /// <summary>The bundle as it was extracted earlier, or null. A folder without a readable manifest is deleted.</summary>
    public static Bundle? Open(string key, BundleConfig config)
    {
        var folder = CacheManager.GetCachePath(key);
        if (!Directory.Exists(folder)) return null;
        try
        {
            var bundle = Read(key, folder, config);
            if (bundle.Manifest is not null) return bundle;
        }
        catch (Exception fault)
        {
            Log.Exception(fault, $"opening the bundle '{key}'");
        }
        Delete(key);
        return null;
    }

    /// <summary>A fault is logged.</summary>
    public static void Delete(string key) =>
        Guard.Run(() => Directory.Delete(CacheManager.GetCachePath(key), recursive: true), $"deleting the bundle '{key}'");

    private static Bundle Read(string key, string folder, BundleConfig config)
    {
        var bundle = new Bundle(key);
        foreach (var path in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
        {
            var isManifest = path.EndsWith(BundleAssetFactory.BundleManifestFileName, StringComparison.OrdinalIgnoreCase);
            if (isManifest && bundle.Manifest is null)
                bundle.Manifest = config.Serializer?.Deserialize<BundleManifest>(File.ReadAllText(path));
            bundle.BundleItems.Add(new BundleItem(CacheManager.GetRelativePath(path, folder).Replace('\\', '/'), path));
        }
        return bundle;
    }
}
