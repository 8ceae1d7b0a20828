namespace Norvi.app.ui.animation;

/// <summary>The slow rise and fall of an outline that wants to be noticed.</summary>
public sealed class Breathing : Component
{
    /// <summary>The opacity that it moves around.</summary>
    public float Middle { get; init; } = 0.2f;

    /// <summary>How far it goes up and down.</summary>
    public float Swing { get; init; } = 0.15f;

    /// <summary>Radians a second.</summary>
    public float Speed { get; init; } = 7;

    /// <summary>Where a slow wave is now, from -1 to 1. It goes in steps too small to see: each has the whole window drawn again.</summary>
    public static float Wave(float speed)
    {
        const double stepsPerSecond = 15;
        return (float)Math.Sin(speed * Math.Floor(Clock.FrameTime * stepsPerSecond) / stepsPerSecond);
    }

    protected override void OnUpdate()
    {
        if (Get<Graphic>() is not { IsActive: true } outline) return;
        outline.Tint = outline.Tint.WithAlpha(Middle + Swing * Wave(Speed));
    }
}
