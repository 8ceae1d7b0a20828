/*
 * Paints a background and a checkmark to match the state of a Toggle found in its object. The
 * Toggle alone holds the state. Show paints it once in OnCreate, again at each change the Toggle
 * tells, and at the end of SetToggle.
 */
namespace Norvi.app.ui;

/// <summary>A setting that is on or off.</summary>
public sealed class ToggleSwitch : MenuButton
{
    private static readonly Color OffColor = Color.FromHex("#888E9C");

    private Toggle? toggle;
    private Sprite? m_ToggleOffIcon;
    private Sprite? m_ToggleOnIcon;
    private Color m_OnColor;

    [Part] private readonly Image m_Checkmark = null!;
    [Part] private readonly Panel m_Background = null!;

    /// <summary>Told the new state, whoever changed it.</summary>
    public event Action<bool> onValueChanged { add => m_Toggle.Changed += value; remove => m_Toggle.Changed -= value; }

    public bool interactable { get => m_Toggle.Interactable; set => m_Toggle.Interactable = value; }

    public bool IsOn => m_Toggle.IsOn;

    private Toggle m_Toggle => toggle ??= Object.Find<Toggle>(inactiveToo: true) ?? throw new InvalidOperationException($"{Object.Name} has nothing to switch.");

    public void SetToggle(bool on)
    {
        m_Toggle.IsOn = on;
        // Painted directly as well, so the picture is right even if setting IsOn tells no change.
        Show(on);
    }

    protected override void OnCreate()
    {
        m_ToggleOffIcon = Resources.Load<Sprite>("UIElements/ToggleOff");
        m_ToggleOnIcon = Resources.Load<Sprite>("UIElements/ToggleOn");
        m_OnColor = ColorUtil.GetComplimentaryColor(ColourSwitcher.CurrentColor);
        m_Toggle.Changed += Show;
        // Changed says nothing of a state set before this subscription, so it is painted here,
        // after the icons and colour that Show needs are loaded.
        Show(m_Toggle.IsOn);
    }

    protected override void OnStart() => m_Toggle.Get<AudioEventTrigger>()?.SetAudioResource(AudioPlaybackController.ButtonTap);

    private void Show(bool on)
    {
        m_Background.Fill = on ? m_OnColor : Color.Clear;
        (m_Checkmark.Sprite, m_Checkmark.Color) = on ? (m_ToggleOnIcon, Color.White) : (m_ToggleOffIcon, OffColor);
    }
}
