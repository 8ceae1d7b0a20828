namespace Norvi.Engine;

/// <summary>Base of the components that place their object's children and want room for them.</summary>
public abstract class LayoutGroup : LayoutBehaviour, ILayoutElement, ILayoutController
{
    private readonly List<SceneObject> members = [];
    private Padding padding;
    private Alignment alignment;

    public Padding Padding { get => padding; set => Set(ref padding, value); }

    /// <summary>Where the children lie when they do not fill the room.</summary>
    public Alignment Alignment { get => alignment; set => Set(ref alignment, value); }

    public int LayoutPriority => 0;

    public abstract LayoutLengths Measure(int axis);

    public abstract void Arrange(int axis);

    /// <summary>Whether the group sets its children's lengths along the axis.</summary>
    internal abstract bool Controls(int axis);

    /// <summary>The children that take part, first one first.</summary>
    protected List<SceneObject> FindMembers()
    {
        members.Clear();
        foreach (var child in Object.Children.Items)
        {
            if (child.ActiveInHierarchy && !LayoutWish.IsIgnored(child)) members.Add(child);
        }
        return members;
    }

    protected float PaddingAlong(int axis) => axis == 0 ? padding.Horizontal : padding.Vertical;

    /// <summary>Left or top padding.</summary>
    protected float PaddingBefore(int axis) => axis == 0 ? padding.Left : padding.Top;

    /// <summary>The room between the paddings.</summary>
    protected float RoomAlong(int axis) => (axis == 0 ? Rect.Width : Rect.Height) - PaddingAlong(axis);

    /// <summary>The share of spare room that lies before the contents: 0 at the left or top, 1 at the right or bottom.</summary>
    protected float AlignmentAlong(int axis) => axis == 0 ? alignment.Horizontal() : alignment.FromTop();
}
