/*
 * Shows one achievement as a picture and a caption, both restyled by Show according to whether it
 * is completed. The button is handed out so that AchievementsUI can decide what a click opens.
 */
namespace Norvi.app.activities.browse;

/// <summary>An achievement's medal with its name, pale until it is earned.</summary>
public sealed class AchievementMedal : Component
{
    public const float UnearnedAlpha = 0.3f;

    [Part] private readonly Button m_Button = null!;
    [Part] private readonly Image picture = null!;
    [Part] private readonly TextBox caption = null!;

    public Button Button => m_Button;

    public void Show(Achievement achievement)
    {
        Object.Name = $"medal-{achievement.ID}";
        picture.Sprite = Resources.Load<Sprite>(achievement.GetIconPath());
        // White leaves the picture's own colours as they are, so the alpha alone makes an unearned
        // medal pale.
        picture.Color = Color.White.WithAlpha(achievement.Completed ? 1 : UnearnedAlpha);
        caption.text.Color = achievement.Completed ? Look.Ink : Look.Soft;
        caption.SetPhrase(achievement.GetNamePhraseKey().Translate(), GUILang.CurrentLanguage);
    }
}
