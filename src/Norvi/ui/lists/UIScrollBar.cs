namespace Norvi.app.ui;

/// <summary>A scroll bar that can move its view smoothly. Under a finger it only shows where the view is, and only while that moves.</summary>
public sealed class UIScrollBar : ScrollBar
{
    private const float SCROLL_BAR_WIDTH_TOUCH = 18;
    private const float SCROLL_BAR_WIDTH_DESKTOP = 25;
    private const float FadeShare = 0.3f;

    private float previousScrollValue;
    private bool animateScroll;
    private float scrollStart;
    private float scrollTarget;
    private float scrollAnimationDuration = 0.7f;
    private double animationStartTime;
    private Curve scrollAnimationCurve = new(Easing.InOut);

    private static bool IsHandHeld => DeviceClassManager.DeviceSpecifier.IsHandHeld;

    /// <summary>Moves to a value along a curve. A drag of the bar or a turn of the wheel ends it.</summary>
    public void ScrollToPosition(float target, float duration, Curve curve)
    {
        (animateScroll, scrollStart, scrollTarget, scrollAnimationDuration, scrollAnimationCurve) = (duration > 0, Value, target, duration, curve);
        animationStartTime = Clock.Now;
        if (duration <= 0) Value = target;
    }

    /// <summary>The learner scrolls, so nothing else does.</summary>
    public void UserIsScrolling() => animateScroll = false;

    public void InitialiseScrollBar()
    {
        Interactable = !IsHandHeld;
        Rect.SetLength(Upright ? 0 : 1, IsHandHeld ? SCROLL_BAR_WIDTH_TOUCH : SCROLL_BAR_WIDTH_DESKTOP);
    }

    public override void OnPointerDown(PointerEvent e)
    {
        UserIsScrolling();
        base.OnPointerDown(e);
    }

    public override void OnDrag(PointerEvent e)
    {
        UserIsScrolling();
        base.OnDrag(e);
    }

    protected override void OnUpdate()
    {
        if (IsHandHeld) FadeHandle();
        else Interactable = Size < 1;
        if (!animateScroll) return;
        var progress = (float)(Clock.Now - animationStartTime) / scrollAnimationDuration;
        animateScroll = progress < 1;
        Value = animateScroll ? scrollStart + (scrollTarget - scrollStart) * scrollAnimationCurve.At(progress) : scrollTarget;
    }

    private void FadeHandle()
    {
        var speed = Math.Clamp(Math.Abs(previousScrollValue - Value) * 1000 - 0.8f, 0, 1);
        previousScrollValue = Value;
        if (Handle?.Get<Graphic>() is { } handle) handle.Tint = Color.Lerp(handle.Tint, Color.White.WithAlpha(speed), FadeShare);
    }
}
