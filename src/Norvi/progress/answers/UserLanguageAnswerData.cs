using System.Text.Json.Serialization;

namespace Norvi.app.user;

/// <summary>The answers in one language, by activity type.</summary>
public sealed class UserLanguageAnswerData
{
    [JsonInclude, JsonPropertyName("ActivityAnswerData")]
    public Dictionary<eActivityType, UserActivityAnswerData> Activities { get; private set; } = [];

    /// <summary>The activity type's answers, made when there are none.</summary>
    [JsonIgnore]
    public UserActivityAnswerData this[eActivityType activityType] => Activities.GetOrAdd(activityType);
}
