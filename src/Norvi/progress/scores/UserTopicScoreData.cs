using System.Text.Json.Serialization;

namespace Norvi.app.user;

/// <summary>The scores of one topic, by game.</summary>
public sealed class UserTopicScoreData
{
    [JsonInclude]
    private AutoFillDictionary<int, UserGameScoreData> GameScoreData { get; set; } = new();

    [JsonIgnore]
    public IReadOnlyDictionary<int, UserGameScoreData> Games => GameScoreData;

    [JsonIgnore]
    public IEnumerable<UserGameScoreData> Scores => GameScoreData.Values;

    /// <summary>When one of its games was last played; the minimum date for never.</summary>
    [JsonIgnore]
    public DateTime LastUpdated => Scores.Select(game => game.LastUpdated).DefaultIfEmpty().Max();

    /// <summary>Keeps the better score and adds up the answers.</summary>
    public void AddScore(GameType gameType, IScoreSheet sheet) => GameScoreData[(int)gameType] += new UserGameScoreData(sheet);

    public void ResetCounters(GameType gameType, UserGameScoreData sent) =>
        GameScoreData[(int)gameType] = GameScoreData[(int)gameType].ResetCounters(sent);

    public IScoreSheet GetScore(GameType gameType) => GameScoreData.TryGetValue((int)gameType, out var game) ? game : ScoreSheet.Empty;
}
