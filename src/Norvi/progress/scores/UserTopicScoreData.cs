using System.Text.Json.Serialization;
using Norvi.app.activities.game;
using Norvi.util.generic;

namespace Norvi.app.user;

/// <summary>The scores of one topic, by game.</summary>
public sealed class UserTopicScoreData
{
    [JsonInclude, JsonPropertyName("GameScoreData")]
    private AutoFillDictionary<int, UserGameScoreData> gameScoreData = new();

    [JsonIgnore]
    public IReadOnlyDictionary<int, UserGameScoreData> Games => gameScoreData;

    [JsonIgnore]
    public IEnumerable<UserGameScoreData> Scores => gameScoreData.Values;

    /// <summary>When one of its games was last played; the minimum date for never.</summary>
    [JsonIgnore]
    public DateTime LastUpdated => Scores.Select(game => game.LastUpdated).DefaultIfEmpty().Max();

    /// <summary>Keeps the better score and adds up the answers.</summary>
    public void AddScore(GameType gameType, IScoreSheet sheet) => gameScoreData[(int)gameType] += new UserGameScoreData(sheet);

    public void ResetCounters(GameType gameType, UserGameScoreData sent) =>
        gameScoreData[(int)gameType] = gameScoreData[(int)gameType].ResetCounters(sent);

    public IScoreSheet GetScore(GameType gameType) => gameScoreData.TryGetValue((int)gameType, out var game) ? game : ScoreSheet.Empty;
}
