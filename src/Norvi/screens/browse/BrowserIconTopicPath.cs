/*
 * Plays a topic's progress as an animation on a lesson path. AnimateProgress empties the ring and
 * primes the icon, the next UIFinishedUpdatingEvent calls StartAnimation, and UpdateAnimation then
 * moves ring and tick until the duration has passed. Two flags hold the phase: animationPrimed
 * while waiting, animateProgress while running. Neutralise clears both.
 */
using System.Numerics;

namespace Norvi.app.activities.browse;

/// <summary>A topic on a lesson path: its ring fills when the path's intro reaches it, and topics that are to come stay faint.</summary>
public sealed class BrowserIconTopicPath : BrowserIconTopic
{
    private const float FadedPhoto = 0.5f;
    private const float FadedText = 0.7f;
    private const float PassedAbove = 0.7f;

    private IDisposableEventRegister? eventRegistry;
    private bool animateProgress;
    private bool animationPrimed;
    private bool animateIconFaded;
    private float animationStartDelay;
    private float animationDuration = 0.2f;
    private double animationStartTime;

    /// <summary>The disc that the picture lies on.</summary>
    [Part] private readonly Panel m_ColourTintElements = null!;

    /// <summary>The way that the progress has to go.</summary>
    [Part] private readonly Ring m_IconRing = null!;

    public Curve m_FillAnimationCurve { get; set; } = new(Easing.Out);
    /// <summary>
    /// Overshoots to 1.15 at 60% of the time, then settles at 1; with a duration of 0.2 that peak
    /// comes after 0.12.
    /// </summary>
    public Curve m_TickAnimationCurve { get; set; } = new(new CurveKey(0, 0), new CurveKey(.6f, 1.15f), new CurveKey(1, 1));

    public void SetImageAlpha(float zAlpha) => m_PhotoGraphic.Color = Color.White.WithAlpha(zAlpha);

    public void IconFadedOut(bool zFadedOut)
    {
        var tint = ColourSwitcher.CurrentColor.WithAlpha(1);
        buttonText.Tint = Color.White.WithAlpha(zFadedOut ? FadedText : 1);
        SetImageAlpha(zFadedOut ? FadedPhoto : 1);
        m_ColourTintElements.Color = zFadedOut ? ColorUtil.ShiftToWhite(tint, .3f) : Color.White;
        m_ProgressFillRing.Color = zFadedOut ? ColorUtil.ShiftToWhite(tint, .4f) : Color.White;
        m_IconRing.Color = ColorUtil.ShiftToWhite(tint, zFadedOut ? .3f : .5f);
    }

    /// <summary>Empties the ring, and fills it once the screen shows.</summary>
    public void AnimateProgress(float zProgress, float zDelay, float zAnimationDuration, bool zIconFaded)
    {
        // Must come before mProgress is assigned, because SetProgress writes its own value, 0,
        // into it. It also hides both ticks.
        SetProgress(0, zDisplayTick: false);
        (mProgress, animateIconFaded) = (zProgress, zIconFaded);
        (animationStartDelay, animationDuration) = (zDelay, zAnimationDuration);
        (animateProgress, animationPrimed) = (false, true);
        IconFadedOut(true);
    }

    public void StartAnimation()
    {
        (animateProgress, animationPrimed, animationStartTime) = (true, false, Clock.Now + animationStartDelay);
        if (Tick is not { } tick) return;
        tick.ActiveSelf = true;
        tick.Rect.Scale = Vector2.Zero;
    }

    public override void Neutralise()
    {
        base.Neutralise();
        (animateProgress, animationPrimed) = (false, false);
        // An animation cut short may leave a tick at scale 0 or in between, which the icon's next
        // user would inherit.
        foreach (var tick in (SceneObject?[])[m_TickGraphic, m_OutlineTickGraphic]) tick?.Rect.Scale = Vector2.One;
    }

    protected override void OnStart()
    {
        eventRegistry = EventQueue.CreateEventRegistry();
        eventRegistry.RegisterEventHandler<UIFinishedUpdatingEvent>(_ =>
        {
            if (animationPrimed) StartAnimation();
        });
    }

    /// <summary>
    /// Ends the subscription, so that the event no longer reaches a destroyed icon.
    /// </summary>
    protected override void OnDestroy() => eventRegistry?.Dispose();

    protected override void UpdateAnimation()
    {
        if (!animateProgress) return;
        var elapsed = (float)(Clock.Now - animationStartTime);
        // During the delay elapsed is negative and the share stays 0. With delay 0.5 and duration
        // 0.2, the share is 0.5 at 0.6 after the start.
        var share = Math.Clamp(elapsed / animationDuration, 0, 1);
        m_ProgressFillRing.Amount = m_FillAnimationCurve.At(share) * mProgress;
        if (elapsed > 0) IconFadedOut(animateIconFaded);
        Tick?.Rect.Scale = new Vector2(m_TickAnimationCurve.At(share));
        // Tested after drawing, so the frame that passes the end still draws share 1.
        animateProgress = elapsed <= animationDuration;
    }

    /// <summary>The mark that the topic has earned, if any.</summary>
    private SceneObject? Tick => mProgress >= 1 ? m_TickGraphic : mProgress > PassedAbove ? m_OutlineTickGraphic : null;
}
