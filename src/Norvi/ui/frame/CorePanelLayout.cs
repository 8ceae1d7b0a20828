namespace Norvi.app.ui;

/// <summary>
/// The root layout: navigation bar, background, overlays, and the layers that screens and dialogs put their widgets in. It
/// remembers what was attached through it, so that a screen's widgets all go with the screen.
/// </summary>
public sealed class CorePanelLayout : Component
{
    private readonly List<SceneObject> installedPanels = [];
    private IDisposableEventRegister? events;
    private bool isActivityEnabled = true;

    [Part] private readonly ToolBarPanel ToolBarPanel = null!;
    [Part] private readonly SceneObject m_ActivityPanel = null!;
    [Part] private readonly SceneObject m_ActivityArea = null!;
    [Part] private readonly SceneObject m_ModalLayer = null!;
    [Part] private readonly SceneObject m_GameLaunchModalLayer = null!;
    [Part] private readonly SceneObject m_OverlayLayer = null!;
    [Part] private readonly SceneObject m_ActivityFooterBarSmall = null!;
    [Part] private readonly SceneObject m_ActivityFooterBarLarge = null!;
    [Part] private readonly LoadingPanel m_LoadingOverlay = null!;
    [Part] private readonly HelpPanel m_HelpOverlay = null!;
    [Part] private readonly SceneObject m_ScreenErrorLayer = null!;
    [Part] private readonly CanvasGroup m_AcitivtyCanvas = null!;
    [Part] private readonly Label versionInfoLabel = null!;

    public enum ePanel
    {
        /// <summary>The body of a screen, as high as its content.</summary>
        ActivityArea = 0,

        /// <summary>The rest of the room, for panels that fill it.</summary>
        ActivityPanel = 1,

        /// <summary>The present dialog.</summary>
        ModalLayer = 2,

        /// <summary>Above the screen.</summary>
        OverlayLayer = 3,
        ActivityFooterBarSmall = 4,
        ActivityFooterBarLarge = 5,

        /// <summary>The choice of games, above the screen and below the navigation bar.</summary>
        GameLaunchModalLayer = 6,
    }

    public ToolBarPanel NavigationBar => ToolBarPanel;

    /// <summary>Above the loading overlay and below dialogs: for the <see cref="WebViewPanel"/>.</summary>
    [Part] public SceneObject WebViewLayer { get; private set; } = null!;

    /// <summary>Whether the loading overlay is on.</summary>
    public bool IsLoading => m_LoadingOverlay.IsLoading;

    /// <summary>Whether the help of a game is open.</summary>
    public bool IsHelp => m_HelpOverlay.IsOpen;

    /// <summary>What the screen last wished for its background.</summary>
    public bool ShowBackgroundPattern { get; private set; } = true;

    public bool ShowBackgroundImage { get; private set; }

    /// <summary>The object that holds a layer's widgets; null, with an error, for a layer that does not exist.</summary>
    public SceneObject? GetParentForPanel(ePanel panel)
    {
        switch (panel)
        {
            case ePanel.ActivityArea: return m_ActivityArea;
            case ePanel.ActivityPanel: return m_ActivityPanel;
            case ePanel.ModalLayer: return m_ModalLayer;
            case ePanel.OverlayLayer: return m_OverlayLayer;
            case ePanel.ActivityFooterBarSmall: return m_ActivityFooterBarSmall;
            case ePanel.ActivityFooterBarLarge: return m_ActivityFooterBarLarge;
            case ePanel.GameLaunchModalLayer: return m_GameLaunchModalLayer;
            default:
                Log.Error("Requesting attachment to non-existant panel in BasePanelLayout");
                return null;
        }
    }

    public void AttachGameObjectToPanel(ePanel panel, SceneObject? newChild, bool attachAsPrimary = false) =>
        AttachGameObjectToParent(GetParentForPanel(panel), newChild, attachAsPrimary);

    /// <summary>Puts the object under the parent, which may be any, and has it destroyed with the screen.</summary>
    /// <param name="attachAsPrimary">Above its siblings, also when it was there already.</param>
    public void AttachGameObjectToParent(SceneObject? parent, SceneObject? newChild, bool attachAsPrimary = false)
    {
        if (parent is null || newChild is null)
        {
            Log.Error(parent is null ? "Parent is null" : "Child is null");
            return;
        }
        newChild.SetParent(parent);
        if (attachAsPrimary) newChild.SiblingIndex = int.MaxValue;
        if (!installedPanels.Contains(newChild)) installedPanels.Add(newChild);
    }

    /// <summary>Takes the object out of the layout without destroying it.</summary>
    public void DetachGameObjectFromParent(SceneObject child) => ReparentOutsideCoreLayout(child, GameObjectUtils.TopLevel);

    /// <summary>Moves the object to a place where it outlives the screen.</summary>
    public void ReparentOutsideCoreLayout(SceneObject child, SceneObject newParent)
    {
        child.SetParent(newParent);
        installedPanels.Remove(child);
    }

    public void RemoveGameObjectFromPanel(ePanel panel, SceneObject child)
    {
        if (installedPanels.Contains(child) && child.Parent == GetParentForPanel(panel)) child.Destroy();
    }

    /// <summary>Ends a screen: everything that was attached is destroyed, and the footers go.</summary>
    public void RemoveAndDestroyInstalledPanels()
    {
        foreach (var panel in installedPanels) panel.Destroy();
        installedPanels.Clear();
        m_ActivityFooterBarLarge.ActiveSelf = false;
        m_ActivityFooterBarSmall.ActiveSelf = false;
    }

    /// <summary>Keeps a layer out of the scene while it is being filled.</summary>
    public TemporaryInactive TemporaryInactive(ePanel panel) => new(GetParentForPanel(panel));

    /// <summary>The present dialog's panel, or null.</summary>
    public ModalPanel? GetModal() => m_ModalLayer.Children.FirstOrDefault()?.Get<ModalPanel>();

    /// <summary>Whether the screen can be used; not while a dialog is shown.</summary>
    public void EnableActivityCanvasLayout(bool enabled)
    {
        isActivityEnabled = enabled;
        KeepInputFromCoveredScreen();
    }

    /// <summary>Covers everything while the window is too small to use.</summary>
    public void ShowScreenError(bool enabled) => m_ScreenErrorLayer.ActiveSelf = enabled;

    public void SetVersionOverlayText(string text)
    {
        versionInfoLabel.Object.ActiveSelf = true;
        versionInfoLabel.Text = text;
    }

    public void EnableLoadingOverlay(bool enabled) => m_LoadingOverlay.EnableLoadingPanel(enabled);

    public void ShowLargeFooter() => AnimateLargeFooter(AnimateDynamicElementSize.AnimationType.Expand, 0.5f);

    public void HideLargeFooter() => AnimateLargeFooter(AnimateDynamicElementSize.AnimationType.Collapse, 0.4f);

    /// <summary>Explains a game, with the progress of its download.</summary>
    public void ShowGameHelpOverlay(IGameObjectContext context, GameType game, Language language, string topicLongCode, eActivityType activityType)
    {
        m_HelpOverlay.ShowHelpPanel(context, game, language, topicLongCode, activityType);
        m_HelpOverlay.ShowDownloadProgress(true);
    }

    public void HideGameHelpOverlay() => m_HelpOverlay.HideHelpPanel();

    /// <summary>The game can start.</summary>
    public void DisplayHelpButton() => m_HelpOverlay.GameIsReady();

    /// <summary>Counts only while the help of a game is open.</summary>
    public void ShowLoadingProgress(bool enabled, float downloadSize)
    {
        if (IsHelp) m_HelpOverlay.ShowDownloadProgress(enabled);
    }

    /// <summary>Counts only while the help of a game is open.</summary>
    public void UpdateDownloadProgress(float progress, bool isDownloading)
    {
        if (IsHelp) m_HelpOverlay.UpdateDownloadProgress(progress, isDownloading);
    }

    protected override void OnStart()
    {
        EnableLoadingOverlay(true);
        events = EventQueue.CreateEventRegistry();
        events.RegisterEventHandler<DynamicUIUpdatedEvent>(_ => EnableLoadingOverlay(false));
        events.RegisterEventHandler<DisplayLoadingEvent>(request =>
        {
            if (!request.IgnoreRequestIfOnHelpScreen || !IsHelp) EnableLoadingOverlay(request.Display);
        });
        events.RegisterEventHandler<EnableBackgroundImageEvent>(request => ShowBackgroundImage = request.Display);
        events.RegisterEventHandler<EnableBackgroundPatternEvent>(request => ShowBackgroundPattern = request.Display);
        events.RegisterEventHandler<BackgroundImageUpdatedEvent>(_ =>
        {
            if (ShowBackgroundImage && LanguageManager.SelectedLanguage != Language.Unknown)
                NorviLanguageImageColorPallette.SetColorForLanguage(LanguageManager.SelectedLanguage);
        });
    }

    protected override void OnUpdate() => KeepInputFromCoveredScreen();

    protected override void OnDestroy() => events?.Dispose();

    /// <summary>The overlays hold the pointer off by lying above the screen, but the keys would still reach what has the focus.</summary>
    private void KeepInputFromCoveredScreen() =>
        m_AcitivtyCanvas.TakesInput = isActivityEnabled && !IsLoading && !IsHelp
            && m_GameLaunchModalLayer.Children.Count == 0 && WebViewLayer.Children.Count == 0;

    private void AnimateLargeFooter(AnimateDynamicElementSize.AnimationType type, float seconds) =>
        m_ActivityFooterBarLarge.Get<AnimateDynamicElementSize>()?.StartAnimation(seconds, type);
}
