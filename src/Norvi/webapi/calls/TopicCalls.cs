/*
 * Turns arguments into request records for the topic and phrase endpoints and passes them to
 * GenericAPI. Replies with download addresses are cleaned in place by WebAddress before the caller
 * sees them, so a null address is a normal result and has to be expected. Methods that return a
 * task let a failure through to whoever awaits it. LogPhraseSearchUserSelection has no task: it
 * sends with a callback, and its outcome shows only in the log.
 */
using Norvi.util.webapi.controllers;
using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.api;

/// <summary>Fetches the catalogue, media lists, single phrases and the learner's phrase book.</summary>
public static class TopicCalls
{
    /// <summary>
    /// By the alias above, the token is the web client's own CancellationToken and not the one from
    /// System.Threading.
    /// </summary>
    public static Task<GetCoreDataAndTopicsResponse> GetCoreDataAndTopics(
        Guid userToken, DateTime ifModifiedSince, CancellationToken cancellationToken) =>
        GenericAPI.ApiRequest<GetCoreDataRequest, GetCoreDataAndTopicsResponse>(
            new GetCoreDataRequest { UserToken = userToken, IfModifiedSince = ifModifiedSince },
            "topic/get_core_data_and_topics",
            cancellationToken: cancellationToken);

    /// <summary>Where the bundles of a topic can be downloaded. An address is null when there is none on the web.</summary>
    public static async Task<TopicMediaListResponse[]> GetMediaLists(IActivityContext context, CancellationToken cancellationToken)
    {
        // Only one format is asked for: the video format, or the audio format when the video
        // format is unknown. Formats and activity type travel as the names of their enum members,
        // so renaming a member changes what the service receives. The language travels as a
        // number.
        var request = new TopicMediaListRequest
        {
            topic_code = context.TopicLongCode,
            activity_type = context.ActivityType.ToString(),
            language_enum_code = (long)context.Language,
            media_format = context.VideoFormat == eVideoFormat.unknown ? context.AudioFormat.ToString() : context.VideoFormat.ToString(),
        };
        var reply = await GenericAPI.ApiRequest<TopicMediaListRequest, TopicMediaListResponse[]>(
            request, "topic/get_topic_media_list", cancellationToken: cancellationToken);
        WebAddress.Check(reply);
        // Null entries are dropped here, but entries whose address was rejected stay. A reply of
        // three entries, one good, one null and one with an unusable address, gives an array of
        // two, the second with a null media_url.
        return [.. reply.OfType<TopicMediaListResponse>()];
    }

    /// <summary>The same for many topics at once.</summary>
    public static async Task<TopicsDownloadMediaListResponse> GetMediaLists(TopicsDownloadMediaListRequest request)
    {
        var reply = await GenericAPI.ApiRequest<TopicsDownloadMediaListRequest, TopicsDownloadMediaListResponse>(
            request, "topic/get_topic_media_lists", CompressionMode.AcceptCompression);
        // Check treats a missing list as an empty one and skips null entries. Unlike in the method
        // above, those entries stay in the reply.
        WebAddress.Check(reply.topic_responses);
        return reply;
    }

    /// <summary>Looks for phrases. The addresses of their sounds and pictures are null when there are none on the web.</summary>
    public static async Task<SearchPhrasesResponse> SearchPhrase(string query, Language sourceLang, Language targetLang, Language queryLang)
    {
        var request = new SearchPhrasesRequest
        {
            QueryPhrase = query,
            SourceLang = (long)sourceLang,
            TargetLang = (long)targetLang,
            QueryLang = (long)queryLang,
            AudioFormat = TopicLoaderUtility.GetSupportedAudioFormat().ToString(),
        };
        var reply = await GenericAPI.ApiRequest<SearchPhrasesRequest, SearchPhrasesResponse>(request, "phrases/search_phrases");
        // Takes the null entries out of the reply's own list, so that the loop below and the
        // caller can read each result without a test. A missing list stays null for the caller.
        reply.SearchResults?.RemoveAll(result => result is null);
        foreach (var result in reply.SearchResults ?? [])
        {
            // A result without addresses is still a result and stays in the list.
            if (result.AssetUrl is not { } address) continue;
            address.AudioUrlFemale = WebAddress.OrNull(address.AudioUrlFemale);
            address.AudioHalfSpeedUrlFemale = WebAddress.OrNull(address.AudioHalfSpeedUrlFemale);
            address.AudioUrlMale = WebAddress.OrNull(address.AudioUrlMale);
            address.AudioHalfSpeedUrlMale = WebAddress.OrNull(address.AudioHalfSpeedUrlMale);
            address.ImageUrl = WebAddress.OrNull(address.ImageUrl);
        }
        return reply;
    }

    /// <summary>Where a single recording or picture can be downloaded; the address is null when there is none on the web.</summary>
    public static async Task<GetPhraseAssetUrlResponse> GetAssetUrl(
        string key, string topicCode, eActivityType activityType, Language language, eAudioFormat audioFormat, bool femaleAudio)
    {
        var request = new GetPhraseAssetUrlRequest
        {
            Key = key,
            TopicCode = topicCode,
            Activitytype = activityType.ToString(),
            AudioFormat = audioFormat.ToString(),
            LanguageEnumCode = (long)language,
            FemaleAudio = femaleAudio,
        };
        var reply = await GenericAPI.ApiRequest<GetPhraseAssetUrlRequest, GetPhraseAssetUrlResponse>(request, "phrases/get_asset_url");
        // Null covers both a missing address and one that can't be parsed; the caller can't tell
        // them apart.
        reply.Url = WebAddress.OrNull(reply.Url);
        return reply;
    }

    public static Task<ReadUserPhraseBookResponse> ReadUserPhraseBook(Guid token) =>
        GenericAPI.ApiRequest<ReadUserPhraseBookRequest, ReadUserPhraseBookResponse>(
            new ReadUserPhraseBookRequest { Token = token }, "phrases/read_user_phrasebook");

    /// <summary>
    /// The phrase book travels as a text inside a record that is itself sent as JSON, so the caller
    /// has to serialise it first.
    /// </summary>
    public static Task<SaveUserPhraseBookResponse> SaveUserPhraseBook(Guid token, string serializedJson) =>
        GenericAPI.ApiRequest<SaveUserPhraseBookRequest, SaveUserPhraseBookResponse>(
            new SaveUserPhraseBookRequest { Token = token, SerializedJSON = serializedJson }, "phrases/save_user_phrasebook");

    /// <summary>Tells the service which search result the learner picked.</summary>
    public static void LogPhraseSearchUserSelection(
        string queryPhrase, string topicCode, string activityType, Language sourceLang, Language targetLang, string phraseCode)
    {
        var request = new LogPhraseSearchUserSelectionRequest
        {
            UserIdentifier = UserDataManager.GetIdentifier(),
            QueryPhrase = queryPhrase,
            TopicCode = topicCode,
            ActivityType = activityType,
            PhraseCode = phraseCode,
            SourceLang = (long)sourceLang,
            TargetLang = (long)targetLang,
        };
        GenericAPI.Send<LogPhraseSearchUserSelectionRequest, LogPhraseSearchUserSelectionResponse>(
            request,
            "phrases/log_phrase_search_user_selection",
            reply =>
            {
                // A missing reply makes the comparison false here and again below, so it ends in
                // the general message. Only BadRequest logs the values that were sent, since they
                // are what the service objected to.
                if (reply?.ErrorCode == SearchPhrasesErrorCode.Success) return;
                PlatformDebug.VerboseError(reply?.ErrorCode == SearchPhrasesErrorCode.BadRequest
                    ? $"Bad request returned. QueryPhrase: {queryPhrase}, TopicCode: {topicCode}, ActivityType: {activityType}, "
                        + $"SourceLang: {request.SourceLang}, TargetLang: {request.TargetLang}, PhraseCode: {phraseCode}"
                    : "An error occured whilst logging user phrase search selection");
            });
    }
}
