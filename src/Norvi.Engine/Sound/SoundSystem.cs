using SDL;
using static SDL.SDL3;

namespace Norvi.Engine;

/// <summary>
/// The connection to the machine's sound system, which loudspeakers and microphones share. Some systems take a while to open and
/// close a device: that is done on another thread, one after another.
/// </summary>
internal sealed class SoundSystem : IDisposable
{
    private static readonly PerRun<SoundSystem> State = new();

    private Task work = Task.CompletedTask;
    private volatile bool isConnected;

    /// <summary>Whoever asks for it while being made is dropped before it.</summary>
    public static SoundSystem Shared => State.Value;

    public bool IsConnected => isConnected;

    /// <summary>ALSA names a default device even without a card. Opening that one fills standard error with complaints.</summary>
    public static bool HasCard => SDL_GetCurrentAudioDriver() != "alsa" || Directory.Exists("/dev/snd");

    /// <summary>
    /// For devices that open from now on, by queued work. Without long buffers words get holes while the machine is busy; with them
    /// a recording loses the end of its word.
    /// </summary>
    public static void UseLongBuffers(bool use) => SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, use ? "2048"u8 : ""u8);

    public Task Queue(Action action) =>
        work = work.ContinueWith(_ => Guard.Run(action, "the sound system"), TaskScheduler.Default);

    /// <summary>For queued work. Answers whether there is a sound system.</summary>
    public bool Connect()
    {
        UseLongBuffers(true);
        return isConnected = isConnected || SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    /// <summary>A sound system that hangs must not keep the program from ending.</summary>
    public void Dispose() => Queue(Disconnect).Wait(TimeSpan.FromSeconds(3));

    private void Disconnect()
    {
        if (isConnected) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        isConnected = false;
    }
}
