using System.Diagnostics.CodeAnalysis;
using AggregateException = Norvi.util.webapi.core.AggregateException;
using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.assetmanagement;

/// <summary>Finds out where the two bundles of a topic can be downloaded. The service is not asked again until they expire.</summary>
public sealed class LoadTopicMediaLists(IActivityContext context)
{
    private const float BytesPerMegabyte = 1 << 20;

    private readonly ITopicMediaFilter filter = new TopicMediaListDownloadFilter();

    /// <summary>Cancels the question to the service.</summary>
    public CancellationToken CancellationToken { get; } = new();

    /// <summary>Megabytes of both bundles, once the list is there.</summary>
    public float TotalDownloadSize { get; private set; }

    /// <summary>The list came from the device: nothing tells that the service can be reached.</summary>
    internal bool WasStored { get; private set; }

    /// <summary>The folder of local data that holds the topic's list and the record of its bundles.</summary>
    public static string GetLocalDataPath(IActivityContext context) => MediaListFiles.GetFolder(
        context.ActivityType.ToString(), context.TopicLongCode, (long)context.Language, context.AudioFormat.ToString());

    /// <summary>The local file that tells which bundles the topic was last played from.</summary>
    public static string GetBundleInfoPath(IActivityContext context) => Path.Combine(GetLocalDataPath(context), MediaListFiles.BundleInfo);

    public static string GetStoredTopicMediaListPath(IActivityContext context) => Path.Combine(GetLocalDataPath(context), MediaListFiles.List);

    /// <summary>The list that the service gave earlier, if it is of any use.</summary>
    public static bool LoadStoredTopicMediaList(
        IActivityContext context, [NotNullWhen(true)] out List<TopicMediaListResponse>? topicMediaList, bool ignoreExpiry)
    {
        topicMediaList = null;
        var path = GetStoredTopicMediaListPath(context);
        if (MediaListFiles.Read(path) is not { } stored) return false;
        if ((ignoreExpiry || !stored.Expired) && IsPair(stored.Responses, context.Language))
        {
            topicMediaList = stored.Responses;
            return true;
        }
        PlatformDebug.VerboseWarning($"Found local data for topic media list but it was expired or invalid: {path}");
        return false;
    }

    public static void StoreTopicMediaList(IActivityContext context, List<TopicMediaListResponse> topicMediaList) =>
        LocalDataHelper.StoreLocalData(GetStoredTopicMediaListPath(context), new TopicLoaderStoredMediaList { Responses = topicMediaList });

    /// <summary>The common and the language bundle.</summary>
    /// <exception cref="AggregateException">The call failed or was cancelled, or its reply does not name the two.</exception>
    public async Task<List<TopicMediaListResponse>> GetTopicMediaList()
    {
        WasStored = LoadStoredTopicMediaList(context, out var list, ignoreExpiry: false);
        list ??= await Download();
        TotalDownloadSize = list.Sum(bundle => Math.Max(0, bundle.file_size) / BytesPerMegabyte);
        return list;
    }

    /// <summary>Has the next loader ask the service.</summary>
    internal static void DeleteStoredTopicMediaList(IActivityContext context) =>
        LocalDataHelper.ClearLocalData(GetStoredTopicMediaListPath(context));

    /// <summary>With any other list a loader would wait for a bundle that nobody has asked for.</summary>
    private static bool IsPair(List<TopicMediaListResponse> list, Language language) =>
        list is [not null, not null]
        && list.Exists(TopicMediaListDownloadFilter.HasNoLanguage)
        && list.Exists(bundle => bundle.language_enum_code == (long)language);

    private async Task<List<TopicMediaListResponse>> Download()
    {
        var list = filter.Filter(await TopicCalls.GetMediaLists(context, CancellationToken)).ToList();
        if (!IsPair(list, context.Language))
        {
            throw new AggregateException(
                [new InvalidOperationException($"Expected 2 TopicMediaListResponse elements for '{context}' but received {list.Count}")]);
        }
        StoreTopicMediaList(context, list);
        return list;
    }
}
