namespace Norvi.app.activities.game;

/// <summary>The base of the activities whose video stops whenever their sound does.</summary>
public abstract class VideoGameControllerActivity<TLayout, TUI> : VideoGameActivity<TLayout, TUI>
    where TLayout : GameLayout
    where TUI : class, IVideoActivityUI<TLayout>
{
    protected internal override void StopCurrentPlayback()
    {
        base.StopCurrentPlayback();
        ActivityUI?.PauseVideo();
    }
}
