namespace Norvi.app.achievements;

/// <summary>What an achievement is called, what earns it, and how much it weighs.</summary>
[AttributeUsage(AttributeTargets.Enum | AttributeTargets.Field)]
public sealed class AchievementAttribute(string name, string description, int rewardWeight) : Attribute
{
    public string Name { get; } = name;
    public string Description { get; } = description;
    public int RewardWeight { get; } = rewardWeight;
}
