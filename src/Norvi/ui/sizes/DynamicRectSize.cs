/*
 * On each refresh, derives a height from the named length and a width from that height, and writes
 * those switched on straight to the rect.
 */
namespace Norvi.app.ui;

/// <summary>Sets its object's own size.</summary>
public sealed class DynamicRectSize : DynamicUIElement
{
    public bool m_AdjustWidth { get; set; }
    public bool m_AdjustHeight { get; set; }

    /// <summary>Width for each unit of height.</summary>
    public float m_AspectRatio { get; set; } = 1;

    public float m_ScaleFactor { get; set; } = 1;

    protected override void UpdateUI()
    {
        // A length of 40 with scale 1.5 and aspect ratio 2 gives height 60 and width 120.
        var height = m_ScaleFactor * GetDynamicValue();
        if (m_AdjustWidth) Rect.SetLength(0, m_AspectRatio * height);
        if (m_AdjustHeight) Rect.SetLength(1, height);
    }
}
