namespace Norvi.app.assetmanagement.caches;

/// <summary>The content cache: everything downloaded or extracted lies below its root. Keys become paths here.</summary>
public static partial class CacheManager
{
    public const string CacheRootFolderName = LocalDataHelper.CacheFolder;

    private static readonly PerRun<Cache> State = new();

    /// <summary>The data folder, in which the root lies.</summary>
    public static string PersistentDataPath => Folders.Persistent;

    public static string CacheRoot => LocalDataHelper.CacheRoot;

    /// <summary>Where assets come from when nobody says otherwise: the files below the root, by their paths in it.</summary>
    public static IAssetDataSource DataSource => State.Value.DataSource;

    public static char DirectorySeparatorChar => Path.DirectorySeparatorChar;

    public static string DirectorySeparator { get; } = DirectorySeparatorChar.ToString();

    /// <summary>Bytes that downloaded content takes on the disk.</summary>
    public static long CacheSize => SizeOf(CacheRoot) + SizeOf(LocalDataHelper.GetLocalPath(LocalDataHelper.TopicMediaListsFolder));

    public static string GetPath(string rootPath, string relativePath) => rootPath + DirectorySeparator + relativePath;

    /// <exception cref="ArgumentException">The path leads out of its root: keys can come from a server.</exception>
    public static string GetFullPath(string rootPath, string relativePath)
    {
        var root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(rootPath));
        var path = Path.GetFullPath(GetPath(root, relativePath));
        return (path + DirectorySeparator).StartsWith(root + DirectorySeparator, StringComparison.Ordinal)
            ? path
            : throw new ArgumentException($"'{relativePath}' leads out of '{root}'.", nameof(relativePath));
    }

    public static string GetCachePath(string relativePath) => GetFullPath(CacheRoot, relativePath);

    /// <summary>Where the copy of a web address lies, under the path that it has there; null for a file.</summary>
    public static string? GetCachePath(Uri url) => url.IsFile ? null : GetCachePath(url.LocalPath);

    /// <summary>The path as seen from the root, by default the cache's. A path that lies elsewhere stays as it is.</summary>
    public static string GetRelativePath(string path, string? rootPath = null)
    {
        rootPath ??= CacheRoot;
        if (!path.StartsWith(rootPath, StringComparison.Ordinal)) return path;
        var relativePath = path[rootPath.Length..];
        return relativePath.StartsWith(DirectorySeparatorChar) ? relativePath[1..] : relativePath;
    }

    /// <summary>Empties the cache, on the disk and in memory. The folders stay.</summary>
    public static void DeleteCache()
    {
        foreach (var path in Directory.Exists(CacheRoot) ? Directory.GetFiles(CacheRoot, "*", SearchOption.AllDirectories) : [])
        {
            try
            {
                File.Delete(path);
            }
            catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
            {
                PlatformDebug.VerboseWarning(
                    $"{fault.GetType().Name} occurred deleting cached asset file '{path}': {fault.Message}");
            }
        }
        DestroyAll();
    }

    private static long SizeOf(string folder) => Math.Max(0, LocalDataHelper.CalculateDirectorySize(folder));
}
