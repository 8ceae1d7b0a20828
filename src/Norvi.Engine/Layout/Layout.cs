namespace Norvi.Engine;

/// <summary>Keeps sizes and places right: works on what is dirty, widths before heights, until nothing is.</summary>
public static class Layout
{
    private static readonly PerRun<LayoutQueue> State = new();

    /// <summary>Something that the layout of this object or its parents depends on has changed.</summary>
    public static void MarkDirty(SceneObject changed) => State.Value.MarkDirty(changed);

    /// <summary>Lays the object and everything below it out now, for callers that need its size within this frame.</summary>
    public static void RebuildNow(SceneObject root) => State.Value.RebuildNow(root);

    /// <summary>The object's place changed; its size may have.</summary>
    internal static void NoteMoved(SceneObject moved) => State.Value.NoteMoved(moved);

    internal static void Run() => State.Value.Run();
}
