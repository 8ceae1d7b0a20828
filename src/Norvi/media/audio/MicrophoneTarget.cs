namespace Norvi.app.audio;

/// <summary>The microphone. There is none so far, so it never becomes active.</summary>
public sealed class MicrophoneTarget : IAudioActive
{
    public event AudioEvent? Start { add { } remove { } }
    public event AudioEvent? End { add { } remove { } }

    /// <summary>One recording that can be started. Without a microphone it can't.</summary>
    public sealed class RecordingAttempt(string microphoneName, string clipName)
    {
        public string MicrophoneName { get; } = microphoneName;
        public string ClipName { get; } = clipName;

        public Task<bool> TryStartRecording() => Task.FromResult(false);

        public Task<bool> TryStopRecording() => Task.FromResult(false);

        public Task DiscardClip() => Task.CompletedTask;
    }
}
