namespace Norvi.app.ui;

/// <summary>Fades the tint of all that is drawn on and below its object between two colours.</summary>
public sealed class ImageFadeOnOff : Component
{
    private Graphic[] images = [];
    private Color present;

    public event Action<bool>? StateChanged;

    public Color m_OnColour { get; set; } = Color.White;

    public Color m_OffColour { get; set; } = Color.White;

    /// <summary>The share of the way to its colour that it goes in a frame.</summary>
    public float lerpSpeed { get; set; } = 0.5f;

    public bool m_PipStateOn { get; private set; }

    public void SetState(bool on)
    {
        if (m_PipStateOn == on) return;
        m_PipStateOn = on;
        StateChanged?.Invoke(on);
    }

    protected override void OnCreate()
    {
        images = [.. Object.FindAll<Graphic>(inactiveToo: true)];
        Show(m_OffColour);
    }

    protected override void OnUpdate()
    {
        var target = m_PipStateOn ? m_OnColour : m_OffColour;
        if (present != target) Show(ColorUtil.Approach(present, target, lerpSpeed));
    }

    private void Show(Color color)
    {
        present = color;
        foreach (var image in images) image.Tint = color;
    }
}
