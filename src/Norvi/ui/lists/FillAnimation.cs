using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.ui;

/// <summary>Fills its object from one side to the other in a given time, and is empty again at the end.</summary>
public sealed class FillAnimation : Component
{
    private Image m_Fill = null!;
    private double mAnimationStartTime;
    private float mAnimationDuration;

    /// <summary>Null while nothing runs.</summary>
    private CancellationToken? mCancelAnimation;

    public Sprite? m_FillSprite { get; init; }
    public FillMethod m_FillMethod { get; init; }
    public float m_InitialFillAmount { get; init; }
    public float m_FillAlpha { get; init; } = 0.5f;

    /// <summary>The token ends this run early, and no later one.</summary>
    public CancellationToken StartAnimation(float seconds)
    {
        (mAnimationStartTime, mAnimationDuration) = (Clock.Now, seconds);
        return mCancelAnimation = new CancellationToken();
    }

    public void StopAnimation()
    {
        mCancelAnimation = null;
        m_Fill.FillAmount = 0;
    }

    protected override void OnCreate()
    {
        m_Fill = Get<Image>() ?? Object.Add<Image>();
        (m_Fill.Kind, m_Fill.Sprite, m_Fill.FillMethod, m_Fill.FillAmount) = (ImageKind.Filled, m_FillSprite, m_FillMethod, m_InitialFillAmount);
        m_Fill.Tint = Color.White.WithAlpha(m_FillAlpha);
    }

    protected override void OnUpdate()
    {
        if (mCancelAnimation is null) return;
        var passed = (float)(Clock.Now - mAnimationStartTime);
        if (passed < mAnimationDuration && !mCancelAnimation.Cancelled) m_Fill.FillAmount = passed / mAnimationDuration;
        else StopAnimation();
    }
}
