using System.Globalization;

namespace Norvi.app.ui;

/// <summary>A number in a ring: right and wrong answers, phrases to come.</summary>
public sealed class IconCounter : Component
{
    private int mCount;
    private int mValue;

    [Part] private readonly Label countText = null!;
    [Part] private readonly Graphic mRingImage = null!;
    [Part] private readonly SceneObject mFillImage = null!;

    public int Count
    {
        get => mCount;
        set
        {
            mCount = value;
            countText.Text = value.ToString(CultureInfo.InvariantCulture);
            if (value != mValue) mUpdateAnimation?.Play();
            mValue = value;
        }
    }

    private ClipPlayer? mUpdateAnimation => Get<ClipPlayer>();

    /// <param name="color">Of the ring and the number.</param>
    /// <param name="zEnableFill">Whether a white disc lies behind the number.</param>
    public void SetColor(Color color, bool zEnableFill)
    {
        mRingImage.Color = countText.Color = color;
        mFillImage.ActiveSelf = zEnableFill;
    }
}
