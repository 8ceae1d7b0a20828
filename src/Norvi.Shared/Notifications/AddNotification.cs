/*
 * Carries the data for adding a message and, separately, the wording behind its phrase keys. A
 * message holds keys instead of text, so one message can be worded in many languages, with one
 * text request for each key and language. The responses report failure through their own error
 * codes.
 */
namespace Norvi.shared.models;

/// <summary>Adds a message; its texts are named by phrase key.</summary>
public class AddNotificationRequest
{
    public string? Name { get; set; }
    public bool IsProcedural { get; set; }
    public bool IsActionURL { get; set; }
    public string? MessageTitlePhraseKey { get; set; }
    public string? MessagePhraseKey { get; set; }
    public string? URLLinkTextPhraseKey { get; set; }
    public long DisplayStyleEnum { get; set; }
    public long IconEnum { get; set; }
    public string? ActionURL { get; set; }
    public long Priority { get; set; }
    public DateTime? ExpiryDate { get; set; }
    public string? MetaData { get; set; }
}

/// <summary>How adding a message ended.</summary>
public class AddNotificationResponse
{
    /// <summary>
    /// Success is zero, so a response whose code was never set reads as Success.
    /// </summary>
    public AddNotificationErrorCode ErrorCode { get; set; }

    public enum AddNotificationErrorCode
    {
        Success = 0,
        BadRequest = 1,
        CantFindMessagePhraseKey = 2,
        CantFindMessageTitlePhraseKey = 3,
        NotificationWithThisNameAlreadyExists = 4,
        SystemException = 5,
    }
}

/// <summary>Adds the text of a phrase key in one language.</summary>
public class AddNotificationMessageTextRequest
{
    public string? Text { get; set; }
    public string? PhraseKey { get; set; }
    /// <summary>
    /// The number of a Language member, kept as a plain long.
    /// </summary>
    public long LanguageEnumCode { get; set; }
}

/// <summary>How adding a message's text ended.</summary>
public class AddNotificationMessageTextResponse
{
    public AddNotificationTextStringErrorCode ErrorCode { get; set; }

    /// <summary>
    /// Numbered separately from AddNotificationErrorCode: BadRequest is 3 here but 1 there.
    /// </summary>
    public enum AddNotificationTextStringErrorCode
    {
        Success = 0,
        InvalidLanguage = 1,
        StringAlreadyExists = 2,
        BadRequest = 3,
        SystemException = 4,
    }
}
