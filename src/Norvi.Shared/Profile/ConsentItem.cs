namespace Norvi.shared.models;

/// <summary>Asks which consents exist for a language.</summary>
public class GetConsentItemRequest
{
    public long LanguageEnum { get; set; }
}

/// <summary>The consents that exist for a language.</summary>
public class GetConsentItemResponse
{
    public GetConsentItemErrorCode ErrorCode { get; set; }
    public List<ConsentItem>? ConsentItems { get; set; }

    public enum GetConsentItemErrorCode
    {
        Success = 0,
        SystemException = 1,
    }
}

/// <summary>One consent that a learner can give.</summary>
public class ConsentItem
{
    public string? Key { get; set; }

    /// <summary>Null for every language.</summary>
    public long? LanguageEnum { get; set; }

    public string? DescriptionPhrase { get; set; }
}
