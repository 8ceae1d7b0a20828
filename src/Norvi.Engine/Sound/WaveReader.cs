/*
 * Turns the bytes of a WAVE file into a SoundData of float samples, the channels interleaved and
 * whole numbers scaled to between -1 and 1. Read checks the header and walks the chunks:
 * ReadFormat turns the format chunk into a Format, with a Reader picked from the Readers table,
 * and ReadSamples applies that to the first data chunk, which ends the walk. The format must
 * therefore come before the samples, and other chunks are skipped.
 */
using System.Buffers.Binary;

namespace Norvi.Engine;

/// <summary>Reads uncompressed WAVE files: whole numbers of 8 to 32 bits, and floating point.</summary>
internal static class WaveReader
{
    private const int HeaderLength = 12;
    private const int Whole = 1;
    private const int Floating = 3;
    private const int Extensible = 0xFFFE;

    /// <summary>How one sample is read, by encoding and number of bits.</summary>
    private static readonly Dictionary<(int Encoding, int Bits), Func<ReadOnlySpan<byte>, float>> Readers = new()
    {
        [(Whole, 8)] = static bytes => (bytes[0] - 128) / 128f,
        [(Whole, 16)] = static bytes => BinaryPrimitives.ReadInt16LittleEndian(bytes) / 32_768f,
        [(Whole, 24)] = static bytes => ((bytes[0] << 8) | (bytes[1] << 16) | (bytes[2] << 24)) / 2_147_483_648f,
        [(Whole, 32)] = static bytes => BinaryPrimitives.ReadInt32LittleEndian(bytes) / 2_147_483_648f,
        [(Floating, 32)] = static bytes => Finite(BinaryPrimitives.ReadSingleLittleEndian(bytes)),
        [(Floating, 64)] = static bytes => Finite((float)BinaryPrimitives.ReadDoubleLittleEndian(bytes)),
    };

    private readonly record struct Format(int Channels, int Frequency, int Width, Func<ReadOnlySpan<byte>, float> Reader);

    /// <exception cref="InvalidDataException">This is no such file; the message says what is wrong.</exception>
    public static SoundData Read(ReadOnlySpan<byte> content)
    {
        if (content.Length < HeaderLength || !content.StartsWith("RIFF"u8) || !content[8..].StartsWith("WAVE"u8))
            throw new InvalidDataException("it is no WAVE file.");

        Format? format = null;
        // Fewer than 8 bytes cannot hold a chunk's name and length, so such a remainder is
        // ignored.
        for (var rest = content[HeaderLength..]; rest.Length >= 8;)
        {
            var length = BinaryPrimitives.ReadUInt32LittleEndian(rest[4..]);
            // A file that was cut off, or written by a program that did not know its length, holds what is there.
            var body = rest[8..(int)Math.Min(rest.Length, 8L + length)];
            if (rest.StartsWith("fmt "u8)) format = ReadFormat(body);
            else if (rest.StartsWith("data"u8))
                return ReadSamples(body, format ?? throw new InvalidDataException("its samples come before their format."));
            // An odd length is followed by a padding byte: length 5 moves on by 8 + 5 + 1 = 14.
            // The sum is a long, so a length near 4 GB cannot overflow.
            rest = rest[(int)Math.Min(rest.Length, 8L + length + length % 2)..];
        }
        throw new InvalidDataException("it holds no samples.");
    }

    private static Format ReadFormat(ReadOnlySpan<byte> body)
    {
        if (body.Length < 16) throw new InvalidDataException("its format is cut off.");
        int encoding = BinaryPrimitives.ReadUInt16LittleEndian(body);
        // The extensible form has its real encoding at offset 24. A shorter body keeps 0xFFFE,
        // which Readers lacks, so it is refused below.
        if (encoding == Extensible && body.Length >= 26) encoding = BinaryPrimitives.ReadUInt16LittleEndian(body[24..]);
        var channels = BinaryPrimitives.ReadUInt16LittleEndian(body[2..]);
        var frequency = BinaryPrimitives.ReadInt32LittleEndian(body[4..]);
        var bits = BinaryPrimitives.ReadUInt16LittleEndian(body[14..]);
        // At least one channel is needed, as ReadSamples divides by the count.
        if (channels is < 1 or > 32 || frequency is < 1_000 or > 768_000)
            throw new InvalidDataException($"it has {channels} channels at {frequency} Hz.");
        return Readers.TryGetValue((encoding, bits), out var reader)
            ? new Format(channels, frequency, bits / 8, reader)
            : throw new InvalidDataException($"its encoding {encoding} with {bits} bits is unknown.");
    }

    private static SoundData ReadSamples(ReadOnlySpan<byte> body, Format format)
    {
        // The division drops an incomplete last moment: 11 bytes of 16-bit stereo give 11 / 4 = 2
        // moments, so 4 samples.
        var samples = new float[body.Length / (format.Width * format.Channels) * format.Channels];
        for (var index = 0; index < samples.Length; index++) samples[index] = format.Reader(body[(index * format.Width)..]);
        return new SoundData(samples, format.Channels, format.Frequency);
    }

    /// <summary>
    /// NaN and infinity become silence, as do 64-bit values too large for a float, which the cast
    /// makes infinite.
    /// </summary>
    private static float Finite(float value) => float.IsFinite(value) ? value : 0;
}
