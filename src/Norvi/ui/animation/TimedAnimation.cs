namespace Norvi.app.ui.animation;

/// <summary>Base of motions that follow a curve once, from the moment the screen shows.</summary>
public abstract class TimedAnimation : Component
{
    private IDisposableEventRegister? eventRegistry;
    private float mAnimationDuration;
    private float mAnimationStartDelay;
    private double mAnimationStartTime;
    private bool mAnimate;
    private bool mAnimationPrimed;

    public Curve mAnimationCurve { get; set; } = new(Easing.Out);

    /// <summary>The motion begins after the next refresh of the interface and the delay.</summary>
    public void InitialiseAnimation(float duration, float delay) =>
        (mAnimationDuration, mAnimationStartDelay, mAnimationPrimed) = (duration, delay, true);

    /// <summary>Shows the value that the curve has now.</summary>
    protected abstract void UpdateAnimation(float value);

    protected override void OnStart()
    {
        eventRegistry = EventQueue.CreateEventRegistry();
        eventRegistry.RegisterEventHandler<UIFinishedUpdatingEvent>(_ =>
        {
            if (!mAnimationPrimed) return;
            (mAnimate, mAnimationPrimed, mAnimationStartTime) = (true, false, Clock.Now + mAnimationStartDelay);
        });
    }

    protected override void OnUpdate()
    {
        if (!mAnimate) return;
        var elapsed = (float)(Clock.Now - mAnimationStartTime);
        mAnimate = elapsed <= mAnimationDuration;
        UpdateAnimation(mAnimationCurve.At(mAnimationDuration > 0 ? Math.Clamp(elapsed / mAnimationDuration, 0, 1) : elapsed < 0 ? 0 : 1));
    }

    protected override void OnDestroy() => eventRegistry?.Dispose();
}
