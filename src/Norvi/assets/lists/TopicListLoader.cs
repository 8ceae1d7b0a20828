using static Norvi.shared.models.TopicsDownloadMediaListResponse;
using AggregateException = Norvi.util.webapi.core.AggregateException;
using Topic = Norvi.app.topics.Topic;

namespace Norvi.app.assetmanagement;

/// <summary>Asks for the media lists of many topics of a language in one call, and stores them for the loaders of these topics.</summary>
public sealed class TopicListLoader(Language language)
{
    /// <summary>Bytes of all bundles; 0 until the reply has come.</summary>
    public float TotalFileSize { get; private set; }

    public static string GetMediaFormat(eActivityType activityType) => TopicLoaderUtility.GetSupportedFormat(activityType);

    /// <summary>The key of the common bundle, unless a language is given.</summary>
    public static string GetBundleKey(TopicMediaListResponse bundle, Language language) =>
        BundleNames.GetKey(bundle.activity_type, bundle.topic_code, language, bundle.media_format, bundle.version_number);

    public static string GetLocalDataPath(TopicMediaListRequest request) =>
        MediaListFiles.GetFolder(request.activity_type, request.topic_code, request.language_enum_code, request.media_format);

    public static string GetStoredTopicMediaListPath(TopicMediaListRequest request) => Path.Combine(GetLocalDataPath(request), MediaListFiles.List);

    public static string GetBundleInfoPath(TopicMediaListRequest request) => Path.Combine(GetLocalDataPath(request), MediaListFiles.BundleInfo);

    /// <summary>Whether a list is stored that has not expired.</summary>
    public static bool LoadStoredTopicMediaList(TopicMediaListRequest request) => ReadUnexpired(request) is not null;

    /// <summary>Whether the zips of both bundles of the stored list lie in the topic's folder of the cache.</summary>
    public static bool BundlesAvailable(TopicMediaListRequest request) =>
        ReadUnexpired(request)?.Responses is [not null, not null] bundles && bundles.TrueForAll(HasZip);

    /// <summary>Ends when the lists are stored and <see cref="TotalFileSize"/> is known.</summary>
    /// <exception cref="AggregateException">The call failed, or the service refused it.</exception>
    public async Task GetTopicsDownloadMediaList(IEnumerable<Topic> topics)
    {
        var requests = topics.Select(Describe).Where(request => !BundlesAvailable(request)).ToList();
        var reply = await TopicCalls.GetMediaLists(new TopicsDownloadMediaListRequest { topic_requests = requests });
        if (reply.ErrorCode != TopicMediaListErrorCode.Success)
            throw new AggregateException([new InvalidOperationException($"The service answered the media lists with {reply.ErrorCode}.")]);

        await Task.WhenAll(Sort(reply.topic_responses ?? [], requests).Select(list => Store(list.Key, [.. list])));
        TotalFileSize = float.IsFinite(reply.TotalFileSize) ? Math.Max(0, reply.TotalFileSize) : 0;
    }

    private TopicMediaListRequest Describe(Topic topic) => new()
    {
        activity_type = topic.ActivityType.ToString(),
        topic_code = topic.TopicCode,
        language_enum_code = (long)language,
        media_format = GetMediaFormat(topic.ActivityType),
    };

    /// <summary>The bundles by the requests that they answer.</summary>
    private static IEnumerable<IGrouping<TopicMediaListRequest, TopicMediaListResponse>> Sort(
        List<TopicMediaListResponse> bundles, List<TopicMediaListRequest> requests)
    {
        var lists = bundles.ToLookup(bundle =>
            requests.Find(request => request.topic_code == bundle?.topic_code && request.activity_type == bundle?.activity_type));
        foreach (var stray in lists[null])
            PlatformDebug.VerboseWarning($"The media lists name a bundle that nobody asked for: '{stray?.name}'");
        return lists.Where(list => list.Key is not null)!;
    }

    private static Task<bool> Store(TopicMediaListRequest request, List<TopicMediaListResponse> list)
    {
        if (list.Count != 2) PlatformDebug.VerboseWarning($"Not sorted the media list correctly{list.Count}");
        return LocalDataHelper.StoreLocalDataAsync(GetStoredTopicMediaListPath(request), new TopicLoaderStoredMediaList { Responses = list });
    }

    private static TopicLoaderStoredMediaList? ReadUnexpired(TopicMediaListRequest request)
    {
        var path = GetStoredTopicMediaListPath(request);
        var stored = MediaListFiles.Read(path);
        if (stored is not { Expired: true }) return stored;
        PlatformDebug.VerboseWarning($"Found local data for topic media list but it was expired: {path}");
        return null;
    }

    private static bool HasZip(TopicMediaListResponse bundle)
    {
        var key = GetBundleKey(bundle, Languages.GetLanguage(bundle.language_enum_code));
        try
        {
            return File.Exists(CacheManager.GetCachePath($"{bundle.topic_code}/{key}.zip"));
        }
        catch (ArgumentException)
        {
            // The name leads out of the cache.
            return false;
        }
    }
}
