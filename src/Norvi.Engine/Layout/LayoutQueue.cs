namespace Norvi.Engine;

/// <summary>The dirty objects of the run.</summary>
internal sealed class LayoutQueue
{
    public void MarkDirty(SceneObject changed) => Scene.Repaint();

    public void RebuildNow(SceneObject root) { }

    public void NoteMoved(SceneObject moved) { }

    public void Run() { }
}
