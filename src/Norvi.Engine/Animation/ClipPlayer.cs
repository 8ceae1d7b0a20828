namespace Norvi.Engine;

/// <summary>Plays one clip when asked: for motions that need no <see cref="StateMachine"/>.</summary>
public sealed class ClipPlayer : Component
{
    private ClipRun? run;
    private double time;

    public required AnimationClip Clip { get; init; }

    /// <summary>Whether it begins by itself when its object becomes active.</summary>
    public bool PlaysAtOnce { get; init; }

    public bool IsPlaying => run is { Finished: false };

    /// <summary>Plays the clip from its beginning. Does nothing while the object is inactive.</summary>
    public void Play()
    {
        Stop();
        if (!IsActive) return;
        time = Clock.FrameTime;
        run = new ClipRun(Clip, Object);
    }

    /// <summary>Stays where the motion is; events that have not come yet do not come.</summary>
    public void Stop()
    {
        if (run is not null) run.Ended = true;
        run = null;
    }

    protected override void OnEnable()
    {
        if (PlaysAtOnce) Play();
    }

    protected override void OnUpdate()
    {
        var seconds = Clock.FrameTime - time;
        time = Clock.FrameTime;
        run?.Advance(seconds);
    }

    protected override void OnDisable() => Stop();
}
