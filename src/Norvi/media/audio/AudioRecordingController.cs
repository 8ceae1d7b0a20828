using Norvi.app.ui;

namespace Norvi.app.audio;

/// <summary>The learner's recordings. So far no microphone is found, and nothing is ever recorded.</summary>
public sealed class AudioRecordingController : Component
{
    private readonly MicrophoneTarget microphoneHandler = new();

    public bool CurrentlyRecording => false;

    /// <summary>Whether the recording has lasted longer than it may.</summary>
    public bool MaxLengthExceed => false;

    /// <summary>Tells when a recording begins and ends.</summary>
    public IAudioActive RecordingActive => microphoneHandler;

    /// <summary>Whether the sound that announces a recording is cut off its beginning.</summary>
    public bool DoOffsetStart => true;

    public void Initialize() { }

    public void SetMaxRecordingLength(int seconds) { }

    /// <summary>Lets a recording last as long as the learner may need for a phrase of this length.</summary>
    public void SetAdjustedRecordingLength(float seconds) { }

    /// <summary>Keeps the microphone open between recordings, or no longer.</summary>
    public void SetMicrophoneState(bool continuously) { }

    public Task<MicrophoneTarget.RecordingAttempt> GetRecordingSession(string clipName) => GetRecordingSession("", clipName);

    public Task<MicrophoneTarget.RecordingAttempt> GetRecordingSession(string microphoneName, string clipName) =>
        Task.FromResult(new MicrophoneTarget.RecordingAttempt(microphoneName, clipName));

    /// <summary>The recording of this name, or null.</summary>
    public RecordingClipData? GetRecordedClip(string clipName) => null;

    public void RemoveRecordedClip(string clipName) { }

    /// <summary>Whether the microphone may be used, and works.</summary>
    public Task<bool> AuthorizeMicrophone(bool testMic) => Task.FromResult(false);

    public Task<bool> CheckAndAuthoriseMic(bool testMic) => Task.FromResult(false);

    public bool CheckMicAvailable(bool triggerNotification, ModalDismissCallback? dismissCallback) => false;
}
