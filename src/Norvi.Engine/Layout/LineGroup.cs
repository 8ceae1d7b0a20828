namespace Norvi.Engine;

/// <summary>
/// Base of the groups that put their children into one line. Along it a child gets its minimum plus the share of the way to
/// its preferred length that there is room for; what is over then goes to flexible children.
/// </summary>
public abstract class LineGroup : LayoutGroup
{
    private readonly int line;
    private float spacing;
    private bool controlWidth = true;
    private bool controlHeight = true;
    private bool expandWidth;
    private bool expandHeight;
    private bool reverse;

    /// <param name="line">The axis that the children follow each other along.</param>
    private protected LineGroup(int line) => this.line = line;

    /// <summary>Room between two children.</summary>
    public float Spacing { get => spacing; set => Set(ref spacing, value); }

    /// <summary>Whether the group sets the widths of its children. Else they keep theirs and are only placed.</summary>
    public bool ControlWidth { get => controlWidth; set => Set(ref controlWidth, value); }

    public bool ControlHeight { get => controlHeight; set => Set(ref controlHeight, value); }

    /// <summary>
    /// Whether every child takes part in sharing out spare width, flexible or not. That is a matter between the group and its
    /// children: the group itself does not become flexible by it.
    /// </summary>
    public bool ExpandWidth { get => expandWidth; set => Set(ref expandWidth, value); }

    public bool ExpandHeight { get => expandHeight; set => Set(ref expandHeight, value); }

    /// <summary>Puts the last child first.</summary>
    public bool Reverse { get => reverse; set => Set(ref reverse, value); }

    public override LayoutLengths Measure(int axis)
    {
        var children = FindMembers();
        var sum = axis == line ? SumOf(children, expand: false) : LargestOf(children, axis);
        var around = PaddingAlong(axis);
        return new LayoutLengths(sum.Min + around, sum.Preferred + around, sum.Flexible);
    }

    public override void Arrange(int axis)
    {
        var children = FindMembers();
        if (axis == line) ArrangeAlong(children);
        else ArrangeAcross(children, axis);
    }

    internal override bool Controls(int axis) => axis == 0 ? controlWidth : controlHeight;

    private bool Expands(int axis) => axis == 0 ? expandWidth : expandHeight;

    private void ArrangeAlong(List<SceneObject> children)
    {
        var room = RoomAlong(line);
        var expand = Expands(line);
        var sum = SumOf(children, expand);
        var spare = room - sum.Preferred;
        var grown = sum.Preferred > sum.Min ? Math.Clamp((room - sum.Min) / (sum.Preferred - sum.Min), 0, 1) : 1;
        var shared = spare > 0 && sum.Flexible > 0 ? spare / sum.Flexible : 0;
        var place = PaddingBefore(line);
        if (spare > 0 && sum.Flexible == 0) place += spare * AlignmentAlong(line);

        for (var index = 0; index < children.Count; index++)
        {
            var child = children[reverse ? children.Count - 1 - index : index];
            var wish = WishOf(child, line, expand);
            var slot = wish.Min + (wish.Preferred - wish.Min) * grown + wish.Flexible * shared;
            Put(child, line, place, slot, Controls(line) ? slot : wish.Preferred);
            place += slot + spacing;
        }
    }

    private void ArrangeAcross(List<SceneObject> children, int axis)
    {
        var room = RoomAlong(axis);
        foreach (var child in children)
        {
            var wish = WishOf(child, axis, Expands(axis));
            var length = wish.Preferred;
            if (Controls(axis)) length = Math.Max(wish.Min, wish.Flexible > 0 ? room : Math.Min(room, wish.Preferred));
            Put(child, axis, PaddingBefore(axis), room, length);
        }
    }

    /// <summary>Places the child in its slot as the alignment says; it may be shorter or longer.</summary>
    private void Put(SceneObject child, int axis, float place, float slot, float length) =>
        child.Rect.SetInset(axis, place + (slot - length) * AlignmentAlong(axis), length);

    private LayoutLengths WishOf(SceneObject child, int axis, bool expand)
    {
        LayoutLengths wish;
        if (Controls(axis))
        {
            wish = Layout.Measure(child, axis);
        }
        else
        {
            var own = LayoutWish.OwnLength(child, axis);
            wish = new LayoutLengths(own, own, 0);
        }
        return expand ? wish with { Flexible = Math.Max(1, wish.Flexible) } : wish;
    }

    private LayoutLengths SumOf(List<SceneObject> children, bool expand)
    {
        var gaps = Math.Max(0, children.Count - 1) * spacing;
        float min = gaps, preferred = gaps, flexible = 0;
        foreach (var child in children)
        {
            var wish = WishOf(child, line, expand);
            min += wish.Min;
            preferred += wish.Preferred;
            flexible += wish.Flexible;
        }
        return new LayoutLengths(min, preferred, flexible);
    }

    private LayoutLengths LargestOf(List<SceneObject> children, int axis)
    {
        float min = 0, preferred = 0, flexible = 0;
        foreach (var child in children)
        {
            var wish = WishOf(child, axis, expand: false);
            min = Math.Max(min, wish.Min);
            preferred = Math.Max(preferred, wish.Preferred);
            flexible = Math.Max(flexible, wish.Flexible);
        }
        return new LayoutLengths(min, preferred, flexible);
    }
}

/// <summary>Puts the children side by side, from the left.</summary>
public sealed class HorizontalGroup() : LineGroup(0);

/// <summary>Puts the children below each other, from the top.</summary>
public sealed class VerticalGroup() : LineGroup(1);
