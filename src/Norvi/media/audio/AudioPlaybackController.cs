namespace Norvi.app.audio;

/// <summary>
/// Plays the sounds of the interface, the phrases and the learner's recordings. Each call gives a task that completes when the
/// sound has ended in whatever way.
/// </summary>
public sealed class AudioPlaybackController : Component, IAudioActive
{
    public enum PlaybackType
    {
        General = 0,
        Phrase = 1,
        UserRecording = 2,
    }

    public const string MixerPath = "Audio/AudioMixer-Norvi";
    public const string GeneralOutputMixerGroupName = "GeneralOut";
    public const string PhraseOutputMixerGroupName = "PhraseOut";
    public const string RecordingOutputMixerGroupName = "UserOut";

    public const string Achievement = "Achievement";
    public const string ButtonBack = "ButtonBack";
    public const string ButtonOpen = "ButtonOpen";
    public const string ButtonTap = "ButtonTap";
    public const string GameCorrect = "Game-Correct";
    public const string GameEnd = "Game-End";
    public const string GameIncorrect = "Game-InCorrect";
    public const string GameMemoryTimer = "Game-MemoryTimer";
    public const string GameNextRound = "Game-NextRound";
    public const string RecordingEnd = "Recording-End";
    public const string RecordingStart = "Recording-Start-Trimmed";
    public const string SelfMarkCorrect = "SelfMark-Correct";
    public const string SelfMarkIncorrect = "SelfMark-InCorrect";
    public const string HardGameTimer = "HardGame-Timer";

    private const string SoundEffectPath = "Audio/SoundEffects/";

    private static readonly string[] SoundEffects =
    [
        Achievement, ButtonBack, ButtonOpen, ButtonTap, GameCorrect, GameEnd, GameIncorrect, GameMemoryTimer, GameNextRound,
        RecordingEnd, RecordingStart, SelfMarkCorrect, SelfMarkIncorrect, HardGameTimer,
    ];

    private readonly List<AudioSource> generalAudioSourcePool = [];
    private readonly List<AudioSource> pausedSources = [];
    private readonly Dictionary<string, AudioClip?> generalSoundEffectDictionary = [];

    /// <summary>General sources that were chosen for a sound which has not begun yet.</summary>
    private readonly HashSet<AudioSource> takenSources = [];

    private SceneObject audioSourceParent = null!;
    private AudioSource phrasePlaybackSource = null!;
    private AudioSource recordingPlaybackSource = null!;
    private bool hasToldOfSilence;

    public event AudioEvent? Start;
    public event AudioEvent? End;

    /// <summary>Whether the learner wants to hear the sounds of the interface.</summary>
    public static bool UISoundsEnabled => !UserDataManager.UserProfileData.MuteUISounds;

    /// <summary>Plays a sound of the interface, unless the learner has switched them off.</summary>
    public Task<AudioCompletionState> PlayAudioFromResources(string name) =>
        UISoundsEnabled ? PlayAudioFromResources(name, PlaybackType.General) : Task.FromResult(AudioCompletionState.Muted);

    /// <summary>Plays a shipped sound, whatever the learner's setting.</summary>
    public Task<AudioCompletionState> PlayAudioFromResources(string name, PlaybackType type) =>
        PlayAudioClip(generalSoundEffectDictionary.TryGetValue(name, out var clip) ? clip : Load(name), type);

    /// <summary>
    /// Plays a clip. A phrase ends the learner's recording that plays, and the other way round; general sounds play side by side.
    /// </summary>
    public Task<AudioCompletionState> PlayAudioClip(AudioClip? clip, PlaybackType type)
    {
        switch (type)
        {
            case PlaybackType.General:
                return GetAudioCompletion(clip, AudioEventStatus.IgnoreEvent, GetAvailableGeneralAudioSource());
            case PlaybackType.Phrase:
                Silence(recordingPlaybackSource);
                return GetAudioCompletion(clip, AudioEventStatus.EmitEvent, phrasePlaybackSource);
            case PlaybackType.UserRecording:
                Silence(phrasePlaybackSource);
                return GetAudioCompletion(clip, AudioEventStatus.EmitEvent, recordingPlaybackSource);
            default:
                Log.Warning("AudioPlaybackController: Unknown playback type");
                return Task.FromResult(AudioCompletionState.Failed);
        }
    }

    /// <summary>Tells the learner, once in a run, that this machine has nothing to hear the phrases with.</summary>
    public void TellIfUnheard()
    {
        if (hasToldOfSilence || !Sound.IsUnheard) return;
        hasToldOfSilence = true;
        ModalManager.SendNotificationModalRequest(
            GUIDictionaryKeys.PhraseKey_ErrorTitle, GUIDictionaryKeys.PhraseKey_NoSoundDevice, false, null, eModalIcon.Exclamation)
            .RunWithoutAwait();
    }

    public void StopPhraseAndRecordingPlayback()
    {
        Silence(phrasePlaybackSource);
        Silence(recordingPlaybackSource);
    }

    /// <summary>Stops a sound of the interface, also when it is paused.</summary>
    public void StopAudioFromResources(string name)
    {
        if (generalSoundEffectDictionary.GetValueOrDefault(name) is { } clip)
            generalAudioSourcePool.FindAll(source => source.Clip == clip).ForEach(Silence);
    }

    /// <summary>Stops the sounds of the interface. Those that are paused stay so until they are resumed.</summary>
    public void StopGeneralPlayback() => generalAudioSourcePool.ForEach(Silence);

    /// <summary>Holds the sounds of the interface that play now, or lets those go on that were held.</summary>
    public void PauseGeneralAudioSources(bool pause)
    {
        if (pause)
        {
            foreach (var source in generalAudioSourcePool.Where(source => source.IsPlaying))
            {
                source.Pause();
                pausedSources.Add(source);
            }
            return;
        }
        pausedSources.ForEach(source => source.Resume());
        pausedSources.Clear();
    }

    protected override void OnCreate()
    {
        audioSourceParent = new SceneObject("AudioSources");
        Object.Children.Add(audioSourceParent);
        phrasePlaybackSource = audioSourceParent.Add<AudioSource>();
        recordingPlaybackSource = audioSourceParent.Add<AudioSource>();
        LoadAndAddMixerGroup(phrasePlaybackSource, MixerPath, PhraseOutputMixerGroupName);
        LoadAndAddMixerGroup(recordingPlaybackSource, MixerPath, RecordingOutputMixerGroupName);
        foreach (var name in SoundEffects) generalSoundEffectDictionary.Add(name, Load(name));
    }

    private static AudioClip? Load(string name) => Resources.Load<AudioClip>(SoundEffectPath + name);

    private static void Silence(AudioSource source)
    {
        source.Stop();
        source.Clip = null;
    }

    private static void LoadAndAddMixerGroup(AudioSource source, string mixerPath, string groupName)
    {
        if (Resources.Load<AudioMixer>(mixerPath) is not { } mixer)
        {
            Log.Warning($"AudioPlaybackController: Can't find a mixer at : Resources/{mixerPath}, skipping");
            return;
        }
        source.Output = mixer.Groups.FirstOrDefault(group => group.Name == groupName) ?? source.Output;
        if (source.Output is null)
            Log.Warning($"AudioPlaybackController: Can't find a mixer group with the name: {groupName}, skipping");
    }

    private AudioSource GetAvailableGeneralAudioSource()
    {
        var source = generalAudioSourcePool.Find(IsFree);
        if (source is null)
        {
            source = audioSourceParent.Add<AudioSource>();
            LoadAndAddMixerGroup(source, MixerPath, GeneralOutputMixerGroupName);
            generalAudioSourcePool.Add(source);
        }
        takenSources.Add(source);
        return source;
    }

    private bool IsFree(AudioSource source) =>
        !source.IsPlaying && !pausedSources.Contains(source) && !takenSources.Contains(source);

    private Task<AudioCompletionState> GetAudioCompletion(AudioClip? clip, AudioEventStatus status, AudioSource source)
    {
        var completion = new AudioCompletion(clip);
        RunAudioToCompletion(completion, status, source).RunWithoutAwait();
        return completion.AudioCompletionTask;
    }

    /// <summary>The life of one playback. Also when something throws, nobody is left waiting and the start has its end.</summary>
    private async Task RunAudioToCompletion(AudioCompletion completion, AudioEventStatus status, AudioSource source)
    {
        try
        {
            await (Start?.Invoke(status) ?? Task.CompletedTask);
            completion.Complete(await PlayToEnd(completion.AudioClip, source));
        }
        finally
        {
            takenSources.Remove(source);
            completion.Complete(AudioCompletionState.Failed);
            await (End?.Invoke(status) ?? Task.CompletedTask);
        }
    }

    private async Task<AudioCompletionState> PlayToEnd(AudioClip? clip, AudioSource source)
    {
        source.Stop();
        source.Clip = clip;
        source.Play();
        takenSources.Remove(source);

        // The name tells whose the source is: a newer playback gives it another one.
        var key = Guid.NewGuid().ToString();
        source.Name = key;
        await TaskUtility.WaitUntil(() => source.Name != key || (!source.IsPlaying && !pausedSources.Contains(source)));
        return source.Name == key ? AudioCompletionState.Completed : AudioCompletionState.Stopped;
    }
}
