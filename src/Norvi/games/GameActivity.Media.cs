namespace Norvi.app.activities.game;

// The pictures and recordings of a game. What it plays drives it: each playback that is not overtaken by another reports its end,
// also when there was nothing to hear.
public abstract partial class GameActivity<T, U>
{
    /// <summary>Counts what was played and stopped: a recording or an end that belongs to an older number comes too late.</summary>
    private int playbackNumber;

    /// <summary>What the game is playing.</summary>
    protected eAudioType audioType { get; private set; }

    protected internal Dictionary<string, Sprite> loadedImageDictionary { get; } = [];

    /// <summary>By the names of the recordings, which tell the voices apart.</summary>
    protected Dictionary<string, AudioClip> loadedAudioClipDictionary { get; } = [];

    /// <summary>What was played last has ended: the game goes on.</summary>
    protected virtual void AudioPlaybackCompletionCallback(AudioCompletionState state) =>
        Log.Warning($"{GetType().Name} does not implement AudioPlaybackCompletionCallback");

    protected internal virtual void StopCurrentPlayback()
    {
        playbackNumber++;
        topicLoader?.Cancel();
        AudioManager.Instance.PlaybackController.StopPhraseAndRecordingPlayback();
        audioType = eAudioType.Undefined;
        Comparison?.PlaybackStopped();
    }

    /// <summary>Ends what is playing. What is given to the result is played, unless something else has been started by then.</summary>
    protected LoadAudioCompletionCallback StartPlayback(eAudioType type)
    {
        StopCurrentPlayback();
        audioType = type;
        var number = playbackNumber;
        return clip =>
        {
            if (number == playbackNumber) PlayPhraseOnLoadCompletion(clip);
        };
    }

    /// <summary>Plays a phrase. Its end is reported later, never inside this call.</summary>
    /// <param name="clip">Null when there is none, which ends at once.</param>
    protected void PlayPhraseOnLoadCompletion(AudioClip? clip)
    {
        if (goneBack) return;
        if (clip is not null) AudioManager.Instance.RecordingController.SetAdjustedRecordingLength(clip.Length);
        Play(clip, AudioPlaybackController.PlaybackType.Phrase, EndOfPresentPlayback());
    }

    /// <summary>Ends what is playing, for a playback of another kind. The result takes its end, and drops one that comes too late.</summary>
    protected Action<AudioCompletionState> StartReportedPlayback(eAudioType type)
    {
        StopCurrentPlayback();
        audioType = type;
        return EndOfPresentPlayback();
    }

    /// <summary>
    /// Plays the sound of the learner's own mark, also when the sounds of the interface are off. Its end is reported as that of a
    /// <see cref="eAudioType.CorrectAnswer"/> or <see cref="eAudioType.WrongAnswer"/>.
    /// </summary>
    protected internal void PlaySelfMark(bool isGood)
    {
        var ended = StartReportedPlayback(isGood ? eAudioType.CorrectAnswer : eAudioType.WrongAnswer);
        var sound = isGood ? AudioPlaybackController.SelfMarkCorrect : AudioPlaybackController.SelfMarkIncorrect;
        Follow(AudioManager.Instance.PlaybackController.PlayAudioFromResources(sound, AudioPlaybackController.PlaybackType.General), ended)
            .RunWithoutAwait();
    }

    /// <summary>Whether either voice has said it.</summary>
    protected bool HasRecording(string key)
    {
        if (topicLoader is not { } loader) return false;
        using var voice = new VoiceOfPhrase(loader, key);
        return loader.Exists<AudioClip>(key);
    }

    protected void UnloadAudio()
    {
        foreach (var key in loadedAudioClipDictionary.Keys.ToArray()) UnloadAudio(key);
    }

    protected void UnloadAudio(string clipKey)
    {
        if (loadedAudioClipDictionary.Remove(clipKey, out var clip)) topicLoader?.Destroy(clip);
    }

    private static async Task Follow(Task<AudioCompletionState> playback, Action<AudioCompletionState> ended) => ended(await playback);

    private void Play(AudioClip? clip, AudioPlaybackController.PlaybackType channel, Action<AudioCompletionState> ended)
    {
        if (clip is null || goneBack) ended(AudioCompletionState.Failed);
        else Follow(AudioManager.Instance.PlaybackController.PlayAudioClip(clip, channel), ended).RunWithoutAwait();
    }

    private Action<AudioCompletionState> EndOfPresentPlayback()
    {
        var number = playbackNumber;
        return state => ReportEnd(number, state).RunWithoutAwait();
    }

    private async Task ReportEnd(int number, AudioCompletionState state)
    {
        await Task.Yield();
        if (number == playbackNumber && !goneBack && Comparison?.TakeEnd() != true) AudioPlaybackCompletionCallback(state);
    }

    private void AudioClipCreated(AssetCreated<AudioClip> created)
    {
        if (IsLoaderGone(nameof(AudioClipCreated), created)) return;
        var request = created.State as CreateAudioState;
        var key = request?.PhraseKey ?? created.Key;
        if (created.Asset is { } clip) loadedAudioClipDictionary.TryAdd(request?.ClipKey ?? topicLoader!.GetAudioClipPartialKey(key), clip);
        else Log.Error($"AudioClipCreated: failed to create AudioClip '{key}': {created.Exception}");

        if (request is not null) request.AudioCompletionCallback(created.Asset);
        else Log.Error($"AudioClipCreated: no callback provided for AudioClip '{key}'");
    }

    private void TextureCreated(AssetCreated<Sprite> created)
    {
        if (IsLoaderGone(nameof(TextureCreated), created)) return;
        var request = created.State as CreateTextureState;
        var key = request?.PhraseKey ?? created.Key;
        if (created.Asset is { } picture) loadedImageDictionary.TryAdd(key, picture);
        else Log.Error($"TextureCreated: failed to create Texture2D '{key}': {created.Exception}");

        if (request is not null) request.Complete(created.Asset);
        else Log.Error($"TextureCreated: no callback provided for Texture2D '{key}'");
    }

    /// <summary>What arrives after the game has gone is released: nobody else knows of it.</summary>
    private bool IsLoaderGone<TAsset>(string step, AssetCreated<TAsset> created) where TAsset : class
    {
        if (topicLoader is not null) return false;
        Log.Warning($"{GetType().Name}.{step}: TopicLoader has been destroyed.");
        AssetManager.Instance.Destroy(created.Asset);
        return true;
    }

    private void ReleaseTopic()
    {
        if (topicLoader is not { } loader)
        {
            Log.Warning($"{GetType().Name}: the topic loader is null or has already been destroyed.");
            return;
        }
        loader.DestroyRange(loadedAudioClipDictionary.Values);
        loadedAudioClipDictionary.Clear();
        loader.DestroyRange(loadedImageDictionary.Values);
        loadedImageDictionary.Clear();
        loader.Destroy(phraseDatabase);
        phraseDatabase = null;
        loader.Destroy();
        topicLoader = null;
    }
}
