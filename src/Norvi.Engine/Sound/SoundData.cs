namespace Norvi.Engine;

/// <summary>Decoded sound: the samples of all channels for each moment side by side.</summary>
internal sealed record SoundData
{
    public SoundData(float[] samples, int channels, int frequency)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(channels, 1);
        ArgumentOutOfRangeException.ThrowIfLessThan(frequency, 1);
        Samples = samples;
        Channels = channels;
        Frequency = frequency;
        Count = samples.Length / channels;
    }

    public float[] Samples { get; }
    public int Channels { get; }
    public int Frequency { get; }

    /// <summary>Number of samples of each channel.</summary>
    public int Count { get; }
}
