namespace Norvi.app.assetmanagement.caches;

/// <summary>The content cache on the disk: everything downloaded or extracted lies below its root.</summary>
public static class CacheManager
{
    public const string CacheRootFolderName = "cacheRoot";

    public static string CacheRoot => Path.Combine(Folders.Persistent, CacheRootFolderName);
}
