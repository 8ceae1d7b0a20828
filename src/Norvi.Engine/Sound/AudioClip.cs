namespace Norvi.Engine;

/// <summary>The ways in which sound comes encoded.</summary>
public enum AudioType
{
    Unknown = 0,
    Mpeg = 1,
    Wav = 2,
}

public enum AudioLoadState
{
    Unloaded,
    Loading,
    Loaded,
    Failed,
}

/// <summary>A piece of sound in memory.</summary>
public sealed class AudioClip
{
    private AudioClip() { }

    public AudioLoadState LoadState => AudioLoadState.Loaded;

    /// <summary>The clip that a file's content describes, or null when it can't be decoded. No encoding can, so far.</summary>
    public static AudioClip? Decode(byte[] content, AudioType type) => null;
}
