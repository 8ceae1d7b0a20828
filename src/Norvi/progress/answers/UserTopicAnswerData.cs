using System.Text.Json.Serialization;

namespace Norvi.app.user;

/// <summary>The answers to the phrases of one topic.</summary>
public sealed partial class UserTopicAnswerData
{
    public UserTopicAnswerData() { }

    public UserTopicAnswerData(IEnumerable<KeyValuePair<string, UserPhraseAnswerData>> phrases) => Phrases = new(phrases);

    [JsonInclude, JsonPropertyName("phrases")]
    public Dictionary<string, UserPhraseAnswerData> Phrases { get; private set; } = [];

    /// <summary>When the learner changed it last. What is later than the last synchronisation goes up with the next one.</summary>
    [JsonPropertyName("<UpdateTime>k__BackingField")]
    public DateTime UpdateTime { get; set; } = Clock.UtcNow;

    [JsonIgnore]
    public bool IsValid => UpdateTime != DateTime.MinValue;

    /// <summary>The phrase's answers, made when there are none.</summary>
    [JsonIgnore]
    public UserPhraseAnswerData this[string phraseKey] => Phrases.GetOrAdd(phraseKey);

    public void SetAnswer(string phraseKey, bool correct)
    {
        var phrase = this[phraseKey];
        if (correct) phrase.NumTimesRight++;
        else phrase.NumTimesWrong++;
        UpdateTime = Clock.UtcNow;
    }

    public void SetPracticed(string phraseKey, bool practiced)
    {
        this[phraseKey].Practiced = practiced;
        UpdateTime = Clock.UtcNow;
    }

    public void SetRecalled(string phraseKey, bool recalled)
    {
        this[phraseKey].Recalled = recalled;
        UpdateTime = Clock.UtcNow;
    }

    public void RemovePhrase(string phraseKey) => Phrases.Remove(phraseKey);

    /// <summary>Takes over what the incoming record knows more or later. The time of the last change stays.</summary>
    /// <param name="lastSyncTime">Two records that are both later than this know nothing of each other: neither takes a mark away.</param>
    /// <returns>Whether anything changed.</returns>
    public bool Merge(UserTopicAnswerData incoming, DateTime lastSyncTime)
    {
        var marks = UpdateTime > lastSyncTime && incoming.UpdateTime > lastSyncTime ? MarkRule.Either
            : incoming.UpdateTime >= UpdateTime ? MarkRule.Incoming
            : MarkRule.Own;
        var changed = false;
        foreach (var (phraseKey, phrase) in incoming.Phrases)
        {
            var isNew = !Phrases.ContainsKey(phraseKey);
            changed |= this[phraseKey].Merge(phrase, isNew ? MarkRule.Incoming : marks) || isNew;
        }
        return changed;
    }

    internal bool HasSameAnswers(UserTopicAnswerData other) => Phrases.Count == other.Phrases.Count
        && Phrases.All(phrase => other.Phrases.GetValueOrDefault(phrase.Key)?.Values == phrase.Value.Values);
}
