/*
 * Shows a game's symbol or photo on a coloured disc and fills the ring around it, either at once
 * or over time. AnimateProgress only empties the ring and primes the fill; the
 * UIFinishedUpdatingEvent handler registered in OnStart then calls StartAnimation, which sets the
 * starting time. From there the base class's OnUpdate calls UpdateAnimation, which moves the ring
 * until the duration is over. SetProgress drops a fill that is primed or running.
 */
namespace Norvi.app.ui;

/// <summary>The icon of a game.</summary>
public sealed class BrowserIconActivity : BrowserIcon
{
    private IDisposableEventRegister? eventRegistry;
    private bool mAnimateProgress;
    private bool mAnimationPrimed;
    private float mAnimationStartDelay;
    private float mAnimationDuration = 0.2f;
    private double mAnimationStartTime;

    [Part] private readonly Image m_IconGraphic = null!;
    [Part] private readonly Panel disc = null!;

    public Curve m_FillAnimationCurve { get; set; } = new(Easing.Out);

    /// <summary>The game's own colour, behind its symbol.</summary>
    public Color DiscColor { set => disc.Color = value; }

    public void SetIcon(Sprite? zSprite)
    {
        // On null the former picture stays, and only a warning is logged.
        if (zSprite is null) Log.Warning($"Browser icon sprite was null: {buttonText.Text}");
        else m_IconGraphic.Sprite = zSprite;
    }

    /// <summary>A picture that covers the whole disc.</summary>
    public void SetPhoto(Sprite? zSprite)
    {
        SetIcon(zSprite);
        if (zSprite is null) return;
        m_IconGraphic.Rect.Stretch();
        m_IconGraphic.Corners = Corners.Round;
    }

    /// <summary>From 0 to 1, at once.</summary>
    public void SetProgress(float zProgress)
    {
        (mProgress, mAnimateProgress, mAnimationPrimed) = (zProgress, false, false);
        m_ProgressFillRing.Amount = zProgress;
    }

    /// <summary>Empties the ring, and fills it once the screen shows.</summary>
    public void AnimateProgress(float zProgress, float zDelay, float zAnimationDuration)
    {
        m_ProgressFillRing.Amount = 0;
        (mProgress, mAnimationStartDelay, mAnimationDuration) = (zProgress, zDelay, zAnimationDuration);
        (mAnimateProgress, mAnimationPrimed) = (false, true);
    }

    /// <summary>Fills the ring from now on, after the delay it was given.</summary>
    public void StartAnimation() =>
        (mAnimateProgress, mAnimationPrimed, mAnimationStartTime) = (true, false, Clock.Now + mAnimationStartDelay);

    protected override void OnStart()
    {
        eventRegistry = EventQueue.CreateEventRegistry();
        eventRegistry.RegisterEventHandler<UIFinishedUpdatingEvent>(_ =>
        {
            if (mAnimationPrimed) StartAnimation();
        });
    }

    protected override void UpdateAnimation()
    {
        if (!mAnimateProgress) return;
        // During the delay elapsed is negative, so the clamp holds share at 0. With a delay of 1
        // and a duration of .2, the ring moves from 1 to 1.2 seconds after StartAnimation. The
        // first later frame sets share to 1, so the ring reaches its end even if frames were
        // skipped.
        var elapsed = (float)(Clock.Now - mAnimationStartTime);
        mAnimateProgress = elapsed <= mAnimationDuration;
        var share = mAnimateProgress ? Math.Clamp(elapsed / mAnimationDuration, 0, 1) : 1;
        m_ProgressFillRing.Amount = mProgress * m_FillAnimationCurve.At(share);
    }

    protected override void OnDestroy() => eventRegistry?.Dispose();
}
