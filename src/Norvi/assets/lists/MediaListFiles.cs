namespace Norvi.app.assetmanagement;

/// <summary>The local files that are kept for each topic in a language, for all learners of the device.</summary>
internal static class MediaListFiles
{
    public const string List = "topicMediaLists.txt";
    public const string BundleInfo = "bundleInfo.txt";

    public static string GetFolder(string? activityType, string? topicCode, long language, string? format) =>
        Path.Combine(LocalDataHelper.TopicMediaListsFolder, $"{activityType}-{topicCode}-{language}-{format}");

    /// <summary>Null when there is no list that can be read. Its addresses are on the web, or null.</summary>
    public static TopicLoaderStoredMediaList? Read(string path)
    {
        if (!LocalDataHelper.HasLocalData(path) || !LocalDataHelper.LoadLocalData(path, out TopicLoaderStoredMediaList? stored)) return null;
        WebAddress.Check(stored?.Responses);
        return stored;
    }
}
