/*
 * Grows two arcs from zero to their rounded targets and ticks while the main one moves. SetValue
 * stores the targets and the start time and sets mAnimate; from then on OnUpdate works out both
 * arcs from the elapsed time, each over its own duration. When the longer, main duration is over,
 * it clears the flag and tells of the end, first through OnStopAnimating and then through a
 * ScoreScreenAnimEvent. Calling SetValue during a run starts it again from zero. SetScoreText only
 * writes the numbers and takes no part in the animation.
 */
using System.Globalization;

namespace Norvi.app.ui;

/// <summary>The dial of the score screen: an arc for this score, a thinner one for the best, and the points in numbers.</summary>
public sealed class PercentageFillIcon : Component
{
    /// <summary>The share of a circle that a full score takes.</summary>
    public const float m_DialAngle = 0.7f;

    private const float m_MainValueAniamtionDuration = 1.7f;
    private const float m_SecondaryValueAniamtionDuration = 0.6f;
    private const float TickStep = 0.01f;
    /// <summary>
    /// Least seconds between two ticks. Over the 1.7 seconds of the main arc this allows some 56
    /// ticks, fewer than the hundred steps of a full score.
    /// </summary>
    private const float TickGap = 0.03f;

    private float m_PrimaryTargetValue;
    private float m_SecondaryTargetValue;
    private double m_AnimationStartTime;
    private bool mAnimate;
    /// <summary>
    /// The value at the last tick, not at the last frame, so that small growths add up until they
    /// pass TickStep.
    /// </summary>
    private float mPreviousValue;
    private double mTimeLastPlayed;

    [Part(Optional = true)] private readonly Ring? m_PrimaryRingFillSprite = null;
    [Part(Optional = true)] private readonly Ring? m_SecondaryRingFillSprite = null;
    [Part] private readonly Label scoreValueLabel = null!;
    [Part] private readonly Label scoreTotalLabel = null!;
    [Part] private readonly Label pointsLabel = null!;

    /// <summary>The arcs have come to rest.</summary>
    public event Action? OnStopAnimating;

    /// <summary>
    /// Turns the elapsed share of a duration into the share of the target to show. The arcs rest at
    /// what it gives for 1.
    /// </summary>
    public Curve m_AnimationCurve { get; set; } = new(Easing.Out);

    /// <summary>What the arcs show now, from 0 to 1.</summary>
    public float m_PrimaryCurrentValue { get; private set; }

    public float m_SecondaryCurrentValue { get; private set; }

    private AudioSource? mAudioSource => Get<AudioSource>();

    /// <summary>Has both arcs grow from nothing to their values, in whole percents.</summary>
    public void SetValue(float zPrimaryValue, float zSecondaryValue)
    {
        m_PrimaryTargetValue = InPercents(zPrimaryValue);
        m_SecondaryTargetValue = InPercents(zSecondaryValue);
        (m_AnimationStartTime, mAnimate, mPreviousValue) = (Clock.Now, true, 0);
        Show(0, 0);
        pointsLabel.Text = GUIDictionaryKeys.PhraseKey_Points.Translate();
    }

    public void SetScoreText(int zScore, int zOutOfScore)
    {
        scoreValueLabel.Text = zScore.ToString(CultureInfo.InvariantCulture);
        scoreTotalLabel.Text = zOutOfScore.ToString(CultureInfo.InvariantCulture);
    }

    protected override void OnCreate() => Show(0, 0);

    protected override void OnUpdate()
    {
        if (!mAnimate) return;
        var elapsed = (float)(Clock.Now - m_AnimationStartTime);
        // The clamp holds the second arc at its end from 0.6 seconds on, while the main one still
        // grows. It also makes the last frame land on the end of the curve, since drawing comes
        // before the check for the end.
        Show(
            m_PrimaryTargetValue * m_AnimationCurve.At(Math.Clamp(elapsed / m_MainValueAniamtionDuration, 0, 1)),
            m_SecondaryTargetValue * m_AnimationCurve.At(Math.Clamp(elapsed / m_SecondaryValueAniamtionDuration, 0, 1)));
        Tick();
        if (elapsed <= m_MainValueAniamtionDuration) return;
        // Cleared before anyone is told, so that a handler may call SetValue and its new run is
        // kept.
        mAnimate = false;
        Guard.Tell(OnStopAnimating, handler => handler(), Origin(nameof(OnStopAnimating)));
        EventQueue.SendEvent(new ScoreScreenAnimEvent(ScoreScreenAnimEvent.AnimationType.ScoreFillComplete));
    }

    /// <summary>
    /// 0.876 becomes 0.88, and 1.2 becomes 1. NaN, as from a score of 0 out of 0, has to be caught
    /// first because Clamp would let it through.
    /// </summary>
    private static float InPercents(float value) => float.IsNaN(value) ? 0 : Math.Clamp(MathF.Round(value * 100) / 100, 0, 1);

    private void Show(float primary, float secondary)
    {
        (m_PrimaryCurrentValue, m_SecondaryCurrentValue) = (primary, secondary);
        // Only the drawn amount is scaled: a value of 0.5 fills 0.35 of the circle, while
        // m_PrimaryCurrentValue stays 0.5.
        if (m_PrimaryRingFillSprite is not null) m_PrimaryRingFillSprite.Amount = primary * m_DialAngle;
        if (m_SecondaryRingFillSprite is not null) m_SecondaryRingFillSprite.Amount = secondary * m_DialAngle;
    }

    /// <summary>The further the arc has grown, the higher and softer it ticks.</summary>
    private void Tick()
    {
        var value = m_PrimaryCurrentValue;
        if (value - mPreviousValue <= TickStep || Clock.FrameTime - mTimeLastPlayed <= TickGap) return;
        (mPreviousValue, mTimeLastPlayed) = (value, Clock.FrameTime);
        // From a volume of 0.7 and a pitch of 0.4 near zero to 0.2 and 1 at a full score.
        mAudioSource?.Play(volume: 0.7f - 0.5f * value, pitch: 0.4f + 0.6f * value);
    }
}
