/*
 * Switches two optional graphics of a button: a fill for the chosen state, and a highlight whose
 * opacity OnUpdate keeps moving while it is enabled.
 */
namespace Norvi.app.ui;

/// <summary>A plain button that can be filled to show that it is the chosen one.</summary>
public sealed class UIMenuButton : Component
{
    private Button? mButton;

    [Part(Optional = true)] private readonly Graphic? m_Highlight = null;
    [Part(Optional = true)] private readonly Graphic? m_Fill = null;

    public bool m_AddAudioTrigger { get; set; } = true;

    /// <summary>
    /// A search that finds nothing is not remembered, so it runs again at the next read.
    /// </summary>
    public Button? Button => mButton ??= Object.Find<Button>(inactiveToo: true);

    public bool Selected
    {
        set
        {
            if (m_Fill is not null) m_Fill.Enabled = value;
        }
    }

    public void EnableHighlight(bool enable)
    {
        if (m_Highlight is not null) m_Highlight.Enabled = enable;
    }

    protected override void OnStart()
    {
        if (m_AddAudioTrigger) Get<AudioEventTrigger>()?.SetAudioResource(AudioPlaybackController.ButtonTap);
    }

    protected override void OnUpdate()
    {
        // Changes the alpha and keeps the colour: a wave of 0 gives 0.15, a wave of 1 gives 0.3.
        if (m_Highlight is { Enabled: true }) m_Highlight.Tint = m_Highlight.Tint.WithAlpha(0.15f + 0.15f * Breathing.Wave(speed: 5));
    }
}
