namespace Norvi.Engine;

/// <summary>One playback as the mixing thread sees it.</summary>
internal abstract class Voice(AudioSource source)
{
    /// <summary>Moments over which a volume changes: a leap would be heard as a click.</summary>
    protected const int FadeLength = 256;

    public volatile bool Paused;
    public volatile bool Stopped;

    public AudioSource Source => source;

    /// <summary>Adds the next stretch of this sound to what the others play; false when nothing more will come.</summary>
    public abstract bool Mix(Span<float> target);
}
