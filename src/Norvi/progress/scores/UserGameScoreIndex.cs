/*
 * Identifies a game's record by plain values, whose equality lets it serve as set member and
 * dictionary key for unsent results.
 */
using System.Text.Json.Serialization;

namespace Norvi.app.user;

/// <summary>Names a game's record in the learner's scores.</summary>
[method: JsonConstructor]
public sealed record UserGameScoreIndex(int LanguageID, int GameTypeID, string ActivityType, string TopicCode)
{
    /// <summary>
    /// Stores the activity type by name, which ToActivityKey parses back.
    /// </summary>
    public UserGameScoreIndex(IActivityKey key, GameType gameType)
        : this((int)key.Language, (int)gameType, key.ActivityType.ToString(), key.TopicLongCode) { }

    [JsonIgnore]
    public GameType GameType => (GameType)GameTypeID;

    public IActivityKey ToActivityKey() => new ActivityKey((Language)LanguageID, ActivityTypeUtility.Parse(ActivityType), TopicCode);
}
