/*
 * Shifts an object's anchors along two fading sine waves until a set time is over, then puts them
 * back. A trigger stores the start time, and mostly also a duration and magnitudes; each update
 * turns the elapsed share into a strength and that into a shift. A new trigger replaces a shake
 * that is still running.
 */
using System.Numerics;

namespace Norvi.app.ui;

/// <summary>Shakes its object, which fills its parent, for a moment.</summary>
public sealed class CameraShakeEffects : Component
{
    private const float mHorizontalShakeFreq = 2;
    private const float mVerticalShakeFreq = 1;

    private float mEffectDuration = 1.2f;
    private float mHorizontalShakeMagnitude = 0.03f;
    private float mVerticalShakeMagnitude = 0.005f;
    private double mAnimationStartTime;
    private bool isShaking;

    /// <summary>How strong the shake still is, over its time.</summary>
    public Curve mFalloff { get; set; } = new(new CurveKey(0, 1), new CurveKey(1, 0, Easing.Out));

    /// <summary>
    /// Keeps the duration and magnitudes that were set last, at first 1.2, 0.03 and 0.005.
    /// </summary>
    public void TriggerShakeEffect() => (mAnimationStartTime, isShaking) = (Clock.Now, true);

    /// <param name="duration">Seconds.</param>
    /// <param name="horizontalMagnitude">In widths of the parent.</param>
    /// <param name="verticalMagnitude">In heights of the parent.</param>
    public void TriggerShakeEffect(float duration, float horizontalMagnitude, float verticalMagnitude)
    {
        mEffectDuration = duration;
        (mHorizontalShakeMagnitude, mVerticalShakeMagnitude) = (horizontalMagnitude, verticalMagnitude);
        TriggerShakeEffect();
    }

    public void TriggerConfettiShakeEffect() => TriggerShakeEffect(0.8f, 0.04f, 0.01f);

    public void TriggerFireworkSmallShakeEffect() => TriggerShakeEffect(0.7f, 0.005f, 0.0005f);

    public void TriggerFireworkMediumShakeEffect() => TriggerShakeEffect(0.9f, 0.01f, 0.001f);

    public void TriggerFireworkLargeShakeEffect() => TriggerShakeEffect(1.1f, 0.02f, 0.01f);

    public void CancelShake()
    {
        TriggerShakeEffect(0, 0, 0);
        ComeToRest();
    }

    protected override void OnUpdate()
    {
        if (!isShaking) return;
        var elapsed = Clock.Now - mAnimationStartTime;
        // A duration of 0 ends here, before anything is divided by it.
        if (elapsed >= mEffectDuration)
        {
            ComeToRest();
            return;
        }
        var strength = mFalloff.At((float)elapsed / mEffectDuration);
        // Strength also scales the sine's argument, so the fading itself drives the swings: around
        // Clock.Now = 100, a fall from 1 to 0 takes the horizontal argument from about 200 to 0,
        // some 32 swings.
        MoveBy(new Vector2(
            strength * mHorizontalShakeMagnitude * (float)Math.Sin(strength * mHorizontalShakeFreq * Clock.Now),
            strength * mVerticalShakeMagnitude * (float)Math.Sin(strength * mVerticalShakeFreq * Clock.Now)));
    }

    /// <summary>
    /// Otherwise an object disabled in mid-shake would be left displaced.
    /// </summary>
    protected override void OnDisable() => ComeToRest();

    private void ComeToRest()
    {
        isShaking = false;
        MoveBy(Vector2.Zero);
    }

    /// <summary>
    /// Both anchors move by the same share, so the size stays the parent's: 0.04 across is 40 units
    /// in a width of 1000.
    /// </summary>
    private void MoveBy(Vector2 shares)
    {
        (Rect.AnchorMin, Rect.AnchorMax) = (shares, Vector2.One + shares);
        (Rect.OffsetMin, Rect.OffsetMax) = (Vector2.Zero, Vector2.Zero);
    }
}
