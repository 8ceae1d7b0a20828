using System.Globalization;

namespace Norvi.shared.models;

/// <summary>Body of "phrases/search_phrases"; equal requests have equal answers, so it also serves as a key.</summary>
public record SearchPhrasesRequest
{
    public string? QueryPhrase { get; set; }
    public long SourceLang { get; set; }
    public long TargetLang { get; set; }
    public long QueryLang { get; set; }
    public string? AudioFormat { get; set; }

    public override int GetHashCode() =>
        (QueryPhrase?.GetHashCode() ?? 0)
        ^ SourceLang.GetHashCode()
        ^ TargetLang.GetHashCode()
        ^ QueryLang.GetHashCode()
        ^ (AudioFormat?.GetHashCode() ?? 0);

    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{QueryPhrase}{SourceLang}{TargetLang}{QueryLang}{AudioFormat}");
}

/// <summary>Reply of "phrases/search_phrases".</summary>
public class SearchPhrasesResponse
{
    public SearchPhrasesErrorCode ErrorCode { get; set; }
    public List<PhraseSearchResult>? SearchResults { get; set; }
}

/// <summary>How a phrase search, or the report of its outcome, ended.</summary>
public enum SearchPhrasesErrorCode
{
    Success = 0,
    BadRequest = 1,
    NoResults = 2,
    SystemException = 3,
}

/// <summary>One phrase that was found.</summary>
public record PhraseSearchResult
{
    public string? PhraseCode { get; set; }

    /// <summary>In the interface language.</summary>
    public string? SourcePhrase { get; set; }

    /// <summary>In the language that is learned.</summary>
    public string? TargetPhrase { get; set; }

    public string? TopicCode { get; set; }
    public string? ActivityType { get; set; }
    public string? Transliteration { get; set; }
    public PhraseAssetUrl? AssetUrl { get; set; }

    public override int GetHashCode() => ValueHash.Of(
        PhraseCode, SourcePhrase, TargetPhrase, TopicCode, ActivityType, Transliteration, AssetUrl);
}

/// <summary>Where the recordings and the picture of a phrase can be fetched.</summary>
public record PhraseAssetUrl
{
    public string? AudioUrlFemale { get; set; }
    public string? AudioHalfSpeedUrlFemale { get; set; }
    public string? AudioUrlMale { get; set; }
    public string? AudioHalfSpeedUrlMale { get; set; }
    public string? ImageUrl { get; set; }

    public override int GetHashCode() => ValueHash.Of(
        AudioUrlFemale, AudioHalfSpeedUrlFemale, AudioUrlMale, AudioHalfSpeedUrlMale, ImageUrl);
}

/// <summary>Body of "phrases/log_phrase_search_user_selection": which result the learner picked.</summary>
public class LogPhraseSearchUserSelectionRequest
{
    public Guid UserIdentifier { get; set; }
    public string? QueryPhrase { get; set; }
    public string? TopicCode { get; set; }
    public string? ActivityType { get; set; }
    public string? PhraseCode { get; set; }
    public long SourceLang { get; set; }
    public long TargetLang { get; set; }
}

/// <summary>Reply of "phrases/log_phrase_search_user_selection".</summary>
public class LogPhraseSearchUserSelectionResponse
{
    public SearchPhrasesErrorCode ErrorCode { get; set; }
}
