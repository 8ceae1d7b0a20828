namespace Norvi.app.ui.animation;

/// <summary>Fades the picture on its object. Until it is asked for anything, the picture is invisible.</summary>
public sealed class AlphaAnimation : Component
{
    private float start;
    private float target;
    private double startTime;
    private float duration = 0.5f;
    private float current;

    public Curve Curve { get; set; } = new(Easing.Out);

    private Graphic? Picture => Get<Graphic>();

    public float GetAlpha() => current;

    /// <summary>Fades from the picture's present opacity to another one, unless it is on its way there already.</summary>
    public void AnimateAlpha(float alpha, float seconds = 0.5f)
    {
        duration = seconds;
        if (Picture is not { } picture || alpha == target) return;
        (start, target, startTime) = (picture.Color.A, Math.Clamp(alpha, 0, 1), Clock.FrameTime);
    }

    public void SetAlpha(float alpha)
    {
        start = target = alpha;
        Show(alpha);
    }

    protected override void OnUpdate()
    {
        var progress = duration > 0 ? Math.Clamp((float)(Clock.FrameTime - startTime) / duration, 0, 1) : 1;
        Show(progress < 1 ? start + (target - start) * Curve.At(progress) : target);
    }

    private void Show(float alpha)
    {
        current = alpha;
        if (Picture is { } picture) picture.Color = picture.Color.WithAlpha(alpha);
    }
}
