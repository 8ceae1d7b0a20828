namespace Norvi.app.assetmanagement;

/// <summary>What data sources and factories have in common when they look at files.</summary>
public static class AssetDataSource
{
    /// <summary>The local file's content; null when there is none or it can't be read.</summary>
    public static byte[]? GetBytes(IAssetDataSource dataSource, string key)
    {
        try
        {
            return dataSource.GetPath(key) is { } path && File.Exists(path) ? File.ReadAllBytes(path) : null;
        }
        catch (Exception fault)
        {
            Log.Exception(fault, $"reading '{key}'");
            return null;
        }
    }

    /// <summary>Bytes of the data where it is a local file; 0 where it is none, or has no address any more.</summary>
    internal static long GetSize(IAssetDataSource dataSource, string key)
    {
        try
        {
            var url = dataSource.GetUrl(key);
            return url.IsFile && new FileInfo(url.LocalPath) is { Exists: true } file ? file.Length : 0;
        }
        catch (InvalidOperationException)
        {
            return 0;
        }
    }

    /// <summary>Whether the file is there. An empty one is what a failed copy left.</summary>
    internal static bool HasContent(string? path) => path is not null && new FileInfo(path) is { Exists: true, Length: > 0 };
}
