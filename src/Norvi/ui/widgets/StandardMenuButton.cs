namespace Norvi.app.ui;

/// <summary>The button of menus and forms: a text, perhaps with a symbol before it, a tick, or a spinner while it is busy.</summary>
public sealed class StandardMenuButton : SelectableMenuButton
{
    private const float FadedIconAlpha = 0.4f;
    private const float IconFadeSeconds = 0.3f;

    [Part(Optional = true)] private readonly SceneObject? m_CheckBox = null;
    [Part(Optional = true)] private readonly SceneObject? m_LoadingSpinner = null;
    [Part(Optional = true)] private readonly Image? m_ButtonIcon = null;
    [Part(Optional = true)] private readonly SceneObject? m_LeftSpacingPanel = null;
    [Part(Optional = true)] private readonly SceneObject? m_RightSpacingPanel = null;

    /// <summary>The button's place in the order in which the keys go through the screen.</summary>
    public int OrderCreated { get; set; }

    /// <summary>Without a picture the old one stays.</summary>
    public void SetIcon(Sprite? sprite)
    {
        if (m_ButtonIcon is not null && sprite is not null)
        {
            m_ButtonIcon.Sprite = sprite;
            m_ButtonIcon.Object.ActiveSelf = true;
        }
        UpdateSpacing();
    }

    /// <summary>Shows that the button's work is under way, in place of its text.</summary>
    public void EnableLoadingSpinner(bool enable)
    {
        if (m_LoadingSpinner is not null)
        {
            m_LoadingSpinner.ActiveSelf = enable;
            m_ButtonText?.EnableTextBox(!enable);
            m_ButtonIcon?.Enabled = !enable;
        }
        UpdateSpacing();
    }

    public void EnableCheckMark(bool enable)
    {
        if (m_CheckBox is not null) m_CheckBox.ActiveSelf = enable;
    }

    /// <summary>Turns the symbol round: an arrow then points the other way.</summary>
    public void FlipIcon()
    {
        if (m_ButtonIcon is not null) m_ButtonIcon.Rect.Rotation = 180;
    }

    protected override void UpdateButtonFaded(bool faded) =>
        m_ButtonIcon?.Get<AlphaAnimation>()?.AnimateAlpha(faded ? FadedIconAlpha : 1, IconFadeSeconds);

    protected override void OnEnable() => Register();

    protected override void OnStart() => Register();

    /// <summary>Screens begin their list of fields anew when they are laid out, which wakes the button or starts it.</summary>
    private void Register() => OrderCreated = SelectionManager.Current.Register(Object);

    /// <summary>The panels on both sides keep the text in the middle of what the symbol or the spinner leaves.</summary>
    private void UpdateSpacing()
    {
        if (m_LeftSpacingPanel is null || m_RightSpacingPanel is null) return;
        m_LeftSpacingPanel.ActiveSelf = m_RightSpacingPanel.ActiveSelf = m_LoadingSpinner is not null || m_ButtonIcon is not null;
    }
}
