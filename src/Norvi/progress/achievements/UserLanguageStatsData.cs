using System.Text.Json.Serialization;
using static Norvi.app.achievements.AchievementStatType;

namespace Norvi.app.achievements;

/// <summary>The statistics of one language, as the file and the service keep them.</summary>
public sealed class UserLanguageStatsData
{
    [JsonInclude]
    private Dictionary<int, int> StatsData { get; set; } = [];

    /// <summary>When the last completed games ended, oldest first.</summary>
    [JsonInclude]
    public List<DateTime> GameHistory
    {
        get;
        private set => field = [.. value.Select(ended => ended.AsUtc()).TakeLast(AchievementManager.MAX_HISTORY)];
    } = [];

    /// <summary>When the learner last played.</summary>
    public DateTime LastUpdated { get; set => field = value.AsUtc(); }

    [JsonIgnore]
    public IEnumerable<(AchievementStatType Type, int Value)> StatValues => StatsData.Select(stat => ((AchievementStatType)stat.Key, stat.Value));

    public bool TryGetStatValue(AchievementStatType type, out int value) => StatsData.TryGetValue((int)type, out value);

    public void SetStatValue(AchievementStatType type, int value) => StatsData[(int)type] = value;

    public void SetData(IEnumerable<AchievementStat> stats, List<DateTime> gameHistory)
    {
        StatsData.Clear();
        foreach (var stat in stats) SetStatValue(stat.Type, stat.Value);
        (GameHistory, LastUpdated) = (gameHistory, Clock.UtcNow);
    }

    /// <summary>
    /// Keeps the larger value of each statistic. But the service also gives back what this device sent after the game before, and a
    /// streak that was broken since must not go on from there.
    /// </summary>
    public void MergeFromService(UserLanguageStatsData sent)
    {
        var isOlder = sent.LastUpdated > DateTime.MinValue && sent.LastUpdated < LastUpdated;
        Merge(sent.StatValues.Where(stat => !(isOlder && IsStreak(stat.Type))));
    }

    /// <summary>Keeps the larger value of each statistic, and the latest games of both.</summary>
    public void MergeFromGuest(UserLanguageStatsData guest)
    {
        Merge(guest.StatValues);
        (GameHistory, LastUpdated) = ([.. GameHistory.Union(guest.GameHistory).Order()], Clock.UtcNow);
    }

    private static bool IsStreak(AchievementStatType type) => type is Answers_Correct_Streak or Answers_Incorrect_Streak or Game_Incomplete_Streak;

    private void Merge(IEnumerable<(AchievementStatType Type, int Value)> others)
    {
        foreach (var (type, value) in others) SetStatValue(type, TryGetStatValue(type, out var own) ? Math.Max(own, value) : value);
    }
}
