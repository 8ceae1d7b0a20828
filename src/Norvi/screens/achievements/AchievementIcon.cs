/*
 * Fills the card of one achievement with its two texts, a count such as "3 / 12" and a bar drawn
 * to the same fraction.
 */
using System.Numerics;

namespace Norvi.app.activities.browse;

/// <summary>Says what an achievement is called, what earns it, and how far the learner has come.</summary>
public sealed class AchievementIcon : Component
{
    [Part(Optional = true)] private readonly Image? m_AchievementIcon = null;
    [Part] private readonly TextBox achievementTitle = null!;
    [Part] private readonly TextBox achievementDescription = null!;
    [Part] private readonly RectTransform m_ProgressFill = null!;
    [Part] private readonly Label progressText = null!;

    /// <summary>
    /// The fill's right anchor is value divided by target, so 3 of 12 covers a quarter of the bar.
    /// A target of 0 is divided as 1. The value is not capped here; AchievementsPanel does that
    /// before it calls.
    /// </summary>
    public void SetupIcon(Sprite? sprite, string title, string description, int value, int target)
    {
        if (m_AchievementIcon is not null) m_AchievementIcon.Sprite = sprite;
        achievementTitle.SetPhrase(title, GUILang.CurrentLanguage);
        achievementDescription.SetPhrase(description, GUILang.CurrentLanguage);
        progressText.Text = $"{value} / {target}";
        (m_ProgressFill.AnchorMax, m_ProgressFill.OffsetMax) = (new Vector2((float)value / Math.Max(1, target), 1), Vector2.Zero);
        m_ProgressFill.Object.ActiveSelf = value > 0;
    }
}
