using System.Text.Json.Serialization;

namespace Norvi.app.user;

/// <summary>How a phrase was answered so far.</summary>
public sealed class UserPhraseAnswerData
{
    [JsonPropertyName("ri")]
    public int NumTimesRight { get; set; }

    [JsonPropertyName("wr")]
    public int NumTimesWrong { get; set; }

    /// <summary>It was finished in a practice activity.</summary>
    [JsonPropertyName("pr")]
    public bool Practiced { get; set; }

    [JsonPropertyName("re")]
    public bool Recalled { get; set; }

    internal (int Right, int Wrong, bool Practiced, bool Recalled) Values => (NumTimesRight, NumTimesWrong, Practiced, Recalled);

    /// <summary>Takes over the larger counts, and the marks as the rule says.</summary>
    /// <returns>Whether anything changed.</returns>
    public bool Merge(UserPhraseAnswerData incoming, MarkRule marks)
    {
        var before = Values;
        NumTimesRight = Math.Max(NumTimesRight, incoming.NumTimesRight);
        NumTimesWrong = Math.Max(NumTimesWrong, incoming.NumTimesWrong);
        if (marks == MarkRule.Incoming) (Practiced, Recalled) = (incoming.Practiced, incoming.Recalled);
        if (marks == MarkRule.Either) (Practiced, Recalled) = (Practiced || incoming.Practiced, Recalled || incoming.Recalled);
        return before != Values;
    }
}
