using System.Text.Json.Serialization;

namespace Norvi.app.user;

/// <summary>The answers of one activity type in a language, by topic.</summary>
public sealed class UserActivityAnswerData
{
    [JsonInclude, JsonPropertyName("TopicAnswerData")]
    public Dictionary<string, UserTopicAnswerData> Topics { get; private set; } = [];

    /// <summary>Reading makes a record when there is none; writing never replaces one, and leaves invalid ones out.</summary>
    [JsonIgnore]
    public UserTopicAnswerData this[string topicCode]
    {
        get => Topics.GetOrAdd(topicCode);
        set
        {
            if (value is { IsValid: true }) Topics.TryAdd(topicCode, value);
        }
    }

    /// <summary>Looks a topic up without making its record.</summary>
    public bool TryGetTopicAnswers(string? topicCode, out UserTopicAnswerData answers)
    {
        answers = topicCode is null ? null! : Topics.GetValueOrDefault(topicCode)!;
        if (answers is not null) return true;
        answers = new UserTopicAnswerData();
        return false;
    }
}
