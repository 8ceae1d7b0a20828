namespace Norvi.app.ui.animation;

/// <summary>
/// Fades the graphics on its object and below, by their tints, so that their colours may change meanwhile. Until it is asked for
/// anything, they are invisible.
/// </summary>
public sealed class AlphaAnimation : Component
{
    private Graphic[]? pictures;
    private float start;
    private float target;
    private double startTime;
    private float duration = 0.5f;
    private float current;

    public Curve Curve { get; set; } = new(Easing.Out);

    private Graphic[] Pictures => pictures ??= [.. Object.FindAll<Graphic>(inactiveToo: true)];

    public float GetAlpha() => current;

    /// <summary>Fades from the present opacity to another one, unless it is on its way there already.</summary>
    public void AnimateAlpha(float alpha, float seconds = 0.5f)
    {
        duration = seconds;
        if (Pictures.Length == 0 || alpha == target) return;
        (start, target, startTime) = (current, Math.Clamp(alpha, 0, 1), Clock.FrameTime);
        if (seconds <= 0) Show(target);
    }

    public void SetAlpha(float alpha)
    {
        start = target = alpha;
        Show(alpha);
    }

    protected override void OnCreate() => Show(current);

    protected override void OnUpdate()
    {
        if (current == target) return;
        var progress = duration > 0 ? Math.Clamp((float)(Clock.FrameTime - startTime) / duration, 0, 1) : 1;
        Show(progress < 1 ? start + (target - start) * Curve.At(progress) : target);
    }

    private void Show(float alpha)
    {
        current = alpha;
        foreach (var picture in Pictures) picture.Tint = picture.Tint.WithAlpha(alpha);
    }
}
