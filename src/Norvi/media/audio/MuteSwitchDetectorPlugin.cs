namespace Norvi.app.audio;

/// <summary>What the device's sound is set up for. A desktop plays and records at once, so here it is only remembered.</summary>
public static class MuteSwitchDetectorPlugin
{
    public enum SessionCategory
    {
        Playback = 0,
        Recording = 1,
    }

    private static readonly PerRun<Session> State = new();

    public static SessionCategory AudioSessionCategory { get => State.Value.Category; set => State.Value.Category = value; }

    public static void SetAudioSessionForPlayback() => AudioSessionCategory = SessionCategory.Playback;

    public static void SetupAudioSessionForRecording() => AudioSessionCategory = SessionCategory.Recording;

    /// <summary>A desktop's sound is never put to sleep, so there is nothing to wake.</summary>
    public static void Plugin_WakeAudioSession() { }

    private sealed class Session
    {
        public SessionCategory Category;
    }
}
