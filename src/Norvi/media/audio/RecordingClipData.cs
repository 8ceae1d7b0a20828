namespace Norvi.app.audio;

/// <summary>One recording of the learner.</summary>
public sealed class RecordingClipData(string micName, string clipName, AudioClip recordedClip)
{
    /// <summary>The first sample to keep.</summary>
    public long StartSample { get; set; }

    public string MicName { get; } = micName;
    public string ClipName { get; } = clipName;
    public AudioClip RecordedClip { get; private set; } = recordedClip;

    /// <summary>Seconds from the first sample to keep to the last that there is by now.</summary>
    public double Length => (RecordedClip.SampleCount - StartSample) / (double)RecordedClip.Frequency;

    /// <summary>Keeps what lies from <see cref="StartSample"/> up to the final sample, and one sample at least.</summary>
    public void TrimAudioClip(int finalSample)
    {
        var whole = RecordedClip;
        var first = (int)Math.Clamp(StartSample, 0, whole.SampleCount);
        var kept = new float[Math.Max(1, Math.Min(finalSample, whole.SampleCount) - first) * whole.Channels];
        if (first < whole.SampleCount) whole.Samples.Slice(first * whole.Channels, kept.Length).CopyTo(kept);
        RecordedClip = new AudioClip(whole.Name, kept, whole.Channels, whole.Frequency);
    }
}
