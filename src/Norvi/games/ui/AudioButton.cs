using static Norvi.app.audio.MicrophoneTarget;
using static Norvi.app.events.game.AudioButtonEvent.eButtonID;

namespace Norvi.app.ui.components;

/// <summary>
/// Records the learner's voice while it is held, is lit as long as sound is kept, and tells each step by an
/// <see cref="AudioButtonEvent"/>. A release ends nothing until half a second of sound is kept, so that a click begins a recording,
/// an impatient second one does no harm, and the next one ends it.
/// </summary>
public sealed class AudioButton : Component, IPlayBackAnimHandler
{
    /// <summary>Milliseconds after the sound that announces a recording in which its echo may still be heard.</summary>
    private const int Echo = 200;

    private RecordingAttempt? recordingAttempt;
    private string? lastRecordedClip;

    /// <summary>The screen's switch, and the button's own, which is off while it is busy. It can be pressed while both are on.</summary>
    private bool externalSwitchState = true;
    private bool internalSwitchState = true;

    /// <summary>Counts the discards: a step that began under an older number comes too late.</summary>
    private int discards;

    /// <summary>A recording has ended, and the animation that shows it has not.</summary>
    private bool isEnding;

    [Part] private readonly Image recordingIndicator = null!;

    /// <summary>A recording is in hand.</summary>
    public bool IsRecording => recordingAttempt is not null;

    private static AudioRecordingController Recorder => AudioManager.Instance.RecordingController;

    private bool IsInteractable => Alive && internalSwitchState && externalSwitchState;

    private Button? recordButton => Get<Button>();

    private Animator? recordButtonAnimator => Get<Animator>();

    public void TrySetButtonInteractable(bool active) => SetButtonInteractable(active, isInternal: false);

    public void SetButtonInteractable(bool active, bool isInternal)
    {
        if (isInternal) internalSwitchState = active;
        else externalSwitchState = active;
        if (recordButton is { } button) button.Interactable = IsInteractable;
    }

    public void OnPointerDown()
    {
        if (!IsRecording && IsInteractable) Take(Press).RunWithoutAwait();
    }

    public void OnPointerUp()
    {
        if (IsRecording && IsInteractable) Take(Release).RunWithoutAwait();
    }

    public void PlayBackAnimFinished()
    {
        if (!isEnding || !Alive) return;
        isEnding = false;
        Send(RecordingAnimFinished, null);
        SetButtonInteractable(true, isInternal: true);
    }

    /// <summary>Throws away the recording that is being made, and tells nobody.</summary>
    public void Discard()
    {
        discards++;
        isEnding = false;
        var attempt = recordingAttempt;
        recordingAttempt = null;
        attempt?.DiscardClip().RunWithoutAwait();
        if (!Alive) return;
        ShowState(IconButton.BUTTON_ANIM_IDLE, Color.White);
        SetButtonInteractable(true, isInternal: true);
    }

    public void SetRecordingIndicatorColor(Color color) => recordingIndicator.Color = color.WithAlpha(recordingIndicator.Color.A);

    protected override void OnEnable()
    {
        if (IsRecording) recordButtonAnimator?.SetTrigger(IconButton.BUTTON_ANIM_IN);
    }

    protected override void OnDisable() => EndWithoutAnimation();

    protected override void OnDestroy() => Discard();

    private static void Send(AudioButtonEvent.eButtonID step, string? clipName) => EventQueue.SendEvent(new AudioButtonEvent(clipName, step));

    /// <summary>The button is busy until the step says otherwise. Whatever goes wrong in it costs only this recording.</summary>
    /// <param name="step">After each wait it asks its argument whether it was discarded meanwhile.</param>
    private async Task Take(Func<Func<bool>, Task> step)
    {
        var number = discards;
        SetButtonInteractable(false, isInternal: true);
        try
        {
            await step(IsGone);
        }
        catch (Exception fault)
        {
            Log.Exception(fault, Origin(step.Method.Name));
            if (!IsGone()) Cancel();
        }

        bool IsGone() => number != discards || !Alive;
    }

    private async Task Press(Func<bool> isGone)
    {
        var attempt = await InitializeRecording(isGone);
        if (isGone())
        {
            attempt?.DiscardClip().RunWithoutAwait();
            return;
        }
        recordingAttempt = attempt;
        var hasStarted = attempt is not null && await attempt.TryStartRecording();
        if (isGone()) return;
        if (hasStarted) await Record(attempt!, isGone);
        else Refuse();
    }

    private async Task<RecordingAttempt?> InitializeRecording(Func<bool> isGone)
    {
        if (!await Recorder.CheckAndAuthoriseMic(false) || isGone()) return null;
        Send(RecordingPressed, lastRecordedClip);
        return await Recorder.GetRecordingSession(Guid.NewGuid().ToString());
    }

    private async Task Record(RecordingAttempt attempt, Func<bool> isGone)
    {
        var announcement = AudioManager.Instance.PlaybackController.PlayAudioFromResources(AudioPlaybackController.RecordingStart);
        if (Recorder.DoOffsetStart) await LeaveOut(announcement, attempt);
        if (isGone()) return;
        if (Recorder.MaxLengthExceed)
        {
            // Unplugged before there was anything to keep.
            Refuse();
            return;
        }
        Send(RecordingStarted, lastRecordedClip);
        lastRecordedClip = attempt.ClipName;
        if (isGone()) return;
        ShowState(IconButton.BUTTON_ANIM_IN, ColourSwitcher.CurrentColor);
        SetButtonInteractable(true, isInternal: true);
        await Timeout(attempt);
    }

    /// <summary>Has the recording begin after the sound that announces it, and with it the light and the video that guides the learner.</summary>
    private static async Task LeaveOut(Task announcement, RecordingAttempt attempt)
    {
        await announcement;
        await TaskUtility.Delay(Echo);
        if (Recorder.GetRecordedClip(attempt.ClipName) is { } clip) clip.StartSample = Microphone.GetPosition(clip.MicName);
    }

    private async Task Timeout(RecordingAttempt attempt)
    {
        while (recordingAttempt == attempt && Recorder.CurrentlyRecording)
        {
            if (Recorder.MaxLengthExceed) OnPointerUp();
            await Frame.Next;
        }
    }

    private async Task Release(Func<bool> isGone)
    {
        var attempt = recordingAttempt!;
        var hasEnded = await attempt.TryStopRecording();
        if (isGone()) return;
        if (hasEnded) Finish(attempt);
        else if (Recorder.CurrentlyRecording) SetButtonInteractable(true, isInternal: true);
        else Refuse();
    }

    private void Finish(RecordingAttempt attempt)
    {
        (recordingAttempt, isEnding) = (null, true);
        ShowState(IconButton.BUTTON_ANIM_OUT, Color.White);
        Send(RecordingFinished, attempt.ClipName);
        if (recordButtonAnimator?.State?.Name != IconButton.BUTTON_ANIM_OUT) EndWithoutAnimation();
        // A microphone that was unplugged has cut the recording short: the learner is told why.
        Recorder.CheckMicAvailable(true, null);
    }

    /// <summary>The screen waits for the end of the animation, also when there is none to see.</summary>
    private void EndWithoutAnimation()
    {
        if (isEnding) MainThread.Post(PlayBackAnimFinished);
    }

    private void Refuse()
    {
        Cancel();
        // Nothing can be pressed beneath a dialog: one that shows now is the recording controller's, and says the same.
        if (ModalManager.IsDisplayingModal) return;
        ModalManager.SendNotificationModalRequest(
            GUIDictionaryKeys.PhraseKey_MicErrorTitle, GUIDictionaryKeys.PhraseKey_NoMicFound, false, null, eModalIcon.Exclamation)
            .RunWithoutAwait();
    }

    private void Cancel()
    {
        Discard();
        Send(RecordingCancelled, lastRecordedClip);
    }

    private void ShowState(string animation, Color indicator)
    {
        SetRecordingIndicatorColor(indicator);
        if (recordButtonAnimator is { IsActive: true } animator) animator.SetTrigger(animation);
    }
}
