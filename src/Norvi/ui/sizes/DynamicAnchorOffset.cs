using System.Numerics;

namespace Norvi.app.ui;

/// <summary>Keeps margins of so many lengths between its object and the anchors.</summary>
public sealed class DynamicAnchorOffset : DynamicUIElement
{
    public float mLeftFactor { get; set; }
    public float mRightFactor { get; set; }
    public float mTopFactor { get; set; }
    public float mBottomFactor { get; set; }

    protected override void UpdateUI()
    {
        float padding = GetDynamicValue();
        Rect.OffsetMin = padding * new Vector2(mLeftFactor, mBottomFactor);
        Rect.OffsetMax = -padding * new Vector2(mRightFactor, mTopFactor);
    }
}
