namespace Norvi.app.ui;

/// <summary>One round of a game, or one slide: done, present or to come.</summary>
public sealed class ProgressPip : Component
{
    private PipState mPipState = PipState.Off;

    [Part] private readonly Graphic m_FillSprite = null!;

    public enum PipState
    {
        On = 0,
        Off = 1,
        Animating = 2,
    }

    /// <summary>Null for the application's colour.</summary>
    public Color? m_OnColour { get; set; }

    public Color m_OffColour { get; set; } = Color.White;

    /// <summary>The share of the way to its colour that the pip goes in a frame.</summary>
    public float lerpSpeed { get; set; } = 0.5f;

    public void SetState(PipState state) => mPipState = state;

    protected override void OnEnable() => m_FillSprite.Color = m_OffColour;

    protected override void OnUpdate()
    {
        var on = m_OnColour ?? ColourSwitcher.CurrentColor.Shade(.9f);
        var target = mPipState switch
        {
            PipState.On => on,
            PipState.Off => m_OffColour,
            _ => on.WithAlpha(0.55f + 0.25f * Breathing.Wave(speed: 6)),
        };
        if (m_FillSprite.Color == target) return;
        m_FillSprite.Color = mPipState == PipState.Animating ? target : ColorUtil.Approach(m_FillSprite.Color, target, lerpSpeed);
    }
}
