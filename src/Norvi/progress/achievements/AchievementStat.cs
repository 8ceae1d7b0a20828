namespace Norvi.app.achievements;

/// <summary>One statistic of the loaded language. All achievements that watch it share the same object.</summary>
public sealed class AchievementStat(AchievementStatType type)
{
    public AchievementStatType Type { get; } = type;
    public int Value { get; set; }

    public void RaiseTo(int value) => Value = Math.Max(Value, value);
}
