namespace Norvi.app.ui.animation;

/// <summary>Starts the clip on its object after a short while that is different each time, so that neighbours do not move as one.</summary>
public sealed class AnimationRandomiser : Component
{
    private double mTimeStarted;
    private float mRandomWaitTime;

    /// <summary>The longest wait, in seconds.</summary>
    public float m_Randomiser { get; set; } = 0.2f;

    protected override void OnStart()
    {
        Get<ClipPlayer>()?.Stop();
        (mTimeStarted, mRandomWaitTime) = (Clock.FrameTime, Dice.Between(0, m_Randomiser));
    }

    protected override void OnUpdate()
    {
        if (Clock.FrameTime - mTimeStarted <= mRandomWaitTime) return;
        Get<ClipPlayer>()?.Play();
        Enabled = false;
    }
}
