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

    /// <summary>Takes over the larger counts, and the marks when they are the later ones.</summary>
    /// <returns>Whether anything changed.</returns>
    public bool Merge(UserPhraseAnswerData incoming, bool isLater)
    {
        var before = (NumTimesRight, NumTimesWrong, Practiced, Recalled);
        NumTimesRight = Math.Max(NumTimesRight, incoming.NumTimesRight);
        NumTimesWrong = Math.Max(NumTimesWrong, incoming.NumTimesWrong);
        if (isLater) (Practiced, Recalled) = (incoming.Practiced, incoming.Recalled);
        return before != (NumTimesRight, NumTimesWrong, Practiced, Recalled);
    }
}
