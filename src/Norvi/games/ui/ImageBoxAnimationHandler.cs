/*
 * Turns the calls that animation clips make at their milestones into ImageBoxAnimEvents on the
 * event queue, with the index of the ImageBox on the same object.
 */
using static Norvi.app.events.game.ImageBoxAnimEvent;

namespace Norvi.app.ui;

/// <summary>Tells the game how far the motions of its card are. The clips call it.</summary>
public sealed class ImageBoxAnimationHandler : Component
{
    private ImageBox? mImageBox => Get<ImageBox>();

    /// <summary>
    /// Unlike the others, this event is sent without a card index.
    /// </summary>
    public void IntroAnimFinished() => EventQueue.SendEvent(new ImageBoxAnimEvent(eAnimEventID.IntroAnimationCompleted));

    public void DismissAnimFinished() => Tell(eAnimEventID.ExitAnimationCompleted);

    public void AudioPlaybackAnimFinished() => Tell(eAnimEventID.AudioPlaybackAnimCompleted);

    public void FlipCardUp() => Tell(eAnimEventID.FlipCardUp);

    public void FlipCardDown() => Tell(eAnimEventID.FlipCardDown);

    public void CardFlippedUp() => Tell(eAnimEventID.CardFlippedUp);

    public void CardFlippedDown() => Tell(eAnimEventID.CardFlippedDown);

    /// <summary>
    /// The index is read at the moment of sending, and is 0 where the object has no ImageBox.
    /// </summary>
    private void Tell(eAnimEventID milestone) => EventQueue.SendEvent(new ImageBoxAnimEvent(milestone, mImageBox?.ButtonIndex ?? 0));
}
