using System.Numerics;

namespace Norvi.app.activities.browse;

/// <summary>Sways a medal about all three axes, each by an amount of its own. Turned away from the eye, it looks narrower.</summary>
public sealed class MedalRandomRotation : Component
{
    private const float MostDegrees = 10;

    private Vector3 amplitudes;

    protected override void OnStart() => amplitudes = new Vector3(Draw(), Draw(), Draw());

    protected override void OnUpdate()
    {
        var degrees = amplitudes * (float)Math.Sin(Clock.FrameTime);
        Rect.Scale = new Vector2(MathF.Cos(float.DegreesToRadians(degrees.Y)), MathF.Cos(float.DegreesToRadians(degrees.X)));
        Rect.Rotation = degrees.Z;
    }

    private static float Draw() => Dice.Between(-MostDegrees, MostDegrees);
}
