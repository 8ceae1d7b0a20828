namespace Norvi.app.audio;

/// <summary>The learner's recordings, as games and the record button see them.</summary>
public sealed class AudioRecordingController : Component
{
    private const int UsualMaxLength = 20;

    private MicrophoneTarget microphoneHandler = null!;
    private bool shouldRunContinuously;

    public bool CurrentlyRecording => microphoneHandler.CurrentlyRecording;

    /// <inheritdoc cref="MicrophoneTarget.MaxLengthExceeded"/>
    public bool MaxLengthExceed => microphoneHandler.MaxLengthExceeded;

    /// <summary>Tells when a recording begins and ends.</summary>
    public IAudioActive RecordingActive => microphoneHandler;

    /// <summary>Whether the sound that announces a recording is cut off its beginning.</summary>
    public bool DoOffsetStart => microphoneHandler.OffsetStart;

    /// <summary>How many recordings are held in memory.</summary>
    internal int RecordingCount => microphoneHandler.RecordingCache.Count;

    public void Initialize()
    {
        microphoneHandler = CreatePlatformMicrophoneTarget();
        microphoneHandler.End += OnRecordingEnd;
        microphoneHandler.MaxLength = UsualMaxLength;
    }

    public void SetMaxRecordingLength(int seconds) => microphoneHandler.MaxLength = seconds;

    /// <summary>Lets a recording last as long as the learner may need for a phrase of this length.</summary>
    public void SetAdjustedRecordingLength(float seconds) => SetMaxRecordingLength((int)Math.Ceiling(2 * seconds) + 3);

    /// <summary>Keeps the microphone open between recordings, or no longer.</summary>
    public void SetMicrophoneState(bool continuously)
    {
        if (shouldRunContinuously == continuously) return;
        shouldRunContinuously = continuously;
        if (continuously) microphoneHandler.StartContinuousMicrophone();
        else microphoneHandler.StopContinuousMicrophone();
    }

    public Task<MicrophoneTarget.RecordingAttempt> GetRecordingSession(string clipName) =>
        GetRecordingSession(microphoneHandler.DefaultMicName, clipName);

    public Task<MicrophoneTarget.RecordingAttempt> GetRecordingSession(string? microphoneName, string clipName) =>
        microphoneHandler.GetRecordingSession(microphoneName, clipName);

    /// <summary>The recording of this name, or null.</summary>
    public RecordingClipData? GetRecordedClip(string clipName) => microphoneHandler.GetRecordedClip(clipName);

    public void RemoveRecordedClip(string clipName) => microphoneHandler.RemoveRecordedClip(clipName);

    /// <summary>Whether the microphone may be used, and works.</summary>
    /// <param name="testMic">Whether a short capture finds that out; without it, it is taken to work.</param>
    public async Task<bool> AuthorizeMicrophone(bool testMic)
    {
        await AuthorizeMic(testMic);
        return microphoneHandler is { MicReady: true, MicAuthorised: true };
    }

    public Task AuthorizeMic(bool testMic) => microphoneHandler.AuthorizeMicrophone(testMic);

    /// <summary>Frees the device for a recording, and answers whether there can be one. A dialog tells of a missing microphone.</summary>
    public async Task<bool> CheckAndAuthoriseMic(bool testMic)
    {
        microphoneHandler.StopContinuousMicrophone();
        return CheckMicAvailable(false, null) || (await AuthorizeMicrophone(testMic) && CheckMicAvailable(true, null));
    }

    /// <inheritdoc cref="MicrophoneTarget.CheckMicAvailable"/>
    public bool CheckMicAvailable(bool triggerNotification, ModalDismissCallback? dismissCallback) =>
        microphoneHandler.CheckMicAvailable(triggerNotification, dismissCallback);

    private static StandardMicrophoneTarget CreatePlatformMicrophoneTarget() => new();

    private Task OnRecordingEnd(AudioEventStatus status)
    {
        if (shouldRunContinuously) microphoneHandler.StartContinuousMicrophone();
        return Task.CompletedTask;
    }
}
