/*
 * On each refresh, turns one named length into the gap and the four side paddings of the LineGroup
 * on its object, and leaves alone whichever of the two is switched off.
 */
namespace Norvi.app.ui;

/// <summary>Sets the spacing and the padding of the row or column on its object.</summary>
public sealed class DynamicButtonSpacing : DynamicUIElement
{
    public bool m_AdjustSpacing { get; set; } = true;
    public bool m_AdjustPadding { get; set; } = true;
    public float m_SpacingFactor { get; set; } = 1;
    public float m_PaddingFactor { get; set; } = 1;
    public float m_TopFactor { get; set; } = 1;
    public float m_BottomFactor { get; set; } = 1;
    public float m_LeftFactor { get; set; } = 1;
    public float m_RightFactor { get; set; } = 1;

    protected override void UpdateUI()
    {
        if (Get<LineGroup>() is not { } group) return;
        var length = GetDynamicValue();
        if (m_AdjustSpacing) group.Spacing = m_SpacingFactor * length;
        if (m_AdjustPadding) group.Padding = new Padding(Side(m_LeftFactor), Side(m_RightFactor), Side(m_TopFactor), Side(m_BottomFactor));

        // A length of 8 with a padding factor of 1.5 and a side factor of 0.5 gives 6. Padding is
        // rounded to whole units, while spacing is not.
        float Side(float factor) => MathF.Round(m_PaddingFactor * length * factor);
    }
}
