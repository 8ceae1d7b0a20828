namespace Norvi.app.ui;

/// <summary>Shows the bars of a scroll view where there is a pointer to take hold of them.</summary>
public sealed class ScrollBarToggle : Component
{
    public ScrollView? mScrollRect { get; set; }

    protected override void OnEnable()
    {
        var visible = !DeviceClassManager.DeviceSpecifier.IsHandHeld;
        foreach (var bar in (ScrollBar?[])[mScrollRect?.VerticalBar, mScrollRect?.HorizontalBar])
        {
            if (bar is not null) bar.Object.ActiveSelf = visible;
        }
    }
}
