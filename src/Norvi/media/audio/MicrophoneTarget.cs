using static Norvi.app.ui.localization.GUIDictionaryKeys;

namespace Norvi.app.audio;

/// <summary>What recording is on every platform: the permission, whether a recording goes on, and the clips that came of it.</summary>
public abstract class MicrophoneTarget : IAudioActive
{
    private readonly IMicrophoneAuthorization micAuthorization = CreatePlatformMicAuthorizer();

    public event AudioEvent? Start;
    public event AudioEvent? End;

    /// <summary>Seconds after which a capture ends by itself.</summary>
    public int MaxLength { get; set; }

    /// <summary>The answer that the permission was last given.</summary>
    public bool MicAuthorised { get; private set; }

    /// <summary>The microphone gave sound when it was last tried, or is taken to.</summary>
    public bool MicReady { get; protected set; }

    /// <summary>True from a granted session until its recording has ended in whatever way.</summary>
    public bool CurrentlyRecording { get; private set; }

    /// <summary>The capture has ended by itself: it is full, or its device is gone. The recording still waits for its stop.</summary>
    public abstract bool MaxLengthExceeded { get; }

    /// <summary>Whether the sound that announces a recording is cut off its beginning.</summary>
    public virtual bool OffsetStart => true;

    /// <summary>The device to record with; null without one, or without the permission.</summary>
    public abstract string? DefaultMicName { get; }

    public abstract bool MicAvailable { get; }

    public abstract IReadOnlyList<string> AvailableMics { get; }

    protected internal RecordingCache RecordingCache { get; } = new();

    /// <summary>Holds the device open, so that the next recording finds it awake.</summary>
    public abstract void StartContinuousMicrophone();

    public abstract void StopContinuousMicrophone();

    /// <summary>Prepares a recording. One that is refused is an attempt that does not start.</summary>
    public abstract Task<RecordingAttempt> GetRecordingSession(string? microphoneName, string clipName);

    /// <summary>Whether the recording has ended with a clip. One that is too short yet goes on.</summary>
    public abstract Task<bool> TryStopRecording(string microphoneName, string clipName);

    public abstract Task EndRecording(string microphoneName, string clipName);

    public virtual Task DiscardActiveRecording(string microphoneName, string clipName)
    {
        RecordingCache.RemoveClip(clipName);
        return SetRecordingState(false);
    }

    /// <summary>Finds out <see cref="MicReady"/>.</summary>
    public virtual Task TestMicrophoneIsReady() => Task.CompletedTask;

    public RecordingClipData? GetRecordedClip(string clipName) => RecordingCache.GetClipIfExists(clipName);

    public void RemoveRecordedClip(string clipName) => RecordingCache.RemoveClip(clipName);

    public async Task AuthorizeMicrophone(bool testMic)
    {
        MicAuthorised = await micAuthorization.Authorize();
        if (!MicAuthorised) return;
        if (testMic) await TestMicrophoneIsReady();
        else MicReady = true;
    }

    /// <param name="triggerNotification">Whether a dialog tells the learner what is in the way.</param>
    public bool CheckMicAvailable(bool triggerNotification, ModalDismissCallback? dismissCallback)
    {
        if (MicAuthorised && MicReady && MicAvailable) return true;
        if (!triggerNotification) return false;
        var dialog = MicAuthorised
            ? ModalManager.SendNotificationModalRequest(PhraseKey_MicErrorTitle, PhraseKey_NoMicFound, false, dismissCallback, eModalIcon.Exclamation)
            : ModalManager.SendMicUnauthorizedRequest(null);
        dialog.RunWithoutAwait();
        return false;
    }

    /// <summary>Tells only of a change, so that each start has one end.</summary>
    protected Task SetRecordingState(bool recording)
    {
        if (CurrentlyRecording == recording) return Task.CompletedTask;
        CurrentlyRecording = recording;
        return (recording ? Start : End)?.Invoke(AudioEventStatus.RecordingEvent) ?? Task.CompletedTask;
    }

    /// <summary>Answers a wish to stop.</summary>
    /// <param name="isCapturing">False also when the capture has stopped by itself.</param>
    /// <param name="isValid">Whether what has been captured is worth keeping.</param>
    protected async Task<bool> ShouldEndRecording(string microphoneName, string clipName, bool isCapturing, Func<bool> isValid)
    {
        if (isCapturing)
        {
            if (!isValid()) return false;
            await EndRecording(microphoneName, clipName);
            return true;
        }
        var clip = GetRecordedClip(clipName);
        // A clip whose recording ended earlier has been trimmed, and would lose its beginning a second time.
        if (CurrentlyRecording) clip?.TrimAudioClip(clip.RecordedClip.SampleCount - 1);
        await SetRecordingState(false);
        return clip is not null;
    }

    private static StandardMicrophoneAuthorization CreatePlatformMicAuthorizer() => new(RootServices.Scheduler);

    /// <summary>One prepared recording.</summary>
    public sealed class RecordingAttempt(MicrophoneTarget target, string microphoneName, string clipName, Func<Task<bool>> startRecording)
    {
        public string MicrophoneName { get; } = microphoneName;
        public string ClipName { get; } = clipName;

        /// <summary>True when the first sample has been captured.</summary>
        public Task<bool> TryStartRecording() => startRecording();

        /// <inheritdoc cref="MicrophoneTarget.TryStopRecording"/>
        public Task<bool> TryStopRecording() => target.TryStopRecording(MicrophoneName, ClipName);

        public Task DiscardClip() => target.DiscardActiveRecording(MicrophoneName, ClipName);
    }
}
