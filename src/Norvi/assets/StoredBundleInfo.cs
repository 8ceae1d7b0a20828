using Norvi.app.assetmanagement.caches;
using Norvi.util.json;
using Norvi.util.logging;

namespace Norvi.app.assetmanagement;

/// <summary>Keeps the record of a topic's bundles, from which it can be played when the service can't be reached.</summary>
internal static class StoredBundleInfo
{
    public static void Store(IActivityContext context, BundleFileList bundles) =>
        LocalDataHelper.StoreLocalData(LoadTopicMediaLists.GetBundleInfoPath(context), bundles);

    /// <summary>Whether the bundles are as they were when the topic was last loaded. A record that is wrong is deleted.</summary>
    public static bool Verify(IActivityContext context)
    {
        var path = LoadTopicMediaLists.GetBundleInfoPath(context);
        if (!LocalDataHelper.LoadLocalData(path, out BundleFileList? bundles) || bundles is null) return false;
        try
        {
            Repair(path, bundles);
            if (Holds(bundles.CommonBundlePath, bundles.CommonBundleSize)
                && Holds(bundles.LanguageBundlePath, bundles.LanguageBundleSize)) return true;
        }
        catch (IOException fault)
        {
            Log.Exception(fault);
            return false;
        }
        PlatformDebug.VerboseWarning($"VerifyBundleFiles: Verification of bundle info failed for: {path}");
        LocalDataHelper.ClearLocalData(path);
        return false;
    }

    private static bool Holds(string bundle, long size) =>
        size >= 0 && LocalDataHelper.CalculateDirectorySize(CacheManager.GetCachePath(bundle)) == size;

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

        void Tell(string name, string before, string after) => PlatformDebug.VerboseWarning(
            $"FixBundleInfo: {(after == before ? "retaining" : "replacing")} {name} for {path}: {before} => {after}");
    }

    private static string Shorten(string bundle)
    {
        var root = bundle.IndexOf(CacheManager.CacheRootFolderName, StringComparison.OrdinalIgnoreCase);
        return root > 0 ? bundle[(root + CacheManager.CacheRootFolderName.Length)..] : bundle;
    }
}
