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

    private readonly SoundSystem system = SoundSystem.Shared;
    private readonly SoundMixer mixer;
    private readonly GCHandle self;
    private float[] buffer = new float[4_096];
    private SDL_AudioStream* stream;
    private bool hasComplained;
    private int asked;
    private volatile bool failed;

    public SoundDevice(SoundMixer mixer)
    {
        this.mixer = mixer;
        self = GCHandle.Alloc(this);
    }

    /// <summary>There was no device, or none that works, when it was last opened.</summary>
    public bool Failed => failed;

    /// <summary>Whether the device has asked for sound since the last call.</summary>
    public bool TakeAsked() => Interlocked.Exchange(ref asked, 0) != 0;

    public void Open() => system.Queue(() =>
    {
        var problem = OpenStream();
        failed = problem is not null;
        if (!failed || hasComplained) return;
        hasComplained = true;
        Log.Message($"There is no sound: {problem}.");
    });

    /// <summary>Lets the device rest. The connection to the sound system stays, so that it opens again quickly.</summary>
    public void Close() => system.Queue(CloseStream);

    public void Dispose() => system.Queue(() =>
    {
        CloseStream();
        self.Free();
    });

    /// <summary>Answers what is in the way, or null when the device plays.</summary>
    private string? OpenStream()
    {
        CloseStream();
        if (!system.Connect()) return SDL_GetError();
        if (!SoundSystem.HasCard) return "this machine has no sound card";
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = Channels, freq = SoundMixer.Frequency };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Give, GCHandle.ToIntPtr(self));
        return stream is not null && SDL_ResumeAudioStreamDevice(stream) ? null : SDL_GetError();
    }

    private void CloseStream()
    {
        if (stream is not null) SDL_DestroyAudioStream(stream);
        stream = null;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Give(nint device, SDL_AudioStream* stream, int wantedBytes, int totalBytes)
    {
        if (GCHandle.FromIntPtr(device).Target is not SoundDevice owner) return;
        Guard.Run(() => owner.Give(stream, wantedBytes), "the sound device");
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
