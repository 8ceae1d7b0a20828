namespace Norvi.app.audio;

/// <summary>The learner's recordings by name, finished ones and the one in the making. They exist in memory only.</summary>
public sealed class RecordingCache
{
    private readonly Dictionary<string, RecordingClipData> recordedClipDictionary = [];

    public int Count => recordedClipDictionary.Count;

    /// <exception cref="ArgumentException">There is a recording of this name.</exception>
    public void AddClip(string name, RecordingClipData data) => recordedClipDictionary.Add(name, data);

    public RecordingClipData? GetClipIfExists(string name) => recordedClipDictionary.GetValueOrDefault(name);

    /// <summary>Forgets the recording. Whoever still plays it hears it to its end.</summary>
    public void RemoveClip(string name) => recordedClipDictionary.Remove(name);

    /// <summary>Frees the name for a new recording.</summary>
    public void DestroyClipIfExists(string name) => RemoveClip(name);

    public void TrimClipByName(string name, int finalSample) => GetClipIfExists(name)?.TrimAudioClip(finalSample);
}
