namespace Norvi.Engine;

/// <summary>
/// Lets the learner drag the rows of a <see cref="VerticalGroup"/> on the same object to another place. The others make room
/// while the row follows the pointer; a scroll view around moves along at its ends.
/// </summary>
public class ReorderableList : Component, IBeginDrag, IDrag, IEndDrag
{
    private SceneObject? row;
    private SceneObject? gap;
    private LayoutElement? floating;
    private float grip;
    private int from;

    /// <summary>Whether rows can be moved now. While not, a drag scrolls the list.</summary>
    public bool Draggable { get; set; } = true;

    /// <summary>A row was dropped at another place: the old and the new index. It has already moved.</summary>
    public event Action<int, int>? Reordered;

    /// <summary>Whether a row is on its way.</summary>
    public bool IsDragging => row is not null;

    private bool HasRow => row is { ActiveSelf: true } && row.Parent == Object;

    public bool WantsDrag(PointerEvent e) => Draggable && RowAt(e.Hit) is not null;

    public void OnBeginDrag(PointerEvent e)
    {
        if (!Draggable || row is not null || RowAt(e.Hit) is not { } taken) return;
        row = taken;
        from = taken.SiblingIndex;
        grip = taken.Rect.Position.Y - Rect.FromWorld(e.PressPosition).Y;
        gap = MakeGap(taken);
        // The row floats above the others and is no part of their layout.
        floating = new LayoutElement { Ignore = true };
        taken.Components.Add(floating);
        taken.SiblingIndex = Object.Children.Count - 1;
    }

    public void OnDrag(PointerEvent e) => Follow();

    public void OnEndDrag(PointerEvent e)
    {
        if (HasRow && gap is not null)
        {
            var to = gap.SiblingIndex;
            PutDown(to);
            if (to != from) Guard.Tell(Reordered, handler => handler(from, to), Origin(nameof(Reordered)));
        }
        else
        {
            PutDown(from);
        }
    }

    protected override void OnLateUpdate()
    {
        if (row is null) return;
        // A row that has left the list takes its gap along. Else the list may scroll beneath a resting pointer.
        if (HasRow) Follow();
        else PutDown(from);
    }

    protected override void OnDisable() => PutDown(from);

    private void Follow()
    {
        if (row is null || gap is null || !HasRow) return;
        row.Rect.Position = row.Rect.Position with { Y = Rect.FromWorld(Pointer.Position).Y + grip };
        var middle = row.Rect.InParent.Center.Y;
        gap.SiblingIndex = Object.Children
            .Where(other => other != row && other != gap)
            .TakeWhile(other => !other.ActiveSelf || other.Rect.InParent.Center.Y > middle)
            .Count();
        Object.FindUp<ScrollView>()?.Reveal(row);
    }

    private void PutDown(int index)
    {
        var (dropped, formerGap) = (row, gap);
        row = gap = null;
        formerGap?.Destroy();
        if (dropped is not { Alive: true }) return;
        floating?.Remove();
        if (dropped.Parent == Object) dropped.SiblingIndex = index;
    }

    private SceneObject MakeGap(SceneObject taken)
    {
        var size = taken.Rect.Size;
        var made = new SceneObject("Gap")
        {
            Components = { new LayoutElement { MinHeight = size.Y, PreferredHeight = size.Y, MinWidth = 0, PreferredWidth = size.X } },
        };
        made.Rect.SizeDelta = size;
        Object.Children.Add(made);
        made.SiblingIndex = taken.SiblingIndex;
        return made;
    }

    private SceneObject? RowAt(SceneObject? hit)
    {
        while (hit is not null && hit.Parent != Object) hit = hit.Parent;
        return hit;
    }
}
