using System.Numerics;

namespace Norvi.app.activities.browse;

/// <summary>Lets the large medal grow onto the screen and shrink away. Without a size it is out of the scene.</summary>
public sealed class AchievementMedalViewer : Component
{
    private readonly Curve curve = new(Easing.Out);
    private float currentScale;
    private float startScale;
    private float targetScale;
    private float duration;
    private double startTime;

    [Part] private readonly RectTransform m_Container = null!;

    /// <summary>On its way to this scale already, it only takes the new duration.</summary>
    public void AnimateMedal(float scale, float seconds)
    {
        duration = seconds;
        if (scale != targetScale) (startScale, targetScale, startTime) = (currentScale, scale, Clock.FrameTime);
    }

    protected override void OnCreate() => Show(0);

    protected override void OnUpdate()
    {
        if (currentScale == targetScale) return;
        var progress = (float)(Clock.FrameTime - startTime) / duration;
        Show(progress < 1 ? float.Lerp(startScale, targetScale, curve.At(progress)) : targetScale);
    }

    private void Show(float scale)
    {
        m_Container.Scale = new Vector2(currentScale = scale);
        m_Container.Object.ActiveSelf = scale > 0;
    }
}
