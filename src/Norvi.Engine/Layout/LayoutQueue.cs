namespace Norvi.Engine;

/// <summary>
/// The objects whose layout is out of date. A pass starts at the topmost object that a change can matter to and sets all
/// widths below it before any height is asked for, so that a wrapped text knows its lines.
/// </summary>
internal sealed class LayoutQueue
{
    private const int MostRounds = 8;

    private readonly List<SceneObject> roots = [];
    private List<SceneObject> dirty = [];
    private List<SceneObject> dirtyNext = [];
    private List<RectTransform> resized = [];
    private List<RectTransform> resizedNext = [];
    private int pass;

    /// <summary>Counts the arrangements: lengths that were measured for one do not hold in the next, which may begin with other widths.</summary>
    private int measuring;
    private bool arranging;

    public void MarkDirty(SceneObject changed)
    {
        if (!changed.ActiveInHierarchy) return;
        var node = changed.Rect.Node;
        if (node.IsDirty) return;
        node.IsDirty = true;
        dirty.Add(changed);
    }

    public void NoteResized(RectTransform rect)
    {
        if (rect.Node.IsResized) return;
        rect.Node.IsResized = true;
        resized.Add(rect);
    }

    public void Run()
    {
        for (var round = 0; ; round++)
        {
            if (resized.Count > 0) TellResized();
            if (dirty.Count == 0 && resized.Count == 0) return;
            if (round == MostRounds)
            {
                GiveUp();
                return;
            }
            if (dirty.Count > 0) ArrangeDirty();
        }
    }

    public void RebuildNow(SceneObject root)
    {
        if (!root.ActiveInHierarchy) return;
        pass++;
        Arrange(root, everything: true);
    }

    public LayoutLengths Measure(SceneObject item, int axis)
    {
        if (!arranging) measuring++;
        ref var known = ref item.Rect.Node.Measured(axis);
        if (known.Measuring == measuring) return known.Lengths;
        var lengths = LayoutWish.Of(item, axis);
        known.Measuring = measuring;
        known.Lengths = lengths;
        return lengths;
    }

    /// <summary>The topmost object whose layout the change can alter: groups ask their children, and their parents ask them.</summary>
    private static SceneObject RootOf(SceneObject changed)
    {
        var root = changed;
        while (root.Parent is { } parent && HasController(parent)) root = parent;
        return root;
    }

    private static bool HasController(SceneObject item)
    {
        for (var index = 0; index < item.Components.Count; index++)
        {
            if (item.Components[index] is ILayoutController && item.Components[index].IsActive) return true;
        }
        return false;
    }

    private static int DepthOf(SceneObject item)
    {
        var depth = 0;
        for (var level = item.Parent; level is not null; level = level.Parent) depth++;
        return depth;
    }

    /// <summary>Tells components whose object has another size now, and has contents arranged that the layout has not set itself.</summary>
    private void TellResized()
    {
        (resized, resizedNext) = (resizedNext, resized);
        foreach (var rect in resizedNext)
        {
            var (node, item) = (rect.Node, rect.Object);
            node.IsResized = false;
            // A sleeping object comes back into the queue when it wakes.
            if (!item.ActiveInHierarchy) continue;
            var size = rect.Size;
            if (size != node.ArrangedSize)
            {
                node.ArrangedSize = size;
                if (HasController(item) || (item.Parent is { } parent && HasController(parent))) MarkDirty(item);
            }
            if (size == node.ToldSize) continue;
            node.ToldSize = size;
            for (var index = 0; index < item.Components.Count; index++) item.Components[index].TellRectChanged();
        }
        resizedNext.Clear();
    }

    private void ArrangeDirty()
    {
        pass++;
        (dirty, dirtyNext) = (dirtyNext, dirty);
        foreach (var changed in dirtyNext)
        {
            changed.Rect.Node.IsDirty = false;
            if (changed.ActiveInHierarchy) roots.Add(RootOf(changed));
        }
        dirtyNext.Clear();
        // From the top, because an outer object may resize an inner one.
        if (roots.Count > 1) roots.Sort((a, b) => DepthOf(a).CompareTo(DepthOf(b)));
        foreach (var root in roots)
        {
            var node = root.Rect.Node;
            if (node.WidthPass != pass || node.HeightPass != pass) Arrange(root, everything: false);
        }
        roots.Clear();
    }

    /// <param name="root">Where to begin.</param>
    /// <param name="everything">
    /// Looks also below objects that arrange nothing and have kept their size. In a frame, what is dirty there has its own turn.
    /// </param>
    private void Arrange(SceneObject root, bool everything)
    {
        var wasArranging = arranging;
        arranging = true;
        measuring++;
        ArrangeWidths(root, everything);
        ArrangeHeights(root);
        arranging = wasArranging;
    }

    private void ArrangeWidths(SceneObject item, bool everything)
    {
        var controlled = Control(item, 0);
        var node = item.Rect.Node;
        var width = item.Rect.Width;
        if (!controlled && !everything && width == node.ArrangedSize.X) return;
        node.ArrangedSize = node.ArrangedSize with { X = width };
        node.WidthPass = pass;
        for (var index = 0; index < item.Children.Count; index++)
        {
            if (item.Children[index].ActiveInHierarchy) ArrangeWidths(item.Children[index], everything);
        }
    }

    private void ArrangeHeights(SceneObject item)
    {
        var controlled = Control(item, 1);
        var node = item.Rect.Node;
        var height = item.Rect.Height;
        // A new width may give contents another height.
        if (!controlled && height == node.ArrangedSize.Y && node.WidthPass != pass) return;
        node.ArrangedSize = node.ArrangedSize with { Y = height };
        node.HeightPass = pass;
        for (var index = 0; index < item.Children.Count; index++)
        {
            if (item.Children[index].ActiveInHierarchy) ArrangeHeights(item.Children[index]);
        }
    }

    /// <summary>Runs the object's controllers; those that size it first, then those that fill it.</summary>
    private static bool Control(SceneObject item, int axis)
    {
        var components = item.Components;
        if (!HasController(item)) return false;
        for (var index = 0; index < components.Count; index++)
        {
            if (components[index] is LayoutFitter) Arrange(components[index], axis);
        }
        for (var index = 0; index < components.Count; index++)
        {
            if (components[index] is not LayoutFitter) Arrange(components[index], axis);
        }
        return true;
    }

    private static void Arrange(Component component, int axis)
    {
        if (component is not ILayoutController controller || !component.IsActive) return;
        try
        {
            controller.Arrange(axis);
        }
        catch (Exception fault)
        {
            Log.Exception(fault, $"{component.Object.Name}.{component.GetType().Name}.Arrange");
        }
    }

    /// <summary>Leaves everything as it is now: a layout that never settles must not cost every frame to come.</summary>
    private void GiveUp()
    {
        var names = dirty.Concat(resized.Select(rect => rect.Object)).Select(item => item.Name).Distinct().Take(10);
        Log.Warning($"The layout does not settle: {string.Join(", ", names)}.");
        foreach (var item in dirty) item.Rect.Node.IsDirty = false;
        dirty.Clear();
        foreach (var rect in resized)
        {
            rect.Node.IsResized = false;
            rect.Node.ArrangedSize = rect.Node.ToldSize = rect.Size;
        }
        resized.Clear();
    }
}
