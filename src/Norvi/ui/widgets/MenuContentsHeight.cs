namespace Norvi.app.ui;

/// <summary>Measures how high the children of its object are together, in units.</summary>
public sealed class MenuContentsHeight : Component
{
    public float m_ContentsHeight { get; private set; }

    protected override void OnUpdate()
    {
        if (Object.Children.Count == 0) return;
        m_ContentsHeight = (Object.Children[0].Rect.WorldRect.Top - Object.Children[^1].Rect.WorldRect.Y) / Canvas.Scale;
    }
}
