namespace Norvi.app.audio;

/// <summary>How a playback ended.</summary>
public enum AudioCompletionState
{
    /// <summary>It played to its end, or was told to stop.</summary>
    Completed = 0,

    /// <summary>A newer playback took its place.</summary>
    Stopped = 1,

    /// <summary>The learner has switched the sounds of the interface off.</summary>
    Muted = 2,

    Failed = 3,
}
