namespace Norvi.app.audio;

/// <summary>One recording of the learner.</summary>
public sealed class RecordingClipData(string micName, string clipName, AudioClip recordedClip)
{
    /// <summary>The first sample to keep.</summary>
    public long StartSample { get; set; }

    public string MicName { get; } = micName;
    public string ClipName { get; } = clipName;
    public AudioClip RecordedClip { get; } = recordedClip;
}
