using System.Text.Json.Serialization;

namespace Norvi.shared.models;

/// <summary>A topic as the web service lists it.</summary>
public class Topic
{
    public string? ActivityType { get; set; }
    public string? TopicCode { get; set; }

    /// <summary>Phrase key of the title.</summary>
    public string? PhraseCode { get; set; }

    public int SortOrder { get; set; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public DateTime? Expiry { get; set; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public int? GroupingLevel { get; set; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public string? MinimumVersion { get; set; }
}
