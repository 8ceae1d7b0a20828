namespace Norvi.Engine;

/// <summary>Decoded sound: the samples of all channels for each moment side by side.</summary>
internal sealed record SoundData
{
    public SoundData(float[] samples, int channels, int frequency) : this(samples, samples.Length, channels, frequency) { }

    /// <param name="filled">How many of the values count; the rest is room to grow into.</param>
    public SoundData(float[] samples, int filled, int channels, int frequency)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(channels, 1);
        ArgumentOutOfRangeException.ThrowIfLessThan(frequency, 1);
        Samples = samples;
        Channels = channels;
        Frequency = frequency;
        Count = filled / channels;
    }

    public float[] Samples { get; }
    public int Channels { get; }
    public int Frequency { get; }

    /// <summary>Number of samples of each channel.</summary>
    public int Count { get; }
}
