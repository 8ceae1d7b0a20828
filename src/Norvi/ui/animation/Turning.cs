namespace Norvi.app.ui.animation;

/// <summary>Turns its object clockwise for as long as it shows: a waiting spinner.</summary>
public sealed class Turning : Component
{
    public float SecondsPerTurn { get; set; } = 1;

    protected override void OnUpdate() => Rect.Rotation = (float)(-360 * (Clock.FrameTime / SecondsPerTurn % 1));
}
