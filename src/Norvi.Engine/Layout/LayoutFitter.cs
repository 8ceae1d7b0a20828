namespace Norvi.Engine;

/// <summary>Base of the components that set their own object's size. Where a group of the parent sets it, they stay out.</summary>
public abstract class LayoutFitter : LayoutBehaviour, ILayoutController
{
    /// <summary>The length that the object shall have along the axis, or null to leave it.</summary>
    public abstract float? LengthFor(int axis);

    public virtual void Arrange(int axis)
    {
        if (LengthFor(axis) is { } length && !IsSetByParent(axis)) Rect.SetLength(axis, length);
    }

    protected bool IsSetByParent(int axis)
    {
        if (Object.Parent?.Get<LayoutGroup>() is not { IsActive: true } group || LayoutWish.IsIgnored(Object)) return false;
        return group.Controls(axis);
    }
}
