using System.Text.Json.Serialization;

namespace Norvi.app.achievements;

/// <summary>Which achievements of one language are completed. None is ever taken back.</summary>
public sealed class UserLanguageAchievementData
{
    [JsonInclude]
    public Dictionary<int, bool> AchievementData { get; private set; } = [];

    public DateTime LastUpdated { get; set => field = value.AsUtc(); }

    [JsonIgnore]
    public IEnumerable<AchievementType> Completed => AchievementData.Where(flag => flag.Value).Select(flag => (AchievementType)flag.Key);

    public bool TryGetAchivementCompleted(AchievementType type, out bool completed) => AchievementData.TryGetValue((int)type, out completed);

    /// <summary>Achievements that the table lacks keep their flags: the next catalogue may have their topics again.</summary>
    public void SetData(IEnumerable<Achievement> table)
    {
        foreach (var achievement in table) AddOrSetData(achievement.Type, achievement.Completed);
    }

    public void AddOrSetData(AchievementType type, bool completed)
    {
        AchievementData[(int)type] = completed || AchievementData.GetValueOrDefault((int)type);
        LastUpdated = Clock.UtcNow;
    }
}
