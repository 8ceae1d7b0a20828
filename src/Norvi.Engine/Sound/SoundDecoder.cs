using NLayer;

namespace Norvi.Engine;

/// <summary>Turns the content of sound files into samples.</summary>
internal static class SoundDecoder
{
    /// <summary>Longer sounds are refused: a damaged or hostile file must not fill the memory.</summary>
    private const int LongestSeconds = 600;

    private const int PartLength = 16_384;

    /// <summary>The sound, or null and one log line.</summary>
    public static SoundData? Decode(Func<byte[]> read, AudioType type, string name)
    {
        try
        {
            var content = read();
            var isWave = type == AudioType.Wav || (type == AudioType.Unknown && content.AsSpan().StartsWith("RIFF"u8));
            return isWave ? WaveReader.Read(content) : ReadMpeg(content);
        }
        // Broken content makes the decoder fail in many ways, and none of them may reach further than this sound.
        catch (Exception fault)
        {
            Log.Warning($"The sound \"{name}\" can't be decoded: {fault.Message}");
            return null;
        }
    }

    private static SoundData ReadMpeg(byte[] content)
    {
        using var file = new MpegFile(new MemoryStream(content, writable: false));
        var (channels, frequency) = (file.Channels, file.SampleRate);
        if (channels < 1 || frequency < 1) throw new InvalidDataException("it holds no MPEG sound.");

        var parts = new List<float[]>();
        var total = 0L;
        while (true)
        {
            var part = new float[PartLength];
            var count = file.ReadSamples(part, 0, PartLength);
            if (count <= 0) break;
            total += count;
            if (total > (long)LongestSeconds * channels * frequency)
                throw new InvalidDataException($"it lasts longer than {LongestSeconds} s.");
            parts.Add(count == PartLength ? part : part[..count]);
        }
        if (total == 0) throw new InvalidDataException("it holds no MPEG sound.");
        var samples = GC.AllocateUninitializedArray<float>((int)total);
        var filled = 0;
        foreach (var part in parts)
        {
            part.CopyTo(samples, filled);
            filled += part.Length;
        }
        return new SoundData(samples, channels, frequency);
    }
}
