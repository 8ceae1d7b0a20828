namespace Norvi.app.assetmanagement;

/// <summary>Keeps the record of a topic's bundles, from which it can be played when the service can't be reached.</summary>
internal static class StoredBundleInfo
{
    public static void Store(IActivityContext context, BundleFileList bundles) =>
        LocalDataHelper.StoreLocalData(LoadTopicMediaLists.GetBundleInfoPath(context), bundles);

    /// <summary>The keys of the bundles, if they are as they were when the topic was last loaded. A record that is wrong is deleted.</summary>
    public static (string Common, string Language)? FindVerified(IActivityContext context)
    {
        var path = LoadTopicMediaLists.GetBundleInfoPath(context);
        if (!LocalDataHelper.HasLocalData(path) || !LocalDataHelper.LoadLocalData(path, out BundleFileList? bundles) || bundles is null) return null;
        try
        {
            Repair(path, bundles);
            if (Verify(bundles.CommonBundlePath, bundles.CommonBundleSize) is { } common
                && Verify(bundles.LanguageBundlePath, bundles.LanguageBundleSize) is { } language) return (common, language);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Exception(fault);
            return null;
        }
        PlatformDebug.VerboseWarning($"VerifyBundleFiles: Verification of bundle info failed for: {path}");
        LocalDataHelper.ClearLocalData(path);
        return null;
    }

    /// <summary>The bundle's key, when the path names a folder directly in the cache that holds so many bytes.</summary>
    private static string? Verify(string? bundle, long size)
    {
        var key = bundle?.TrimStart('/', '\\');
        if (key is null or "" or "." or ".." || key.AsSpan().ContainsAny('/', '\\', '\0')) return null;
        return size >= 0 && LocalDataHelper.CalculateDirectorySize(CacheManager.GetCachePath(key)) == size ? key : null;
    }

    /// <summary>Older records have full paths, which stop being true when the data folder moves.</summary>
    private static void Repair(string path, BundleFileList bundles)
    {
        var (common, language) = (bundles.CommonBundlePath, bundles.LanguageBundlePath);
        bundles.CommonBundlePath = Shorten(common);
        bundles.LanguageBundlePath = Shorten(language);
        Tell(nameof(bundles.CommonBundlePath), common, bundles.CommonBundlePath);
        Tell(nameof(bundles.LanguageBundlePath), language, bundles.LanguageBundlePath);
        if (bundles.CommonBundlePath != common || bundles.LanguageBundlePath != language)
            LocalDataHelper.StoreLocalData(path, bundles);

        void Tell(string name, string? before, string? after) => PlatformDebug.VerboseWarning(
            $"FixBundleInfo: {(after == before ? "retaining" : "replacing")} {name} for {path}: {before} => {after}");
    }

    private static string? Shorten(string? bundle)
    {
        var root = bundle?.IndexOf(CacheManager.CacheRootFolderName, StringComparison.OrdinalIgnoreCase) ?? 0;
        return root > 0 ? bundle![(root + CacheManager.CacheRootFolderName.Length)..] : bundle;
    }
}
