using System.Text.Json.Serialization;
using Norvi.util.generic;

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
    /// <returns>Whether anything changed.</returns>
    public bool Merge(UserTopicAnswerData incoming)
    {
        var isLater = incoming.UpdateTime >= UpdateTime;
        var changed = false;
        foreach (var (phraseKey, phrase) in incoming.Phrases)
        {
            var isNew = !Phrases.ContainsKey(phraseKey);
            changed |= this[phraseKey].Merge(phrase, isLater || isNew) || isNew;
        }
        return changed;
    }
}
