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

    private const double RetryAfter = 5;

    private readonly SoundMixer mixer = new();
    private readonly List<Voice> ended = [];
    private readonly float[] unheard = new float[2_048];
    private SoundDevice? device;
    private double openedAt;
    private double clockedTo = Clock.FrameTime;
    private double trustedUntil;

    public SoundOutput()
    {
        if (!Clock.IsVirtual) OpenDevice();
    }

    public void Start(Voice voice)
    {
        // One may have been plugged in meanwhile.
        if (device is { Failed: true } && Clock.Now - openedAt > RetryAfter) OpenDevice();
        mixer.Start(voice);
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
    }

    public void Dispose() => device?.Dispose();

    private void OpenDevice()
    {
        openedAt = Clock.Now;
        trustedUntil = openedAt + OpeningTime;
        device = new SoundDevice(mixer, again: device is not null);
    }

    private void PlayUnheard()
    {
        var due = (long)((Clock.FrameTime - clockedTo) * SoundMixer.Frequency);
        clockedTo += due / (double)SoundMixer.Frequency;
        for (; due > 0; due -= unheard.Length / 2) mixer.Mix(unheard.AsSpan(0, (int)Math.Min(unheard.Length, 2 * due)));
    }
}
