namespace Norvi.app.activities.game;

// The learner's recordings. Each has a place in the game, a round say, and none outlives the game.
public abstract partial class GameActivity<T, U>
{
    private readonly Dictionary<int, string> recordingNames = [];

    /// <summary>Set once by a game in which the learner compares a recording with its model. It ends with the game.</summary>
    protected internal Comparison? Comparison { get; set; }

    private static AudioRecordingController Recorder => AudioManager.Instance.RecordingController;

    /// <summary>Takes over the recording that has just ended, with the sound that says so. The one that had its place is dropped.</summary>
    /// <returns>Whether there is a recording: without one the learner has to try again.</returns>
    protected internal bool KeepRecording(AudioButtonEvent finished, int place = 0)
    {
        AudioManager.PlayInterfaceSound(AudioPlaybackController.RecordingEnd);
        DropRecording(place);
        if (finished.AudioClipGuid is not { } name || Recorder.GetRecordedClip(name) is null) return false;
        recordingNames[place] = name;
        return true;
    }

    protected internal AudioClip? GetRecording(int place = 0) =>
        recordingNames.TryGetValue(place, out var name) ? Recorder.GetRecordedClip(name)?.RecordedClip : null;

    /// <summary>Plays a recording of the learner. Its end is reported like that of a phrase; a missing one ends as failed.</summary>
    /// <returns>Its length in seconds.</returns>
    protected float PlayRecording(eAudioType type, int place = 0)
    {
        var ended = StartReportedPlayback(type);
        var clip = GetRecording(place);
        if (clip is null) Log.Warning("No user recorded audio clip found, unable to play");
        Play(clip, AudioPlaybackController.PlaybackType.UserRecording, ended);
        return clip?.Length ?? 0;
    }

    /// <summary>Keeps the microphone open between recordings until the game is left, so that the next one begins at once.</summary>
    protected internal void KeepMicrophoneOpen()
    {
        if (!goneBack && !IsRemoved) Recorder.SetMicrophoneState(true);
    }

    public void DiscardRecordingInHand()
    {
        foreach (var button in LayoutManager.CoreLayout?.Object.FindAll<AudioButton>(inactiveToo: true) ?? []) button.Discard();
    }

    private void DropRecording(int place)
    {
        if (recordingNames.Remove(place, out var name)) Recorder.RemoveRecordedClip(name);
    }

    private void ReleaseRecordings()
    {
        Recorder.SetMicrophoneState(false);
        foreach (var place in recordingNames.Keys.ToArray()) DropRecording(place);
    }
}
