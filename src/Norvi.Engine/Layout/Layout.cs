namespace Norvi.Engine;

/// <summary>Keeps sizes and places right: works on what is dirty, widths before heights, until nothing is.</summary>
public static class Layout
{
    private static readonly PerRun<LayoutQueue> State = new();

    /// <summary>Something that the layout of this object or its parents depends on has changed.</summary>
    public static void MarkDirty(SceneObject changed) => State.Value.MarkDirty(changed);

    /// <summary>Lays the object and everything below it out now, for callers that need its size within this frame.</summary>
    public static void RebuildNow(SceneObject root) => State.Value.RebuildNow(root);

    /// <summary>What the object wants along the axis (0 across, 1 upwards), as its strongest components say.</summary>
    public static LayoutLengths Measure(SceneObject item, int axis) => State.Value.Measure(item, axis);

    /// <summary>The object's size may have changed.</summary>
    internal static void NoteResized(RectTransform rect) => State.Value.NoteResized(rect);

    internal static void Run() => State.Value.Run();
}
