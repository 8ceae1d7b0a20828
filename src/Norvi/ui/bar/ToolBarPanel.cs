/*
 * Turns the mode that a screen asks for into a button layout, and shows or hides the bar's parts
 * by it. The layout is kept in m_CurrentLayout, and UpdateButtonLayout applies it again at start,
 * on loading events and after a full refresh, so that settings read there take effect. Most
 * presses go out as a ToolBarButtonEvent first, and the bar's own action runs if no handler
 * prevented it.
 */
using static Norvi.app.events.ui.ToolBarButtonEvent;

namespace Norvi.app.ui;

/// <summary>The navigation bar: each screen sets its title and chooses its buttons by a mode.</summary>
public sealed class ToolBarPanel : Component
{
    private IDisposableEventRegister? events;
    /// <summary>
    /// Until a screen sets a mode, the logo and all four buttons stay hidden.
    /// </summary>
    private ButtonLayout m_CurrentLayout = ButtonLayout.TitleOnly;

    [Part] private readonly ToolBarTitleHider centerTitle = null!;
    [Part] private readonly Button m_BackButton = null!;
    [Part] private readonly Button m_SettingsButton = null!;
    [Part] private readonly SceneObject m_NorviLogo = null!;
    [Part] private readonly Button m_HomeButton = null!;
    [Part] private readonly Button m_DebugPanelButton = null!;

    public enum ToolBarMode
    {
        Home = 0,
        Browser = 1,
        SingleScreen = 2,
        Game = 3,
        TitleOnly = 4,
    }

    public enum ButtonLayout
    {
        SingleTitleWithBackButton = 0,
        BrowserFull = 1,
        BrowserSmall = 2,
        HomeFull = 3,
        HomeSmall = 4,
        GameNavigationFull = 6,
        TitleOnly = 7,
        GameNavigationSmall = 8,
    }

    public string CenterTitle { set => centerTitle.Text = value; }

    public ButtonLayout CurrentLayout => m_CurrentLayout;

    /// <summary>
    /// Either condition is enough: a handheld device counts as small whatever its current class.
    /// </summary>
    private static bool IsSmallDevice =>
        DeviceClassManager.CurrentMode == ResolutionSettings.DeviceClass.Small_Portrait || DeviceClassManager.DeviceSpecifier.IsHandHeld;

    /// <summary>Offers a press to the rest of the application, and acts only when nobody takes it.</summary>
    public static void IfButtonNotPrevented(eButtonID button, Action action)
    {
        var press = new ToolBarButtonEvent(button);
        EventQueue.SendEvent(press);
        // The flag is read as soon as SendEvent returns, so a handler has to call PreventDefault
        // before then; a later call comes too late to stop the action.
        if (!press.DefaultPrevented) action();
    }

    public void SetToolbarMode(ToolBarMode mode)
    {
        // The device size is looked at here and not in UpdateButtonLayout, so a change of device
        // class reaches CurrentLayout with the next call. Browser on a handheld device gives
        // BrowserSmall; Home and unknown values share the last case.
        m_CurrentLayout = mode switch
        {
            ToolBarMode.Browser => IsSmallDevice ? ButtonLayout.BrowserSmall : ButtonLayout.BrowserFull,
            ToolBarMode.Game => IsSmallDevice ? ButtonLayout.GameNavigationSmall : ButtonLayout.GameNavigationFull,
            ToolBarMode.SingleScreen => ButtonLayout.SingleTitleWithBackButton,
            ToolBarMode.TitleOnly => ButtonLayout.TitleOnly,
            _ => IsSmallDevice ? ButtonLayout.HomeSmall : ButtonLayout.HomeFull,
        };
        UpdateButtonLayout();
    }

    /// <summary>Looks again whether the title fits.</summary>
    public void ForceUpdateToolbarTitle() => centerTitle.CheckTextOverflow();

    public void Home() => IfButtonNotPrevented(eButtonID.Home, () => ToolBarDestinations.OpenHome?.Invoke());

    public void GoToSettings() => IfButtonNotPrevented(eButtonID.GoToSettings, () => ToolBarDestinations.OpenSettings?.Invoke());

    /// <summary>The home screen listens, and goes back to its list of languages.</summary>
    public void GoToLanguages() => IfButtonNotPrevented(eButtonID.GoToLanguages, () => { });

    public void GoToDebugPanel() => ToolBarDestinations.OpenDebugPanel?.Invoke();

    public void Back()
    {
        // A press under the loading overlay is dropped before the event is sent, so handlers don't
        // hear of it either.
        if (LayoutManager.IsLoading) return;
        IfButtonNotPrevented(eButtonID.Back, () =>
        {
            Log.Message("default back button handler was not prevented, so just going HOME");
            ToolBarDestinations.OpenHome?.Invoke();
        });
    }

    protected override void OnStart()
    {
        m_BackButton.Clicked += Back;
        m_HomeButton.Clicked += Home;
        m_SettingsButton.Clicked += GoToSettings;
        m_DebugPanelButton.Clicked += GoToDebugPanel;
        events = EventQueue.CreateEventRegistry();
        events.RegisterEventHandler<DisplayLoadingEvent>(_ => UpdateButtonLayout());
        events.RegisterEventHandler<DynamicUIUpdatedEvent>(_ => UpdateButtonLayout());
        UpdateButtonLayout();
    }

    protected override void OnDestroy() => events?.Dispose();

    private void UpdateButtonLayout()
    {
        // The full and small forms of a layout show the same buttons here; the difference is for
        // those who read CurrentLayout.
        var isHome = m_CurrentLayout is ButtonLayout.HomeFull or ButtonLayout.HomeSmall;
        var isBrowser = m_CurrentLayout is ButtonLayout.BrowserFull or ButtonLayout.BrowserSmall;
        var hasTools = isHome || isBrowser;
        Show(m_HomeButton, isBrowser);
        m_HomeButton.Interactable = isBrowser;
        // The parent is switched rather than the button, so whatever else lies under it comes and
        // goes too. The game, browser and single screen layouts show it.
        m_BackButton.Object.Parent!.ActiveSelf = !isHome && m_CurrentLayout != ButtonLayout.TitleOnly;
        m_NorviLogo.ActiveSelf = isHome;
        Show(m_SettingsButton, hasTools && !UserDataManager.IsLanguageKioskMode);
        Show(m_DebugPanelButton, hasTools && DebugSettingsManager.EnableDebugPanel);
        // Comes last because the check measures in the next frame, when the buttons have been
        // switched.
        centerTitle.CheckTextOverflow();
    }

    private static void Show(Button button, bool visible) => button.Object.ActiveSelf = visible;
}
