using System.Reflection;
using System.Text.RegularExpressions;

namespace Norvi.app.achievements;

/// <summary>One achievement in one language: the statistics that it watches, and whether they have reached their targets.</summary>
public sealed partial class Achievement
{
    private readonly string cleanName;
    private readonly List<(AchievementStat Stat, int Target)> goals = [];

    public Achievement(AchievementType type)
    {
        Type = type;
        Name = typeof(AchievementType).GetField(type.ToString())?.GetCustomAttribute<AchievementAttribute>()?.Name ?? type.ToString();
        cleanName = OtherThanLettersAndDigits().Replace(Name, "").ToLowerInvariant();
    }

    public AchievementType Type { get; }

    /// <summary>In English. It names the texts and the picture, and is not shown itself.</summary>
    public string Name { get; }

    public int ID => (int)Type;

    /// <summary>It stays completed when its statistics fall again.</summary>
    public bool Completed { get; set; }

    /// <summary>The service has recorded it for the account.</summary>
    public bool Redeemed { get; set; }

    public int PointsAwarded { get; set; }

    public void AddStatAndTarget(AchievementStat stat, int target) => goals.Add((stat, target));

    public void UpdateAchievement() => Completed = Completed || goals.TrueForAll(goal => goal.Stat.Value >= goal.Target);

    /// <summary>How far the learner has come, out of <see cref="GetTarget"/>.</summary>
    public int GetValue() => (int)Math.Clamp(goals.Sum(goal => (long)goal.Stat.Value), 0, int.MaxValue);

    public int GetTarget() => goals.Sum(goal => goal.Target);

    public string GetCleanName() => cleanName;

    public GUIPhraseKey GetNamePhraseKey() => GUIPhraseKey.FromString("pk_achievement_" + cleanName);

    public GUIPhraseKey GetDescriptionPhraseKey() => GUIPhraseKey.FromString("pk_achievement_description_" + cleanName);

    public string GetIconPath() => $"AchievementIcons/{ID}_{cleanName}";

    [GeneratedRegex("[^A-Za-z0-9]")]
    private static partial Regex OtherThanLettersAndDigits();
}
