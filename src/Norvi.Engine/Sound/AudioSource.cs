namespace Norvi.Engine;

/// <summary>Plays one clip at a time. Every playback ends: with its clip, when stopped, or with the source's object.</summary>
public sealed class AudioSource : Component
{
    private AudioClip? clip;
    private Voice? voice;
    private bool endIsDue;
    private float volume = 1;
    private float pitch = 1;

    /// <summary>For whoever tells sources apart.</summary>
    public string Name { get; set; } = "";

    /// <summary>The sound to play. Another one stops the present playback.</summary>
    public AudioClip? Clip
    {
        get => clip;
        set
        {
            if (clip == value) return;
            Stop();
            clip = value;
        }
    }

    /// <summary>The group whose volume holds for this source too.</summary>
    public MixerGroup? Output { get; set; }

    /// <summary>From 0 to 1.</summary>
    public float Volume { get => volume; set => volume = Level.Clean(value); }

    /// <summary>How much quicker, and so higher, the clip plays: 2 is an octave up.</summary>
    public float Pitch { get => pitch; set => pitch = float.IsFinite(value) ? Math.Clamp(value, 0.01f, 100) : 1; }

    public bool Loop { get; set; }

    /// <summary>The playback goes on unheard.</summary>
    public bool Mute { get; set; }

    /// <summary>Seconds of the clip that have been played.</summary>
    public float Time
    {
        get => (voice as ClipVoice)?.Time ?? 0;
        set => (voice as ClipVoice)?.MoveTo(value);
    }

    /// <summary>True from <see cref="Play"/> to the frame in which the clip's end is known. False while paused.</summary>
    public bool IsPlaying => voice is { Paused: false };

    /// <summary>
    /// The source has fallen silent because its playback ran out or was stopped. Raised on the main thread, never inside the call
    /// that started or stopped it.
    /// </summary>
    public event Action? Ended;

    /// <summary>Plays the clip from its beginning.</summary>
    public void Play() => PlayDelayed(0);

    /// <summary>Plays the clip after a time. The source counts as playing at once.</summary>
    public void PlayDelayed(float seconds)
    {
        Stop();
        if (!IsActive || clip is null || (clip.LoadState != AudioLoadState.Loading && clip.SampleCount == 0))
        {
            TellEndedSoon();
            return;
        }
        voice = new ClipVoice(this, clip, seconds);
        Sound.Start(voice);
    }

    /// <summary>Holds the playback where it is.</summary>
    public void Pause()
    {
        if (voice is not null) voice.Paused = true;
    }

    /// <summary>Goes on after <see cref="Pause"/>.</summary>
    public void Resume()
    {
        if (voice is not null) voice.Paused = false;
    }

    public void Stop()
    {
        if (voice is null) return;
        voice.Stopped = true;
        voice = null;
        TellEndedSoon();
    }

    protected override void OnDisable() => Stop();

    /// <summary>How loud it is in the mix.</summary>
    internal float Gain => Mute ? 0 : volume * (Output?.Volume ?? 1);

    /// <summary>Plays a stream from where it stands.</summary>
    internal void Play(SoundStream stream)
    {
        Stop();
        voice = new StreamVoice(this, stream);
        Sound.Start(voice);
    }

    /// <summary>The clip has run out.</summary>
    internal void End(Voice ended)
    {
        if (voice != ended) return;
        voice = null;
        if (!endIsDue) TellEnded();
    }

    private void TellEndedSoon()
    {
        if (endIsDue) return;
        endIsDue = true;
        MainThread.Post(TellEnded);
    }

    private void TellEnded()
    {
        endIsDue = false;
        if (voice is null) Guard.Tell(Ended, handler => handler(), nameof(AudioSource));
    }
}
