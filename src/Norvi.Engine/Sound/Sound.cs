namespace Norvi.Engine;

/// <summary>The one way out for everything that sounds.</summary>
public static class Sound
{
    /// <summary>Samples a second that are played.</summary>
    public const int Frequency = SoundMixer.Frequency;

    private static readonly PerRun<SoundOutput> State = new();

    /// <summary>There is no loudspeaker, or none that works: sounds pass, and nobody hears them.</summary>
    public static bool IsUnheard
    {
        get => State.Value.IsUnheard;
        internal set => State.Value.IsUnheard = value;
    }

    /// <summary>Keeps what is played from now on, until the recording is disposed.</summary>
    public static SoundRecording Record() => State.Value.Record();

    /// <summary>Opens the output device in the background, so that the first sound comes at once.</summary>
    public static void WarmUp() => _ = State.Value;

    internal static void Start(Voice voice) => State.Value.Start(voice);

    internal static void BeginFrame()
    {
        if (State.Exists) State.Value.BeginFrame();
    }
}
