/*
 * Answers with the catalogue of topics and with descriptions of the bundles to download for them.
 * The catalogue is sent only to an application whose copy is older. For a topic, the common bundle
 * and the one for the language and format are looked up in the library and described together,
 * each with a signed address and its expiry. The call for one topic and the call for many share
 * the same check and the same lookup, but treat incomplete requests differently.
 */
using Norvi.Service.Hosting;
using Norvi.Service.Progress;
using static Norvi.shared.models.TopicMediaListResponse;

namespace Norvi.Service.Content;

/// <summary>Tells which topics there are, and where their bundles can be fetched.</summary>
internal sealed class TopicCalls(Task<ContentLibrary> library, ContentAddresses addresses)
{
    public void Offer(Api api)
    {
        api.Post<GetCoreDataRequest, GetCoreDataAndTopicsResponse>("topic/get_core_data_and_topics", ReadCatalogue);
        api.Post<TopicMediaListRequest, TopicMediaListResponse[]>("topic/get_topic_media_list", ReadMediaList);
        api.Post<TopicsDownloadMediaListRequest, TopicsDownloadMediaListResponse>("topic/get_topic_media_lists", ReadMediaLists);
    }

    private async Task<GetCoreDataAndTopicsResponse> ReadCatalogue(GetCoreDataRequest request)
    {
        if ((await library).Catalogue is not { } catalogue)
            return new GetCoreDataAndTopicsResponse { ErrorCode = GetCoreDataStatus.SystemException };
        // Only a strictly later catalogue is sent. If both moments are 12:00 the answer is
        // NotModified with the timestamp alone; if the application has 11:59 it gets the whole
        // catalogue. Both sides are brought to UTC first, so that the comparison is between like
        // moments.
        return catalogue.Timestamp.AsUtc() > request.IfModifiedSince.AsUtc()
            ? catalogue
            : new GetCoreDataAndTopicsResponse { ErrorCode = GetCoreDataStatus.NotModified, Timestamp = catalogue.Timestamp };
    }

    /// <summary>
    /// An incomplete request gets one entry with BadRequest that repeats its topic and activity. A
    /// complete one whose bundles are missing gets an empty array.
    /// </summary>
    private async Task<TopicMediaListResponse[]> ReadMediaList(TopicMediaListRequest request) => IsComplete(request)
        ? [.. Find(await library, request, addresses.BundleExpiry)]
        :
        [
            new TopicMediaListResponse
            {
                topic_code = request.topic_code,
                activity_type = request.activity_type,
                ErrorCode = TopicMediaListErrorCode.BadRequest,
            },
        ];

    private async Task<TopicsDownloadMediaListResponse> ReadMediaLists(TopicsDownloadMediaListRequest request)
    {
        var content = await library;
        // Read once, so that all the entries and the reply as a whole name the same expiry.
        var expiry = addresses.BundleExpiry;
        // Incomplete and null entries are dropped without an error, so one bad topic doesn't spoil
        // the rest.
        var topics = (request.topic_requests ?? []).Where(topic => topic is not null && IsComplete(topic));
        // Made into a list because it is used twice, for the entries and for their total size. Two
        // topics of which one lacks its language bundle give two entries, not three.
        var bundles = topics.SelectMany(topic => Find(content, topic, expiry)).ToList();
        return new TopicsDownloadMediaListResponse
        {
            topic_responses = bundles,
            TotalFileSize = bundles.Sum(bundle => bundle.file_size),
            media_url_expiry = expiry,
        };
    }

    private static bool IsComplete(TopicMediaListRequest request) =>
        !string.IsNullOrEmpty(request.topic_code) && !string.IsNullOrEmpty(request.media_format)
        && KnownValues.IsActivity(request.activity_type) && KnownValues.IsLanguage(request.language_enum_code);

    /// <summary>Both bundles or none: a topic can't be played with one.</summary>
    private TopicMediaListResponse[] Find(ContentLibrary content, TopicMediaListRequest request, DateTime expiry)
    {
        // Neither can be null here, as both callers let only requests through that passed
        // IsComplete.
        var (activity, topic) = (request.activity_type!, request.topic_code!);
        return content.FindCommon(activity, topic) is { } common
            && content.Find(activity, topic, request.language_enum_code, request.media_format!) is { } language
                ? [Describe(common, expiry), Describe(language, expiry)]
                : [];
    }

    /// <summary>
    /// The language stays null for a common bundle, which tells the two entries of a topic apart.
    /// </summary>
    private TopicMediaListResponse Describe(Bundle bundle, DateTime expiry) => new()
    {
        topic_code = bundle.Topic,
        activity_type = bundle.Activity,
        language_enum_code = bundle.Language,
        media_format = bundle.Format,
        name = bundle.Key,
        version_number = bundle.Version,
        media_url_expiry = expiry,
        media_digest = bundle.Digest,
        file_size = bundle.Size,
        media_url = addresses.OfBundle(bundle, expiry),
    };
}
