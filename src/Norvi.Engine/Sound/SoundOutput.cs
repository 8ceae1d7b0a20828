namespace Norvi.Engine;

/// <summary>
/// Sees to it that sound is asked for: by the output device, or by the clock while there is none. So every playback ends.
/// </summary>
internal sealed class SoundOutput : IDisposable
{
    /// <summary>A device that has asked for nothing during these seconds plays nothing either.</summary>
    private const double Patience = 0.5;

    /// <summary>Seconds that a device may take to open. Sounds wait for it, so that the first one is heard.</summary>
    private const double OpeningTime = 2;

    /// <summary>Seconds after which a new sound looks again for a missing device: one may have been plugged in.</summary>
    private const double RetryAfter = 5;

    private readonly SoundMixer mixer = new();
    private readonly List<Voice> ended = [];
    private readonly float[] unheard = new float[2_048];
    private readonly SoundDevice? device;
    private readonly double restAfter;
    private bool deviceIsWanted;
    private double openedAt;
    private double trustedUntil;
    private double lastPlayed = Clock.FrameTime;
    private double clockedTo = Clock.FrameTime;

    public SoundOutput() : this(restAfter: 30) { }

    /// <param name="restAfter">
    /// Seconds of silence after which the device is closed. An open one keeps the sound card and a core awake.
    /// </param>
    internal SoundOutput(double restAfter)
    {
        this.restAfter = restAfter;
        if (Clock.IsVirtual) return;
        device = new SoundDevice(mixer);
        OpenDevice();
    }

    /// <summary>There was no device, or none that works, when it was last opened. In a test the test says so.</summary>
    public bool IsUnheard
    {
        get => field || device is { Failed: true };
        set;
    }

    public void Start(Voice voice)
    {
        mixer.Start(voice);
        if (!deviceIsWanted || (device is { Failed: true } && Clock.Now - openedAt > RetryAfter)) OpenDevice();
    }

    public SoundRecording Record()
    {
        var recording = new SoundRecording(ended =>
        {
            if (mixer.Recording == ended) mixer.Recording = null;
        });
        mixer.Recording = recording;
        return recording;
    }

    public void BeginFrame()
    {
        if (device?.TakeAsked() == true) trustedUntil = Clock.FrameTime + Patience;
        if (device is { Failed: false } && Clock.FrameTime < trustedUntil) clockedTo = Clock.FrameTime;
        else PlayUnheard();

        mixer.TakeEnded(ended);
        foreach (var voice in ended) voice.Source.End(voice);
        ended.Clear();
        RestWhenSilent();
    }

    public void Dispose() => device?.Dispose();

    private void OpenDevice()
    {
        deviceIsWanted = true;
        openedAt = Clock.Now;
        trustedUntil = openedAt + OpeningTime;
        device?.Open();
    }

    private void RestWhenSilent()
    {
        if (mixer.IsPlaying) lastPlayed = Clock.FrameTime;
        if (!deviceIsWanted || Clock.FrameTime - lastPlayed < restAfter) return;
        deviceIsWanted = false;
        device?.Close();
    }

    private void PlayUnheard()
    {
        var due = (long)((Clock.FrameTime - clockedTo) * SoundMixer.Frequency);
        clockedTo += due / (double)SoundMixer.Frequency;
        for (; due > 0; due -= unheard.Length / 2) mixer.Mix(unheard.AsSpan(0, (int)Math.Min(unheard.Length, 2 * due)));
    }
}
