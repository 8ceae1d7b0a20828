/*
 * Answers searches for phrases and requests for the address of a single recording or picture. Both
 * calls check the request first, then wait for the library and find the bundle that goes with the
 * phrase's activity and topic. Pictures come from the common bundle, recordings from the bundle of
 * the language to be learned. The replies carry addresses, not the files themselves.
 */
using Norvi.Service.Hosting;
using Norvi.Service.Progress;

namespace Norvi.Service.Content;

/// <summary>Searches the phrases of all topics, and tells where their recordings and pictures are.</summary>
internal sealed class PhraseCalls(Task<ContentLibrary> library, ContentAddresses addresses)
{
    /// <summary>What the application asks for when it wants a picture.</summary>
    private const string NoAudio = "unknown";

    public void Offer(Api api)
    {
        // Search is offered with optional signing, while the other call keeps the default, which
        // requires it.
        api.Post<SearchPhrasesRequest, SearchPhrasesResponse>("phrases/search_phrases", Search, Signing.Optional);
        api.Post<GetPhraseAssetUrlRequest, GetPhraseAssetUrlResponse>("phrases/get_asset_url", FindFile);
    }

    private async Task<SearchPhrasesResponse> Search(SearchPhrasesRequest request)
    {
        if (string.IsNullOrWhiteSpace(request.QueryPhrase)
            || !KnownValues.IsLanguage(request.SourceLang) || !KnownValues.IsLanguage(request.TargetLang))
            return new SearchPhrasesResponse { ErrorCode = SearchPhrasesErrorCode.BadRequest, SearchResults = [] };

        var content = await library;
        // The first search also builds the index, which reads the phrases out of the bundles, so
        // it takes longer than later ones.
        var found = content.Phrases.Search(request.QueryPhrase, request.SourceLang, request.TargetLang);
        return new SearchPhrasesResponse
        {
            ErrorCode = found.Count > 0 ? SearchPhrasesErrorCode.Success : SearchPhrasesErrorCode.NoResults,
            SearchResults = [.. found.Select(phrase => Describe(content, phrase, request))],
        };
    }

    /// <summary>
    /// Each language of a phrase has a text to show and a text to learn. A search from language 1
    /// to language 2 takes the first from 1 and the second from 2, and the transliteration goes
    /// with the latter. Recordings are looked up for language 2 too.
    /// </summary>
    private PhraseSearchResult Describe(ContentLibrary content, FoundPhrase found, SearchPhrasesRequest request)
    {
        var (code, topic, activity, _) = found.Phrase;
        var recordings = content.Find(activity, topic, request.TargetLang, request.AudioFormat ?? "");
        return new PhraseSearchResult
        {
            PhraseCode = code,
            SourcePhrase = found.Source.Source,
            TargetPhrase = found.Target.Target,
            TopicCode = topic,
            ActivityType = activity,
            Transliteration = found.Target.Transliteration,
            AssetUrl = new PhraseAssetUrl
            {
                AudioUrlFemale = addresses.OfRecording(recordings, code, female: true),
                AudioHalfSpeedUrlFemale = addresses.OfRecording(recordings, code, female: true, slow: true),
                AudioUrlMale = addresses.OfRecording(recordings, code, female: false),
                AudioHalfSpeedUrlMale = addresses.OfRecording(recordings, code, female: false, slow: true),
                ImageUrl = addresses.OfPicture(content.FindCommon(activity, topic), code),
            },
        };
    }

    private async Task<GetPhraseAssetUrlResponse> FindFile(GetPhraseAssetUrlRequest request)
    {
        // The length patterns also fail on null, so past this check the key, topic and format are
        // present. The language is not checked here; it only matters for recordings, where it is
        // part of the lookup.
        if (request is not { Key.Length: > 0, TopicCode.Length: > 0, AudioFormat.Length: > 0 }
            || !KnownValues.IsActivity(request.Activitytype))
            return new GetPhraseAssetUrlResponse { ErrorCode = PhraseBookErrorCode.BadRequest };

        var content = await library;
        // The format doubles as a switch: "unknown" asks for the picture, and then the language
        // and the choice of voice are ignored.
        var url = request.AudioFormat == NoAudio
            ? addresses.OfPicture(content.FindCommon(request.Activitytype!, request.TopicCode), request.Key)
            : addresses.OfRecording(
                content.Find(request.Activitytype!, request.TopicCode, request.LanguageEnumCode, request.AudioFormat),
                request.Key,
                request.FemaleAudio);
        // A missing address is the only sign of failure from the lookup, and it becomes NotFound.
        var code = url is null ? PhraseBookErrorCode.NotFound : PhraseBookErrorCode.Success;
        return new GetPhraseAssetUrlResponse { Url = url, ErrorCode = code };
    }
}
