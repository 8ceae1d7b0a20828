/*
 * Signals handlers that playback has finished, without saying which sound.
 */
namespace Norvi.app.events.audio;

public sealed class AudioPlaybackFinishedEvent : QueuedEvent
{
    public override string ToString() => "[AudioPlaybackFinishedEvent]";
}
