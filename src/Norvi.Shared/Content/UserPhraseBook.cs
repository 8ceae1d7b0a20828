namespace Norvi.shared.models;

/// <summary>Body of "phrases/read_user_phrasebook".</summary>
public class ReadUserPhraseBookRequest
{
    public Guid Token { get; set; }
}

/// <summary>Reply of "phrases/read_user_phrasebook".</summary>
public class ReadUserPhraseBookResponse
{
    public PhraseBookErrorCode ErrorCode { get; set; }

    /// <summary>The phrase book: Base64 of its binary record, whatever the name says.</summary>
    public string? SerializedJSON { get; set; }

    public DateTime LastModified { get; set; }
}

/// <summary>Body of "phrases/save_user_phrasebook".</summary>
public class SaveUserPhraseBookRequest
{
    public Guid Token { get; set; }

    /// <summary>The phrase book: Base64 of its binary record, whatever the name says.</summary>
    public string? SerializedJSON { get; set; }
}

/// <summary>Reply of "phrases/save_user_phrasebook".</summary>
public class SaveUserPhraseBookResponse
{
    public PhraseBookErrorCode ErrorCode { get; set; }
    public DateTime LastSyncTime { get; set; }
}

/// <summary>How a call about the phrase book, or about a phrase's recording, ended.</summary>
public enum PhraseBookErrorCode
{
    Success = 0,
    BadRequest = 1,
    UnrecognisedToken = 2,
    TokenExpired = 3,
    NotFound = 4,
    SystemException = 5,
}
