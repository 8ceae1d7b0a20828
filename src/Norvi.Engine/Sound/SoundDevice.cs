using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Norvi.Engine;

/// <summary>
/// The system's default output device. It asks the mixer for sound on a thread of its own. When it is unplugged or another one
/// becomes the default, the stream moves there by itself.
/// </summary>
internal sealed unsafe class SoundDevice : IDisposable
{
    private const int Channels = 2;

    private readonly SoundMixer mixer;
    private readonly Task opening;
    private float[] buffer = new float[4_096];
    private GCHandle self;
    private SDL_AudioStream* stream;
    private int asked;

    /// <summary>Opens the device on another thread: some sound systems take their time.</summary>
    /// <param name="again">An earlier one has failed already, which needs no further line in the log.</param>
    public SoundDevice(SoundMixer mixer, bool again)
    {
        this.mixer = mixer;
        opening = Task.Run(() =>
        {
            if (Open() is { } problem && !again) Log.Message($"There is no sound: {problem}.");
        });
    }

    /// <summary>There is no device, or none that works.</summary>
    public bool Failed => opening.IsCompleted && stream is null;

    /// <summary>Whether the device has asked for sound since the last call.</summary>
    public bool TakeAsked() => Interlocked.Exchange(ref asked, 0) != 0;

    public void Dispose()
    {
        // A sound system that hangs must not keep the program from ending.
        if (!opening.Wait(TimeSpan.FromSeconds(3)) || stream is null) return;
        SDL_DestroyAudioStream(stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        self.Free();
    }

    /// <summary>Answers what is in the way, or null when the device plays.</summary>
    private string? Open()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) return SDL_GetError();
        self = GCHandle.Alloc(this);
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = Channels, freq = SoundMixer.Frequency };
        if (HasCard) stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Give, GCHandle.ToIntPtr(self));
        if (stream is not null)
        {
            SDL_ResumeAudioStreamDevice(stream);
            return null;
        }
        var problem = HasCard ? SDL_GetError() : "this machine has no sound card";
        self.Free();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        return problem;
    }

    /// <summary>ALSA names a default device even where there is no card, and fills standard error with complaints when it is opened.</summary>
    private static bool HasCard => SDL_GetCurrentAudioDriver() != "alsa" || Directory.Exists("/dev/snd");

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Give(nint device, SDL_AudioStream* stream, int wantedBytes, int totalBytes)
    {
        if (GCHandle.FromIntPtr(device).Target is SoundDevice owner) Guard.Run(() => owner.Give(stream, wantedBytes), "the sound device");
    }

    private void Give(SDL_AudioStream* target, int wantedBytes)
    {
        Interlocked.Exchange(ref asked, 1);
        var count = (wantedBytes / sizeof(float) + Channels - 1) / Channels * Channels;
        if (count > buffer.Length) buffer = new float[count];
        // A stream that gets nothing plays silence.
        if (!mixer.Mix(buffer.AsSpan(0, count))) return;
        fixed (float* samples = buffer) SDL_PutAudioStreamData(target, (nint)samples, count * sizeof(float));
    }
}
