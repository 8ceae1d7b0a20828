namespace Norvi.Engine;

/// <summary>The ways in which sound comes encoded.</summary>
public enum AudioType
{
    /// <summary>Found out from the content.</summary>
    Unknown = 0,
    Mpeg = 1,
    Wav = 2,
}

public enum AudioLoadState
{
    Loading,
    Loaded,
    Failed,
}

/// <summary>
/// A piece of sound in memory. It may be played while it is still being decoded, and begins when it is there. That of a microphone
/// grows while it is captured.
/// </summary>
public sealed class AudioClip
{
    private volatile Task<SoundData?> data;

    /// <param name="samples">Values from -1 to 1, those of all channels for each moment side by side.</param>
    /// <param name="frequency">Moments per second.</param>
    public AudioClip(string name, float[] samples, int channels, int frequency)
        : this(name, Task.FromResult<SoundData?>(new SoundData(samples, channels, frequency))) { }

    private AudioClip(string name, Task<SoundData?> data)
    {
        Name = name;
        this.data = data;
    }

    public string Name { get; }

    public AudioLoadState LoadState =>
        !data.IsCompleted ? AudioLoadState.Loading : data.Result is null ? AudioLoadState.Failed : AudioLoadState.Loaded;

    public int Channels => Data?.Channels ?? 0;

    public int Frequency => Data?.Frequency ?? 0;

    /// <summary>Number of samples of each channel.</summary>
    public int SampleCount => Data?.Count ?? 0;

    /// <summary>Seconds.</summary>
    public float Length => Data is { } loaded ? loaded.Count / (float)loaded.Frequency : 0;

    /// <summary>The samples of all channels, those of one moment side by side.</summary>
    public ReadOnlySpan<float> Samples => Data is { } loaded ? loaded.Samples.AsSpan(0, loaded.Count * loaded.Channels) : [];

    /// <summary>The sound itself, or null while or because there is none.</summary>
    internal SoundData? Data => data.IsCompleted ? data.Result : null;

    /// <summary>
    /// Decodes a file's content on another thread. What can't be decoded ends as <see cref="AudioLoadState.Failed"/> with one
    /// line in the log.
    /// </summary>
    public static AudioClip Decode(byte[] content, AudioType type, string name = "") => Decode(() => content, type, name);

    /// <summary>Makes the clip longer. What a playback has seen of it so far stays as it is.</summary>
    internal void Append(ReadOnlySpan<float> more)
    {
        var before = Data!;
        var samples = before.Samples;
        var filled = before.Count * before.Channels;
        if (filled + more.Length > samples.Length) Array.Resize(ref samples, 2 * (filled + more.Length));
        more.CopyTo(samples.AsSpan(filled));
        data = Task.FromResult<SoundData?>(new SoundData(samples, filled + more.Length, before.Channels, before.Frequency));
    }

    /// <summary>Reads and decodes a file on another thread.</summary>
    internal static AudioClip Open(string file, string name) => Decode(() => File.ReadAllBytes(file), AudioType.Unknown, name);

    private static AudioClip Decode(Func<byte[]> read, AudioType type, string name)
    {
        var busy = Clock.Busy();
        var decoding = Task.Run(() => SoundDecoder.Decode(read, type, name));
        // Not by the decoding itself: the clock would run on while the clip still counts as loading.
        decoding.ContinueWith(_ => busy.Dispose(), TaskContinuationOptions.ExecuteSynchronously);
        return new AudioClip(name, decoding);
    }
}
