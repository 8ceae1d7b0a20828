using System.Diagnostics.CodeAnalysis;
using System.Text.Json.Serialization;

namespace Norvi.app.user;

/// <summary>All scores of one learner, by language, and which of them the service does not know yet.</summary>
public sealed class UserScoreData
{
    [JsonInclude]
    private AutoFillDictionary<int, UserLanguageScoreData> LanguageScoreData { get; set; } = new();

    [JsonInclude, JsonPropertyName("UnredeemedScores")]
    private HashSet<UserGameScoreIndex> Unredeemed { get; set; } = [];

    /// <summary>
    /// When the service was last asked for scores, by this device's clock; the minimum date for never, and once the clock was set back
    /// before it.
    /// </summary>
    public DateTime LastSyncTime { get => field = SyncTime.UnlessAhead(field); set => field = value.AsUtc(); }

    /// <summary>The service's time of the newest score that it has sent. The minimum date before the first, and in files of earlier versions.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public DateTime ServiceTime { get; set => field = value.AsUtc(); }

    [JsonIgnore]
    public IReadOnlyDictionary<int, UserLanguageScoreData> ScoreData => LanguageScoreData;

    [JsonIgnore]
    public IEnumerable<UserGameScoreIndex> UnredeemedScores => Unredeemed;

    [JsonIgnore]
    public bool HasScores => LanguageScoreData.Values
        .SelectMany(language => language.ActivityScores.Values)
        .SelectMany(activity => activity.TopicScores.Values)
        .Any(topic => topic.Games.Count > 0);

    public IScoreSheet GetScoreSheet(IActivityKey key, GameType gameType) =>
        TryGetLanguageData(key.Language, out var language)
            ? language.GetScore(key.ActivityType, key.TopicLongCode, gameType)
            : ScoreSheet.Empty;

    /// <summary>The game's record, or the zero value.</summary>
    public UserGameScoreData GetGame(IActivityKey key, GameType gameType) =>
        GetScoreSheet(key, gameType) is UserGameScoreData game ? game : default;

    public bool TryGetLanguageData(Language language, [NotNullWhen(true)] out UserLanguageScoreData? data) =>
        LanguageScoreData.TryGetValue((int)language, out data);

    /// <summary>Records a result that the service is to hear of.</summary>
    public void UpdateScore(IActivityKey key, GameType gameType, IScoreSheet sheet)
    {
        if (SetScore(key, gameType, sheet)) Unredeemed.Add(new UserGameScoreIndex(key, gameType));
    }

    /// <summary>Records a result. A score that is no number is refused: the file could not be read again.</summary>
    public bool SetScore(IActivityKey key, GameType gameType, IScoreSheet sheet)
    {
        if (!float.IsFinite(sheet.Score))
        {
            PlatformDebug.VerboseError($"Tying to add a score that is NaN in {gameType} for topic {key.TopicLongCode}");
            return false;
        }
        GetTopic(key).AddScore(gameType, sheet);
        return true;
    }

    /// <summary>The service has counted what was sent. A record that has changed since goes up again.</summary>
    public void ResetCounters(IActivityKey key, GameType gameType, UserGameScoreData sent)
    {
        if (GetGame(key, gameType) == sent) Unredeemed.Remove(new UserGameScoreIndex(key, gameType));
        GetTopic(key).ResetCounters(gameType, sent);
    }

    /// <summary>Adds the results of somebody who turns out to be the same learner.</summary>
    public void Merge(UserScoreData other)
    {
        foreach (var (language, languageScores) in other.ScoreData)
            foreach (var (activityType, activityScores) in languageScores.ActivityScores)
                foreach (var (topicCode, topicScores) in activityScores.TopicScores)
                    foreach (var (gameType, game) in topicScores.Games)
                        UpdateScore(new ActivityKey((Language)language, activityType, topicCode), (GameType)gameType, game);
    }

    private UserTopicScoreData GetTopic(IActivityKey key) =>
        LanguageScoreData[(int)key.Language].GetOrAdd(key.ActivityType).GetOrAdd(key.TopicLongCode);
}
