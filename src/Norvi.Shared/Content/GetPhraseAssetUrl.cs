namespace Norvi.shared.models;

/// <summary>Body of "phrases/get_asset_url": asks where one recording or picture can be fetched.</summary>
public class GetPhraseAssetUrlRequest
{
    public string? Key { get; set; }
    public string? TopicCode { get; set; }

    /// <summary>The service knows the member by this spelling.</summary>
    public string? Activitytype { get; set; }

    public string? AudioFormat { get; set; }
    public long LanguageEnumCode { get; set; }
    public bool FemaleAudio { get; set; }
}

/// <summary>Reply of "phrases/get_asset_url".</summary>
public class GetPhraseAssetUrlResponse
{
    public PhraseBookErrorCode ErrorCode { get; set; }
    public string? Url { get; set; }
}
