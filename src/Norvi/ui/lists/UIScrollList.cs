using System.Numerics;

namespace Norvi.app.ui;

/// <summary>Rows below each other, which scroll when there are more than fit.</summary>
public sealed class UIScrollList : Component
{
    [Part] private readonly SceneObject m_ListContainer = null!;

    [Part] public UIScrollRect m_ScrollRect { get; private set; } = null!;

    /// <summary>Whether a finger can't pull rows that all fit.</summary>
    public bool m_DisableScrollIfFits { get; init; }

    /// <summary>The parent of the rows.</summary>
    public SceneObject Content => m_ListContainer;

    public SceneObject ListContainer => m_ListContainer;

    /// <summary>Makes the object the last row.</summary>
    public void AddListElement(SceneObject row)
    {
        row.SetParent(m_ListContainer);
        row.Rect.Scale = Vector2.One;
    }

    /// <summary>Takes all rows out. They live on unseen, for whoever made them to use again or to destroy.</summary>
    public void ClearListElement() => GameObjectUtils.DetachChildren(m_ListContainer);

    /// <summary>Shows the top, and stays there.</summary>
    public void ResetScroll()
    {
        m_ScrollRect.InterruptScrollBar();
        m_ScrollRect.StopMovement();
        m_ScrollRect.Position = Vector2.UnitY;
    }

    protected override void OnCreate() => m_ScrollRect.DisableScrollIfFits = m_DisableScrollIfFits;
}
