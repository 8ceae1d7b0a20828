namespace Norvi.app.ui;

/// <summary>A scroll view that behaves like the device it is on: it runs on and bounces under a finger, and stands still under a mouse.</summary>
public sealed class UIScrollRect : ScrollView
{
    private const float SCROLLBAR_DECELERATION_TOUCH = 0.4f;
    private const float SCROLLBAR_DECELERATION_DESKTOP = 0;
    private const float SCROLLBAR_ELASTICITY_TOUCH = 0.15f;
    private const float SCROLLBAR_ELASTICITY_DESKTOP = 0.1f;
    private const float SCROLLBAR_SENSITIVITY_TOUCH = 20;
    private const float SCROLLBAR_SENSITIVITY_DESKTOP = 40;

    /// <summary>Whether contents that fit stay where they are when they are pulled.</summary>
    public bool DisableScrollIfFits { get; set; }

    public bool GotVerticalUIScrollBar => verticalUIScrollBar is not null;

    public bool GotHorizontalUIScrollBar => horizontalUIScrollBar is not null;

    private UIScrollBar? verticalUIScrollBar => VerticalBar as UIScrollBar;

    private UIScrollBar? horizontalUIScrollBar => HorizontalBar as UIScrollBar;

    private static bool IsHandHeld => DeviceClassManager.DeviceSpecifier.IsHandHeld;

    /// <summary>Ends what the bars are moving to.</summary>
    public void InterruptScrollBar()
    {
        verticalUIScrollBar?.UserIsScrolling();
        horizontalUIScrollBar?.UserIsScrolling();
    }

    public override void OnScroll(PointerEvent e)
    {
        InterruptScrollBar();
        base.OnScroll(e);
    }

    /// <summary>A click with the mouse is no wish to stop.</summary>
    public override void OnDragPossible(PointerEvent e)
    {
        if (!IsHandHeld) return;
        InterruptScrollBar();
        base.OnDragPossible(e);
    }

    public override void OnBeginDrag(PointerEvent e)
    {
        InterruptScrollBar();
        base.OnBeginDrag(e);
    }

    protected override void OnStart()
    {
        verticalUIScrollBar?.InitialiseScrollBar();
        horizontalUIScrollBar?.InitialiseScrollBar();
    }

    protected override void OnUpdate()
    {
        var isHandHeld = IsHandHeld;
        Inertia = isHandHeld;
        Movement = isHandHeld && !(DisableScrollIfFits && !Overflows) ? ScrollMovement.Elastic : ScrollMovement.Clamped;
        Elasticity = isHandHeld ? SCROLLBAR_ELASTICITY_TOUCH : SCROLLBAR_ELASTICITY_DESKTOP;
        Deceleration = isHandHeld ? SCROLLBAR_DECELERATION_TOUCH : SCROLLBAR_DECELERATION_DESKTOP;
        WheelStep = isHandHeld ? SCROLLBAR_SENSITIVITY_TOUCH : SCROLLBAR_SENSITIVITY_DESKTOP;
    }
}
