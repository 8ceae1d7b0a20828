/*
 * Derives an achievement's phrase keys and icon path from its enum value: the constructor reduces
 * the English name to cleanName, on which the lookups build.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using Norvi.app.ui.localization;

namespace Norvi.app.achievements;

/// <summary>One achievement of the learner's.</summary>
public sealed partial class Achievement
{
    private readonly string cleanName;

    public Achievement(AchievementType type)
    {
        Type = type;
        // Without the attribute the enum member's own name serves, so Name is never null.
        Name = typeof(AchievementType).GetField(type.ToString())?.GetCustomAttribute<AchievementAttribute>()?.Name ?? type.ToString();
        cleanName = OtherThanLettersAndDigits().Replace(Name, "").ToLowerInvariant();
    }

    public AchievementType Type { get; }

    /// <summary>In English. It names the texts and the picture, and is not shown itself.</summary>
    public string Name { get; }

    public string GetCleanName() => cleanName;

    /// <summary>
    /// A name "First Steps!" is cleaned to "firststeps" and gives "pk_achievement_firststeps";
    /// renaming therefore changes the key.
    /// </summary>
    public GUIPhraseKey GetNamePhraseKey() => GUIPhraseKey.FromString("pk_achievement_" + cleanName);

    public GUIPhraseKey GetDescriptionPhraseKey() => GUIPhraseKey.FromString("pk_achievement_description_" + cleanName);

    public string GetIconPath() => $"AchievementIcons/{(int)Type}_{cleanName}";

    [GeneratedRegex("[^A-Za-z0-9]")]
    private static partial Regex OtherThanLettersAndDigits();
}
