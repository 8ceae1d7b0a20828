using System.Numerics;

namespace Norvi.app.activities.browse;

/// <summary>The dots between two stations of a lesson path. They grow and turn white one after the other.</summary>
public sealed class PathSegment : TimedAnimation
{
    private const float FaintScale = 0.7f;
    private const float FaintWhite = 0.35f;

    private float mProgress;
    private Panel[] m_PathSteps = [];

    /// <summary>Begins after the next refresh of the interface and the delay.</summary>
    public void AnimateProgress(float progress, float delay, float duration)
    {
        mProgress = progress;
        InitialiseAnimation(duration, delay);
    }

    protected override void OnCreate()
    {
        mAnimationCurve = new Curve(new CurveKey(0, 0), new CurveKey(1, 1));
        m_PathSteps = [.. Object.FindAll<Panel>()];
        UpdateAnimation(0);
    }

    protected override void UpdateAnimation(float value)
    {
        var faint = ColorUtil.ShiftToWhite(ColourSwitcher.CurrentColor, FaintWhite).WithAlpha(1);
        for (var index = 0; index < m_PathSteps.Length; index++)
        {
            var share = Math.Clamp(value * m_PathSteps.Length * mProgress - index, 0, 1);
            m_PathSteps[index].Color = Color.Lerp(faint, Color.White, share);
            m_PathSteps[index].Rect.Scale = new Vector2(float.Lerp(FaintScale, 1, share));
        }
    }
}
