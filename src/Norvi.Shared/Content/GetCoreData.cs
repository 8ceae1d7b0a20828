using System.Text.Json.Serialization;

namespace Norvi.shared.models;

/// <summary>Body of "topic/get_core_data_and_topics".</summary>
public class GetCoreDataRequest
{
    public Guid UserToken { get; set; }

    /// <summary>Time stamp of the catalogue that the application holds.</summary>
    public DateTime IfModifiedSince { get; set; }

    public string? CurrentVersion { get; set; }
}

/// <summary>Reply of "topic/get_core_data_and_topics": the catalogue of categories and topics.</summary>
public class GetCoreDataAndTopicsResponse
{
    public GetCoreDataStatus ErrorCode { get; set; }

    /// <summary>By language number; a language without an entry of its own uses the one under 0.</summary>
    public Dictionary<long, List<CoreDataCategory>> Categories { get; set; } = [];

    /// <summary>By language number.</summary>
    public Dictionary<long, CoreDataLanguage> Languages { get; set; } = [];

    public DateTime Timestamp { get; set; }
}

/// <summary>How reading the catalogue ended.</summary>
public enum GetCoreDataStatus
{
    Success = 0,
    BadRequest = 1,
    UnrecognizedToken = 2,
    ExpiredToken = 3,
    SystemException = 4,

    /// <summary>The catalogue that the application holds is current.</summary>
    NotModified = 5,
}

/// <summary>A category of the catalogue with its topics.</summary>
public class CoreDataCategory
{
    [JsonPropertyName("pc")]
    public string? CategoryPhraseCode { get; set; }

    [JsonPropertyName("id")]
    public Guid CategoryGuid { get; set; }

    [JsonPropertyName("to")]
    public List<Topic> Topics { get; set; } = [];
}

/// <summary>What the catalogue says of one language.</summary>
public class CoreDataLanguage
{
    [JsonPropertyName("et")]
    public List<TopicKey>? EnabledTopics { get; set; }
}
