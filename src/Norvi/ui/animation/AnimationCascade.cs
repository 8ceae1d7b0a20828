/*
 * Holds the object's clip still at start, then waits for UIFinishedUpdatingEvent to set a start
 * time and a delay from the object's height on screen. OnUpdate plays the clip once that delay has
 * passed and disables the component.
 */
namespace Norvi.app.ui.animation;

/// <summary>Starts the clip on its object once the screen shows: the lower the object lies, the later.</summary>
public sealed class AnimationCascade : Component
{
    private const float LongestWait = 0.2f;

    private IDisposableEventRegister? eventRegistry;
    private double mTimeStarted;
    private float mCascadeTime;
    private bool mCanPlay;

    protected override void OnStart()
    {
        Get<ClipPlayer>()?.Stop();
        eventRegistry = EventQueue.CreateEventRegistry();
        eventRegistry.RegisterEventHandler<UIFinishedUpdatingEvent>(_ =>
        {
            var height = Scene.Root.Rect.WorldRect.Height;
            (mCanPlay, mTimeStarted) = (true, Clock.FrameTime);
            // With a root 1000 high, an object at Y 750 waits 0.05 seconds and one at Y 0 the full
            // 0.2.
            mCascadeTime = LongestWait * (height - Rect.WorldPosition.Y) / height;
        });
    }

    protected override void OnUpdate()
    {
        if (!mCanPlay || Clock.FrameTime - mTimeStarted <= mCascadeTime) return;
        Get<ClipPlayer>()?.Play();
        Enabled = false;
    }

    protected override void OnDestroy() => eventRegistry?.Dispose();
}
