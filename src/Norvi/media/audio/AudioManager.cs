using static Norvi.app.audio.MuteSwitchDetectorPlugin;

namespace Norvi.app.audio;

/// <summary>The application's sound: everything it plays, and the learner's recordings.</summary>
public sealed class AudioManager : Component, IInitializedComponent
{
    private static readonly PerRun<Single> State = new();

    public static AudioManager Instance =>
        State.Value.Manager ?? throw new InvalidOperationException("There is no audio manager yet.");

    public AudioPlaybackController PlaybackController { get; private set; } = null!;

    public AudioRecordingController RecordingController { get; private set; } = null!;

    public ICoroutineContext Context { get; private set; } = null!;

    public void Initialize(ICoroutineScheduler scheduler)
    {
        State.Value.Manager = this;
        Context = scheduler;
        PlaybackController = Object.Add<AudioPlaybackController>();
        RecordingController = Object.Add<AudioRecordingController>();
        RecordingController.Initialize();

        var playback = new AudioStateBalance(PlaybackController);
        var recording = new AudioStateBalance(RecordingController.RecordingActive);
        var switchSession = OnBalancedOutputAction(recording);
        playback.AudioStateEvent += switchSession;
        recording.AudioStateEvent += switchSession;
    }

    /// <summary>
    /// Plays a sound of the interface and lets it go. Without a manager, in scenes that show a part of the application, all is
    /// silent.
    /// </summary>
    public static void PlayInterfaceSound(string name) =>
        State.Value.Manager?.PlaybackController.PlayAudioFromResources(name).RunWithoutAwait();

    /// <summary>Sets the device up for playback.</summary>
    public void SetupAudio()
    {
        Sound.WarmUp();
        InitSession(SessionCategory.Playback).RunWithoutAwait();
    }

    /// <summary>Done at once: on the background queue, sounds and recordings would wait behind the unpacking of a download.</summary>
    public static Task InitSession(SessionCategory category)
    {
        if (category == SessionCategory.Recording) SetupAudioSessionForRecording();
        else SetAudioSessionForPlayback();
        return Task.CompletedTask;
    }

    /// <summary>Sets the device up for recording while a recording goes on, else for playback.</summary>
    internal static AudioEvent OnBalancedOutputAction(AudioStateBalance recording) => async _ =>
    {
        var wanted = recording.IsBalanced ? SessionCategory.Playback : SessionCategory.Recording;
        if (AudioSessionCategory == wanted) return;
        await InitSession(wanted);
        PlatformDebug.StrippedWarning($"Audio session category updated: {AudioSessionCategory}");
    };

    private sealed class Single
    {
        public AudioManager? Manager;
    }
}
