using SDL;
using static SDL.SDL3;

namespace Norvi.Engine;

/// <summary>The capture devices of the machine's sound system.</summary>
internal sealed unsafe class SystemMicrophones
{
    /// <summary>Seconds after which a sound system that was not there is looked for again.</summary>
    private const double RetryAfter = 2;

    private static readonly TimeSpan ConnectingTime = TimeSpan.FromSeconds(1);

    private readonly SoundSystem system = SoundSystem.Shared;
    private double triedAt = double.NegativeInfinity;

    /// <summary>The default one first. Without a sound system there are none.</summary>
    public List<ICaptureDevice> List()
    {
        if (!IsConnected() || !SoundSystem.HasCard) return [];
        var devices = Identifiers().Select(id => new CaptureDevice(system, id, SDL_GetAudioDeviceName(id) ?? "Microphone")).ToList();
        var defaultName = SDL_GetAudioDeviceName(SDL_AUDIO_DEVICE_DEFAULT_RECORDING);
        if (devices.Find(device => device.Name == defaultName) is not { } preferred) return [.. devices];
        return [preferred with { IsDefault = true }, .. devices.Where(device => device != preferred)];
    }

    private static SDL_AudioDeviceID[] Identifiers()
    {
        int count;
        var list = SDL_GetAudioRecordingDevices(&count);
        if (list is null) return [];
        var identifiers = new ReadOnlySpan<SDL_AudioDeviceID>(list, count).ToArray();
        SDL_free(list);
        return identifiers;
    }

    private bool IsConnected()
    {
        if (system.IsConnected || Clock.Now - triedAt < RetryAfter) return system.IsConnected;
        system.Queue(() => system.Connect()).Wait(ConnectingTime);
        triedAt = Clock.Now;
        return system.IsConnected;
    }

    private sealed record CaptureDevice(SoundSystem System, SDL_AudioDeviceID Id, string Name) : ICaptureDevice
    {
        /// <summary>It is opened as "the default one": its name does not tell it from a second one of its make.</summary>
        public bool IsDefault { get; init; }

        public int Frequency
        {
            get
            {
                SDL_AudioSpec format;
                return SDL_GetAudioDeviceFormat(Id, &format, null) ? format.freq : 0;
            }
        }

        public ICaptureStream Open(int frequency) => new CaptureStream(this, frequency);
    }

    /// <summary>Opens and closes on the sound system's thread. The samples wait in the stream until the main thread takes them.</summary>
    private sealed class CaptureStream : ICaptureStream
    {
        private readonly CaptureDevice device;
        private volatile SDL_AudioStream* stream;
        private volatile bool isRefused;

        public CaptureStream(CaptureDevice device, int frequency)
        {
            this.device = device;
            device.System.Queue(() => Open(frequency));
        }

        /// <summary>A device that was unplugged would go on with silence: only the list tells.</summary>
        public bool IsLost => isRefused || !Identifiers().Contains(device.Id);

        public int Read(Span<float> target)
        {
            if (stream is null) return 0;
            fixed (float* samples = target)
                return Math.Max(0, SDL_GetAudioStreamData(stream, (nint)samples, target.Length * sizeof(float))) / sizeof(float);
        }

        public void Dispose() => device.System.Queue(() =>
        {
            if (stream is not null) SDL_DestroyAudioStream(stream);
            stream = null;
        });

        private void Open(int frequency)
        {
            var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 1, freq = frequency };
            SoundSystem.UseLongBuffers(false);
            stream = SDL_OpenAudioDeviceStream(device.IsDefault ? SDL_AUDIO_DEVICE_DEFAULT_RECORDING : device.Id, &format, null, 0);
            // Also for a loudspeaker that takes over when it is plugged in.
            SoundSystem.UseLongBuffers(true);
            if (stream is not null && SDL_ResumeAudioStreamDevice(stream)) return;
            Log.Message($"The microphone \"{device.Name}\" can't be opened: {SDL_GetError()}.");
            isRefused = true;
        }
    }
}
