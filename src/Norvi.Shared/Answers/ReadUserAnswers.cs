namespace Norvi.shared.models;

/// <summary>Body of "userAnswers/read_user_answers_all".</summary>
public class ReadUserAnswersRequest
{
    public Guid? Token { get; set; }
    public Guid? Identifier { get; set; }
}

/// <summary>Body of "userAnswers/read_user_answers_timestamp": only topics changed after a time.</summary>
public class ReadUserAnswersTimeStampRequest
{
    public Guid? Token { get; set; }
    public DateTime UpdateTime { get; set; }
}

/// <summary>Asks for the answers of one topic.</summary>
public class ReadUserAnswers_SingleTopic_Request
{
    public Guid? Token { get; set; }
    public string? TopicCode { get; set; }
    public string? ActivityType { get; set; }
    public long LanguageEnumCode { get; set; }
}

/// <summary>Asks for the answers in one language.</summary>
public class ReadUserAnswers_Language_Request
{
    public Guid? Token { get; set; }
    public long LanguageEnumCode { get; set; }
}

/// <summary>Asks for the answers in one language that changed after a time.</summary>
public class ReadUserAnswers_Language_TimeStamp_Request
{
    public Guid? Token { get; set; }
    public long LanguageEnumCode { get; set; }
    public DateTime UpdateTime { get; set; }
}

/// <summary>One topic in the reply array of both reads.</summary>
public class ReadUserAnswersResponse
{
    public string? TopicCode { get; set; }
    public string? ActivityType { get; set; }
    public long LanguageEnumCode { get; set; }

    /// <summary>The topic's answers: JSON when the text begins with "{", else Base64 of their binary record.</summary>
    public string? SerializedJSON { get; set; }

    public DateTime UpdateTime { get; set; }
    public ReadUserAnswersErrorCode ErrorCode { get; set; }

    public enum ReadUserAnswersErrorCode
    {
        Success = 0,
        BadRequest = 1,
        NoneFound = 2,
        UnrecognisedToken = 3,
        TokenExpired = 4,
        InvalidIdentifier = 5,
        SystemException = 6,
    }
}
