namespace Norvi.app.ui;

/// <summary>Tells the game that a button has stopped showing that its sound plays. The button's clip calls it.</summary>
public sealed class PlayButtonAnimationHandler : Component, IPlayBackAnimHandler
{
    private bool isAwaited;

    public void PlayBackAnimFinished()
    {
        isAwaited = false;
        EventQueue.SendEvent(new PlayButtonAnimEvent());
    }

    /// <summary>Says whether a game waits for the event. Then it comes once, also when the button is hidden or shows no sound.</summary>
    public void SetAwaited(bool awaited)
    {
        isAwaited = awaited;
        if (Get<Animator>()?.State?.Name != IconButton.BUTTON_ANIM_OUT) EndWithoutAnimation();
    }

    protected override void OnDisable() => EndWithoutAnimation();

    private void EndWithoutAnimation()
    {
        if (!isAwaited) return;
        MainThread.Post(() =>
        {
            if (isAwaited) PlayBackAnimFinished();
        });
    }
}
