namespace Norvi.app.assetmanagement;

// The names of the members are written into requests, keys and the names of files and folders.

public enum eAudioFormat
{
    unknown = 0,
    mp3 = 1,
    ogg = 2,
}

public enum eVideoFormat
{
    unknown = 0,
    mp4 = 1,
    ogv = 2,
    webm = 3,
}

/// <summary>The recorded voice.</summary>
public enum eAudioGender
{
    unknown = 0,
    female = 1,
    male = 2,
}

/// <summary>The two bundles of a topic: what all languages share, and the sound or video of one.</summary>
public enum eBundleType
{
    unknown = 0,
    common = 1,
    language = 2,
}

/// <summary>The clips that a video activity plays.</summary>
public enum eVideoClipType
{
    unknown = 0,
    phrase = 1,
    dialogue = 2,
    both = 3,
}
