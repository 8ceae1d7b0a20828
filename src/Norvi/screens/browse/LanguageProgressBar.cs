/*
 * Shows earned points as a text and as a bar whose filled part is stretched by its anchor, and
 * sends the event that opens the achievements when its own button is pressed.
 */
using System.Numerics;

namespace Norvi.app.activities.browse;

/// <summary>The points that the learner has in a language, of those that can be earned.</summary>
public sealed class LanguageProgressBar : Component
{
    [Part] private readonly Label scoreLabel = null!;
    [Part] private readonly RectTransform m_FillGraphic = null!;
    [Part] private readonly Label progressLabel = null!;
    [Part] private readonly SceneObject m_AchievementsButton = null!;

    private float mProgress;

    /// <summary>Whether the bar takes a press, which opens the language's medals.</summary>
    public bool LeadsToAchievements { get => Get<Button>()!.Interactable; set => Get<Button>()!.Interactable = value; }

    public void ShowAchievementsIcon(bool show) => m_AchievementsButton.ActiveSelf = show;

    public void SetProgress(int score, int total)
    {
        // The inner Max keeps the upper bound from falling below 0, where Clamp would throw. A
        // score of 130 out of 100 counts as 100.
        var reached = Math.Clamp(score, 0, Math.Max(0, total));
        // The cast prevents whole-number division: 30 of 120 gives 0.25, not 0.
        mProgress = total > 0 ? (float)reached / total : 0;
        scoreLabel.Text = $"{reached}/ {total} {GUIDictionaryKeys.PhraseKey_Points.Translate()}";
        progressLabel.Text = GUIDictionaryKeys.PhraseKey_Progress.Translate();
        m_FillGraphic.AnchorMax = new Vector2(mProgress, 1);
        // Puts the right edge exactly on the anchor just set.
        m_FillGraphic.OffsetMax = Vector2.Zero;
        m_FillGraphic.Object.ActiveSelf = mProgress > 0;
    }

    protected override void OnCreate() => Get<Button>()!.AddOnClickThrottled(() =>
        EventQueue.SendEvent(new BrowseActivityButtonEvent(BrowseActivityButtonEvent.eButtonID.ShowAchievements)));
}
