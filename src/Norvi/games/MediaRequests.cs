namespace Norvi.app.activities.game;

/// <param name="zAudioClip">Null when there is none.</param>
public delegate void LoadAudioCompletionCallback(AudioClip? zAudioClip);

/// <param name="zButtonIndex">The card that the picture is for.</param>
/// <param name="zPhrase">The key of the phrase.</param>
/// <param name="zTexture">Null when there is none.</param>
public delegate void LoadImageCompletionCallback(int zButtonIndex, string zPhrase, Sprite? zTexture);

/// <param name="zTexture">Null when there is none.</param>
/// <param name="zPhraseKey">The key of the phrase.</param>
public delegate void LoadPhraseImageCompletionCallback(Sprite? zTexture, string zPhraseKey);

/// <summary>Travels with the request for a recording.</summary>
/// <param name="PhraseKey">The phrase.</param>
/// <param name="ClipKey">The recording's name, which tells the voice that was asked for: by its arrival another may be chosen.</param>
/// <param name="AudioCompletionCallback">Gets the recording.</param>
internal sealed record CreateAudioState(string PhraseKey, string ClipKey, LoadAudioCompletionCallback AudioCompletionCallback);

/// <summary>Travels with the request for a picture. One of the two callbacks gets it.</summary>
internal sealed record CreateTextureState(string PhraseKey)
{
    public int ButtonIndex { get; init; }
    public LoadImageCompletionCallback? ImageCompletionCallback { get; init; }
    public LoadPhraseImageCompletionCallback? PhraseImageCompletionCallback { get; init; }

    public void Complete(Sprite? picture)
    {
        if (ImageCompletionCallback is { } callback) callback(ButtonIndex, PhraseKey, picture);
        else PhraseImageCompletionCallback?.Invoke(picture, PhraseKey);
    }
}
