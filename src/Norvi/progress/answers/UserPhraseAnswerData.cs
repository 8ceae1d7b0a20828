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

    /// <summary>The marks that the learner has set or cleared here since the service's copy. A mark that was changed back is not among them.</summary>
    [JsonInclude, JsonPropertyName("ch"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public Marks Changed { get; private set; }

    internal (int Right, int Wrong, bool Practiced, bool Recalled) Values => (NumTimesRight, NumTimesWrong, Practiced, Recalled);

    private Marks Set => (Practiced ? Marks.Practiced : 0) | (Recalled ? Marks.Recalled : 0);

    public void SetPracticed(bool practiced) => SetMarks(practiced, Recalled);

    public void SetRecalled(bool recalled) => SetMarks(Practiced, recalled);

    /// <summary>Takes over the larger counts, and the marks as the rule says.</summary>
    /// <returns>Whether anything changed.</returns>
    public bool Merge(UserPhraseAnswerData incoming, MarkRule marks)
    {
        var before = Values;
        NumTimesRight = Math.Max(NumTimesRight, incoming.NumTimesRight);
        NumTimesWrong = Math.Max(NumTimesWrong, incoming.NumTimesWrong);
        var merged = marks switch
        {
            MarkRule.Own => Set,
            MarkRule.Incoming => incoming.Set,
            MarkRule.Either => Set | incoming.Set,
            _ => (Set & Changed) | (incoming.Set & ~Changed),
        };
        SetMarks(merged.HasFlag(Marks.Practiced), merged.HasFlag(Marks.Recalled));
        return before != Values;
    }

    /// <summary>From now on changes count from the marks of this copy, which the service has; null when it has none of the phrase.</summary>
    public void CountChangesFrom(UserPhraseAnswerData? copy) => Changed = Set ^ (copy?.Set ?? Marks.None);

    private void SetMarks(bool practiced, bool recalled)
    {
        var before = Set;
        (Practiced, Recalled) = (practiced, recalled);
        Changed ^= before ^ Set;
    }
}
