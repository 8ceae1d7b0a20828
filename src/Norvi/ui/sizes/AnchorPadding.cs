using System.Numerics;

namespace Norvi.app.ui;

/// <summary>Makes its object a box in the middle of its parent, with some room around.</summary>
public sealed class AnchorPadding : Component
{
    private const float m_IconPadding = 0.9f;

    protected override void OnStart()
    {
        Rect.Stretch();
        (Rect.AnchorMin, Rect.AnchorMax) = (new Vector2(1 - m_IconPadding), new Vector2(m_IconPadding));
    }
}
