using System.Numerics;

namespace Norvi.app.ui;

/// <summary>Base of the round icons for languages, topics and games: a picture in a ring of progress, with its name.</summary>
public class BrowserIcon : Component
{
    private const float HighlightSize = 1.014f;
    private const float HighlightSwing = 0.05f;
    private const float HighlightSpeed = 7;

    /// <summary>Ten swings are enough to be noticed. Then the screen rests, and costs next to nothing.</summary>
    private const float HighlightSeconds = 10 * 2 * MathF.PI / HighlightSpeed;

    private bool mHighlightedAnimation;
    private double? highlightStart;

    [Part(Optional = true)] private readonly SceneObject? FocusMark = null;

    [Part] protected Button m_Button { get; private set; } = null!;
    [Part] protected SceneObject m_IconBox { get; private set; } = null!;
    [Part] protected Label buttonText { get; private set; } = null!;
    [Part] protected Ring m_ProgressFillRing { get; private set; } = null!;
    [Part(Optional = true)] protected SceneObject? m_TickGraphic { get; private set; }

    public Button Button => m_Button;

    protected float mProgress { get; set; }

    public void SetInteractable(bool interactable) => m_Button.Interactable = interactable;

    /// <summary>Whether the icon swells and shrinks to be noticed.</summary>
    public void EnableHighlightAnimation(bool enable) => (mHighlightedAnimation, highlightStart) = (enable, null);

    public void SetText(string zText, Language zLanguage)
    {
        buttonText.Text = zText;
        if (buttonText.Get<DynamicTextStyleTMP>() is not { } style) return;
        style.LanguageOverride = zLanguage;
        style.UpdateTextStyle();
    }

    /// <summary>Says whether the ground has the application's colour, so that the mark of the focus must be white.</summary>
    public void LieOnField(bool isOnField)
    {
        foreach (var tint in FocusMark?.FindAll<ColourTintElement>(inactiveToo: true) ?? [])
        {
            tint.Enabled = !isOnField;
            if (isOnField) tint.Get<Panel>()!.Color = Color.White;
        }
    }

    protected virtual void UpdateAnimation() { }

    protected override void OnUpdate()
    {
        UpdateAnimation();
        if (!mHighlightedAnimation) return;
        highlightStart ??= Clock.FrameTime;
        var elapsed = (float)(Clock.FrameTime - highlightStart.Value);
        mHighlightedAnimation = elapsed < HighlightSeconds;
        m_IconBox.Rect.Scale = new Vector2(mHighlightedAnimation ? HighlightSize + HighlightSwing * MathF.Sin(HighlightSpeed * elapsed) : 1);
    }
}
