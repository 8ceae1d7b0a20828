using System.Text.Json.Serialization;

namespace Norvi.shared.models;

/// <summary>A topic as the web service lists it.</summary>
public class Topic
{
    private static readonly string[] PhraseCodesOfQuizzes = ["pk_topic_quizone", "pk_topic_quiztwo", "pk_topic_quizthree"];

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

    /// <summary>Whether a topic with this title is a quiz, which repeats phrases of others.</summary>
    public static bool IsQuiz(string? phraseCode) => PhraseCodesOfQuizzes.Contains(phraseCode);
}
