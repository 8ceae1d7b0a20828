namespace Norvi.shared.models;

/// <summary>Takes scores back: those of some topics, of some languages or all.</summary>
public class ResetUserScoresRequest
{
    public Guid UserIdentifier { get; set; }

    /// <summary>Topic codes by language number.</summary>
    public Dictionary<long, List<string>>? LangTopicsToReset { get; set; }

    public List<long>? LanguagesToReset { get; set; }
    public bool ResetAll { get; set; }
}

/// <summary>How taking scores back ended.</summary>
public class ResetUserScoresResponse
{
    public ResetUserScoresErrorcode ErrorCode { get; set; }

    public enum ResetUserScoresErrorcode
    {
        Success = 0,
        BadRequest = 1,
        UserNotFound = 2,
        SystemException = 3,
    }
}
