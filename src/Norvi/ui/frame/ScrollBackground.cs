using System.Numerics;

namespace Norvi.app.ui;

/// <summary>Keeps a background below a header whose height changes.</summary>
public sealed class ScrollBackground : Component
{
    [Part] public RectTransform? m_TargetRect { get; set; }
    [Part] public RectTransform? m_HeaderRect { get; set; }

    protected override void OnLateUpdate()
    {
        if (m_TargetRect is { } target && m_HeaderRect is { } header) target.OffsetMax = new Vector2(0, -header.Height);
    }
}
