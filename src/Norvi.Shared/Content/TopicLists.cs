using System.Text.Json.Serialization;

namespace Norvi.shared.models;

/// <summary>Asks for the plain list of a language's topics.</summary>
public class BasicTopicListRequest
{
    public long language_enum_code { get; set; }
}

/// <summary>One topic of the plain list.</summary>
public class BasicTopicListResponse
{
    public string? topic_code { get; set; }
    public string? activity_type { get; set; }
    public string? topic_phrase_code { get; set; }
    public int sortorder { get; set; }
    public string? name { get; set; }
    public string? description { get; set; }
    public BasicTopicListErrorCode ErrorCode { get; set; }

    public enum BasicTopicListErrorCode
    {
        Success = 0,
        SystemException = 1,
    }
}

/// <summary>The category to which a topic belongs.</summary>
public class GetCategoryTopicMapResponse
{
    public string? TopicCode { get; set; }
    public string? ActivityType { get; set; }
    public int SortOrder { get; set; }
    public Guid? CategoryGuid { get; set; }
    public GetCategoryTopicMapErrorCode ErrorCode { get; set; }

    public enum GetCategoryTopicMapErrorCode
    {
        Success = 0,
        SystemException = 1,
    }
}

/// <summary>Asks for the topics of one language.</summary>
public class GetTopicsRequest
{
    /// <summary>The number that travels; code works with <see cref="Language"/>.</summary>
    [JsonPropertyName("Language")]
    public long language { get; set; }

    public DateTime IfModifiedSince { get; set; }
    public Guid UserToken { get; set; }
    public string? CurrentVersion { get; set; }

    [JsonIgnore]
    public Language Language
    {
        get => (Language)(int)language;
        set => language = (long)value;
    }
}

/// <summary>The topics of one language.</summary>
public class GetTopicsResponse
{
    public GetTopicsStatus ErrorCode { get; set; }
    public List<Topic>? Topics { get; set; }
    public DateTime Timestamp { get; set; }
}

/// <summary>The codes of topics.</summary>
public class GetTopicCodeResponse
{
    public GetTopicsStatus ErrorCode { get; set; }
    public IEnumerable<string>? TopicCodes { get; set; }
}

/// <summary>The topics of several languages.</summary>
public class GetTopicLanguageResponse
{
    public GetTopicsStatus ErrorCode { get; set; }
    public IEnumerable<LanguageTopic>? LanguageTopics { get; set; }

    /// <summary>The topics of one of the languages.</summary>
    public class LanguageTopic
    {
        public long Language { get; set; }
        public IEnumerable<Topic>? Topics { get; set; }
    }
}

/// <summary>How reading topics ended.</summary>
public enum GetTopicsStatus
{
    Success = 0,
    BadRequest = 1,
    UnrecognizedToken = 2,
    ExpiredToken = 3,
    SystemException = 4,
    NotModified = 5,
}
