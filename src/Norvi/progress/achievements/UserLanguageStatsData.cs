using System.Text.Json.Serialization;
using Norvi.util.webapi.platform;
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

    /// <summary>They have something that the service's copy lacks.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public bool IsNew { get; set; }

    /// <summary>The achievements that were completed where a copy comes from. Only copies at the service have them.</summary>
    [JsonInclude, JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public int[]? Completed { get; private set; }

    [JsonIgnore]
    public IEnumerable<(AchievementStatType Type, int Value)> StatValues => StatsData.Select(stat => ((AchievementStatType)stat.Key, stat.Value));

    public bool TryGetStatValue(AchievementStatType type, out int value) => StatsData.TryGetValue((int)type, out value);

    public void SetStatValue(AchievementStatType type, int value) => StatsData[(int)type] = value;

    public void SetData(IEnumerable<AchievementStat> stats, List<DateTime> gameHistory)
    {
        StatsData.Clear();
        foreach (var stat in stats) SetStatValue(stat.Type, stat.Value);
        (GameHistory, LastUpdated, IsNew) = (gameHistory, Clock.UtcNow, true);
    }

    /// <summary>
    /// Keeps the larger value of each statistic. But a streak that was broken must not go on from there: it is that of the device on
    /// which the learner has played since the other one was heard of.
    /// </summary>
    /// <param name="sent">The service's copy.</param>
    /// <param name="isChanged">Whether the learner has played here since this device has sent or received one.</param>
    public void MergeFromService(UserLanguageStatsData sent, bool isChanged)
    {
        Merge(sent.StatValues.Where(stat => !IsStreak(stat.Type)));
        if (!isChanged)
        {
            foreach (var (type, value) in sent.StatValues.Where(stat => IsStreak(stat.Type))) SetStatValue(type, value);
        }
        // Another device may have replaced a copy that it had not seen.
        IsNew = isChanged || StatValues.Any(stat => !sent.TryGetStatValue(stat.Type, out var value) || value < stat.Value);
    }

    /// <summary>The text that the service is to keep.</summary>
    public string ToCopy(IEnumerable<AchievementType> completed)
    {
        var copy = (UserLanguageStatsData)MemberwiseClone();
        (copy.IsNew, copy.Completed) = (false, [.. completed.Select(type => (int)type)]);
        return new JsonSerializer().Serialize(copy)!;
    }

    /// <summary>Keeps the larger value of each statistic, and the latest games of both.</summary>
    public void MergeFromGuest(UserLanguageStatsData guest)
    {
        Merge(guest.StatValues);
        (GameHistory, LastUpdated, IsNew) = ([.. GameHistory.Union(guest.GameHistory).Order()], Clock.UtcNow, true);
    }

    private static bool IsStreak(AchievementStatType type) => type is Answers_Correct_Streak or Answers_Incorrect_Streak or Game_Incomplete_Streak;

    private void Merge(IEnumerable<(AchievementStatType Type, int Value)> others)
    {
        foreach (var (type, value) in others) SetStatValue(type, TryGetStatValue(type, out var own) ? Math.Max(own, value) : value);
    }
}
