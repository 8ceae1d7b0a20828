using System.Text.Json.Serialization;

namespace Norvi.app.user;

/// <summary>The answers to the phrases of one topic.</summary>
public sealed partial class UserTopicAnswerData
{
    public UserTopicAnswerData() { }

    public UserTopicAnswerData(IEnumerable<KeyValuePair<string, UserPhraseAnswerData>> phrases) => Phrases = new(phrases);

    [JsonInclude, JsonPropertyName("phrases")]
    public Dictionary<string, UserPhraseAnswerData> Phrases { get; private set; } = [];

    /// <summary>When the learner changed it last, by this device's clock.</summary>
    [JsonPropertyName("<UpdateTime>k__BackingField")]
    public DateTime UpdateTime { get; set; } = Clock.UtcNow;

    /// <summary>It has something that the service's copy lacks.</summary>
    [JsonInclude, JsonPropertyName("new"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public bool IsNew { get; private set; }

    [JsonPropertyName("copy"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public ServiceCopy Copy { get; set; }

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
        MarkAsNew();
    }

    public void SetPracticed(string phraseKey, bool practiced)
    {
        this[phraseKey].SetPracticed(practiced);
        MarkAsNew();
    }

    public void SetRecalled(string phraseKey, bool recalled)
    {
        this[phraseKey].SetRecalled(recalled);
        MarkAsNew();
    }

    public void RemovePhrase(string phraseKey) => Phrases.Remove(phraseKey);

    /// <summary>Adds what a guest has answered who turns out to be the same learner. No mark is lost by it.</summary>
    public void MergeFromGuest(UserTopicAnswerData guest)
    {
        if (Merge(guest, MarkRule.Either)) MarkAsNew();
    }

    /// <summary>Takes over what the service's copy knows more or later.</summary>
    public void MergeFromService(UserTopicAnswerData copy, MarkRule marks)
    {
        Merge(copy, marks);
        CountChangesFrom(copy);
    }

    /// <summary>The service has this copy. What differs from it is new.</summary>
    public void CountChangesFrom(UserTopicAnswerData copy)
    {
        foreach (var (phraseKey, phrase) in Phrases) phrase.CountChangesFrom(copy.Phrases.GetValueOrDefault(phraseKey));
        IsNew = Phrases.Count != copy.Phrases.Count
            || Phrases.Any(phrase => copy.Phrases.GetValueOrDefault(phrase.Key)?.Values != phrase.Value.Values);
    }

    /// <summary>What is to be sent to the service.</summary>
    /// <param name="serviceTime">Until when everything that others have sent is known here.</param>
    public byte[] ToCopy(DateTime serviceTime)
    {
        if (Copy.IsUnknown) Copy = new ServiceCopy { Seen = serviceTime };
        return ToBinary();
    }

    /// <summary>The copy has arrived at the service. What was answered meanwhile stays new.</summary>
    public void NoteSent(byte[] copy, DateTime arrived)
    {
        CountChangesFrom(FromBuffer(copy));
        Copy = Copy with { Sent = arrived };
    }

    private bool Merge(UserTopicAnswerData incoming, MarkRule marks)
    {
        var changed = false;
        foreach (var (phraseKey, phrase) in incoming.Phrases)
        {
            var isUnknown = !Phrases.ContainsKey(phraseKey);
            changed |= this[phraseKey].Merge(phrase, isUnknown ? MarkRule.Incoming : marks) || isUnknown;
        }
        return changed;
    }

    private void MarkAsNew() => (IsNew, UpdateTime) = (true, Clock.UtcNow);
}
