using System.Diagnostics.CodeAnalysis;

namespace Norvi.app.activities.game;

// Pictures and recordings by the keys of their phrases.
public abstract partial class StandardGameActivity<T, U>
{
    /// <summary>Calls back with the recording in the present voice: at once when it is loaded, else when it arrives. Without a key nobody is called.</summary>
    public void LoadAudioFromKey(string? phrase, LoadAudioCompletionCallback completionCallback)
    {
        if (!HasKey(phrase, "AudioClip") || topicLoader is not { } loader) return;
        using var voice = new VoiceOfPhrase(loader, phrase);
        LoadInPresentVoice(loader, phrase, completionCallback);
    }

    /// <summary>Plays a phrase in the present voice. Whatever comes of it, its end is reported, unless something else is played first.</summary>
    protected void PlayPhraseAudio(string? zPhraseKey, eAudioType zAudioType)
    {
        var play = StartPlayback(zAudioType);
        LoadAudioFromKey(zPhraseKey, play);
        if (string.IsNullOrEmpty(zPhraseKey)) play(null);
    }

    /// <summary>One of the recordings that praise an answer; empty when the topic has none.</summary>
    protected string GetYesPhraseKey() => GetFeedbackKey(YES_PHRASES);

    protected string GetNoPhraseKey() => GetFeedbackKey(NO_PHRASES);

    protected void LoadImageFromPhraseKey(string? zPhrase, LoadImageCompletionCallback zCompletionCallback, int zButtonIndex) =>
        LoadImage(zPhrase, key => new CreateTextureState(key) { ButtonIndex = zButtonIndex, ImageCompletionCallback = zCompletionCallback });

    protected void LoadImageFromPhraseKey(string? zPhrase, LoadPhraseImageCompletionCallback zCompletionCallback) =>
        LoadImage(zPhrase, key => new CreateTextureState(key) { PhraseImageCompletionCallback = zCompletionCallback });

    protected void UnloadImage(Sprite? picture)
    {
        if (loadedImageDictionary.FirstOrDefault(loaded => loaded.Value == picture).Key is { } key) loadedImageDictionary.Remove(key);
        topicLoader?.Destroy(picture);
    }

    protected void UnloadImage(string phraseKey)
    {
        if (loadedImageDictionary.TryGetValue(phraseKey, out var picture)) UnloadImage(picture);
    }

    protected void UnloadImages() => RetainImagesByPhrases([]);

    /// <summary>Releases all pictures but those of the phrases.</summary>
    protected void RetainImagesByPhrases(IReadOnlyCollection<string> retainPhrases)
    {
        foreach (var key in loadedImageDictionary.Keys.Except(retainPhrases).ToArray()) UnloadImage(key);
    }

    private void LoadInPresentVoice(TopicLoader loader, string phrase, LoadAudioCompletionCallback completionCallback)
    {
        var clipKey = loader.GetAudioClipPartialKey(phrase);
        if (loadedAudioClipDictionary.TryGetValue(clipKey, out var clip))
        {
            var isPlayable = clip.LoadState != AudioLoadState.Failed;
            if (!isPlayable) Log.Error($"AudioClip not loaded for key '{phrase}' in topic {Context}, loadState = {clip.LoadState}");
            completionCallback(isPlayable ? clip : null);
        }
        else if (loader.Exists<AudioClip>(phrase))
        {
            loader.CreateAudioClip(phrase, new CreateAudioState(phrase, clipKey, completionCallback));
        }
        else
        {
            Log.Error($"AudioClip missing from loaded clip dictionary, phrase dictionary and TopicLoader for key '{phrase}' in topic {Context}");
            completionCallback(null);
        }
    }

    private void LoadImage(string? phrase, Func<string, CreateTextureState> describe)
    {
        if (!HasKey(phrase, "Texture2D") || topicLoader is not { } loader) return;
        var request = describe(phrase);
        if (loadedImageDictionary.TryGetValue(phrase, out var picture))
        {
            request.Complete(picture);
        }
        else if (phrases.Contains(phrase) && loader.Exists<Sprite>(phrase))
        {
            loader.CreateTexture(phrase, request);
        }
        else
        {
            Log.Error($"Texture2D missing from loaded image dictionary and phrase dictionary for key '{phrase}' in topic {Context}");
            request.Complete(null);
        }
    }

    private bool HasKey([NotNullWhen(true)] string? phrase, string kind)
    {
        if (!string.IsNullOrEmpty(phrase)) return true;
        Log.Error($"Phrase key is {(phrase is null ? "null" : "empty")} for loading {kind} in topic {Context?.ToString() ?? "(unknown)"}");
        return false;
    }

    /// <summary>The last recording is used only when there is no other.</summary>
    private string GetFeedbackKey(IReadOnlyList<string> keys)
    {
        var existing = keys.Where(HasRecording).ToList();
        return existing.Count == 0 ? "" : existing[Dice.Next(Math.Max(1, existing.Count - 1))];
    }
}
