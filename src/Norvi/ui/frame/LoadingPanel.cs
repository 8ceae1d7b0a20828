/*
 * Drives the cover through EnableLoadingPanel: true leads to Show, false to Hide. Show switches
 * the parts on and brings them in, while Hide starts their fades and leaves most of the switching
 * off to OnUpdate, which waits for each alpha to reach zero. IsLoading is the state they share: it
 * keeps Show from running twice and OnUpdate from touching parts that are still coming in. The
 * flags of LayoutManager.CoreLayout decide whether a picture or a pattern lies behind.
 */
namespace Norvi.app.ui;

/// <summary>
/// Covers the screen while something is prepared. It is there at once and fades out; what has faded is switched off, so that it
/// costs nothing.
/// </summary>
public sealed class LoadingPanel : Component
{
    private const float mOverlayAnimateOutTime = 0.4f;
    private const float mSpinnerAnimateInTime = 0.4f;
    private const float mLogoAnimateInTime = 0.2f;
    private const float mLogoAnimateOutTime = 0.4f;
    private const float mPatternAnimateOutTime = 0.4f;
    private const float mBackgroundImageBaseAlpha = 0.4f;
    private const float mBackgroundImageVisibleAlpha = 0.8f;
    private const float mBackgroundImageAnimateInTime = 8;
    private const float mBackgroundImageAnimateOutTime = 0.4f;

    private IDisposableEventRegister? events;
    /// <summary>
    /// Leaves out the pattern, whose alpha is asked of its tiler; OnUpdate checks that one
    /// separately.
    /// </summary>
    private AlphaAnimation[] fading = [];

    [Part] private readonly AlphaAnimation m_Overlay = null!;
    [Part] private readonly AlphaAnimation m_Spinner = null!;
    [Part] private readonly AlphaAnimation m_Logo = null!;
    [Part] private readonly BackgroundPatternTiler m_BackgroundPatternTiler = null!;
    [Part] private readonly Image mBackgroundImage = null!;
    [Part] private readonly Graphic mPanelImage = null!;

    public bool IsLoading { get; private set; }

    /// <summary>Loading, or still fading out.</summary>
    public bool IsVisible => IsLoading || m_Overlay.GetAlpha() > 0;

    private AlphaAnimation BackgroundImageAlpha => mBackgroundImage.Get<AlphaAnimation>()!;

    private static bool WantsPicture => LayoutManager.CoreLayout is { ShowBackgroundImage: true };

    private static bool WantsPattern => LayoutManager.CoreLayout is { ShowBackgroundPattern: true };

    public void EnableLoadingPanel(bool enabled)
    {
        if (!enabled) Hide();
        else if (!IsLoading) Show();
    }

    protected override void OnCreate() => fading = [m_Overlay, m_Spinner, m_Logo, BackgroundImageAlpha];

    protected override void OnStart()
    {
        events = EventQueue.CreateEventRegistry();
        events.RegisterEventHandler<BackgroundImageUpdatedEvent>(_ => mBackgroundImage.Sprite = LanguageManager.CurrentLanguageImage);
        events.RegisterEventHandler<BackroundPatternUpdatedEvent>(update =>
        {
            if (update.PatternSprite is { } pattern) m_BackgroundPatternTiler.SetImage(pattern);
        });
        events.RegisterEventHandler<EnableBackgroundImageEvent>(request =>
        {
            // A request to display does nothing here, because Show asks the layout for itself.
            if (!request.Display) BackgroundImageAlpha.SetAlpha(0);
        });
    }

    protected override void OnUpdate()
    {
        // Spinner and logo may begin at alpha 0, and without this return they would be switched
        // off before they had faded in.
        if (IsLoading) return;
        foreach (var part in fading)
        {
            if (part.GetAlpha() == 0) part.Object.ActiveSelf = false;
        }
        if (m_BackgroundPatternTiler.GetAlpha() == 0) m_BackgroundPatternTiler.Object.ActiveSelf = false;
    }

    /// <summary>
    /// The registry exists only from OnStart on, hence the null check.
    /// </summary>
    protected override void OnDestroy() => events?.Dispose();

    private void Show()
    {
        EnableObjects();
        m_Overlay.SetAlpha(1);
        m_Spinner.AnimateAlpha(1, mSpinnerAnimateInTime);
        m_Logo.AnimateAlpha(1, mLogoAnimateInTime);
        mPanelImage.TakesPointer = true;
        if (WantsPicture) ShowPicture();
        if (WantsPattern) m_BackgroundPatternTiler.Show(true);
        IsLoading = true;
    }

    private void ShowPicture()
    {
        mBackgroundImage.Sprite = LanguageManager.CurrentLanguageImage;
        if (BackgroundImageAlpha.GetAlpha() >= mBackgroundImageBaseAlpha) return;
        // The picture starts at 0.4 instead of from nothing, then climbs slowly to 0.8 over 8
        // seconds.
        BackgroundImageAlpha.SetAlpha(mBackgroundImageBaseAlpha);
        BackgroundImageAlpha.AnimateAlpha(mBackgroundImageVisibleAlpha, mBackgroundImageAnimateInTime);
    }

    private void Hide()
    {
        IsLoading = false;
        m_Overlay.AnimateAlpha(0, mOverlayAnimateOutTime);
        // The spinner shares the overlay's time, so a change to that constant moves both.
        m_Spinner.AnimateAlpha(0, mOverlayAnimateOutTime);
        m_Logo.AnimateAlpha(0, mLogoAnimateOutTime);
        // The panel lets the pointer go as the fade begins, not when it ends.
        mPanelImage.TakesPointer = false;
        m_BackgroundPatternTiler.AnimateAlpha(false, mPatternAnimateOutTime);
        // Without a sprite there is nothing to fade, so the object goes at once.
        if (mBackgroundImage.Sprite is null) mBackgroundImage.Object.ActiveSelf = false;
        else BackgroundImageAlpha.AnimateAlpha(0, mBackgroundImageAnimateOutTime);
    }

    /// <summary>Picture and pattern never show together.</summary>
    private void EnableObjects()
    {
        mBackgroundImage.Object.ActiveSelf = WantsPicture;
        foreach (var part in (AlphaAnimation[])[m_Spinner, m_Logo, m_Overlay]) part.Object.ActiveSelf = true;
        // Depends on the picture's state set above, so the picture has to be decided first; where
        // the layout wants both, the picture wins.
        m_BackgroundPatternTiler.Object.ActiveSelf = !mBackgroundImage.Object.ActiveInHierarchy;
    }
}
