using System.Buffers.Binary;

namespace Norvi.Engine;

/// <summary>Reads uncompressed WAVE files: whole numbers of 8 to 32 bits, and floating point.</summary>
internal static class WaveReader
{
    private const int HeaderLength = 12;
    private const int Whole = 1;
    private const int Floating = 3;
    private const int Extensible = 0xFFFE;

    private readonly record struct Format(int Encoding, int Channels, int Frequency, int Bits);

    /// <exception cref="InvalidDataException">This is no such file; the message says what is wrong.</exception>
    public static SoundData Read(ReadOnlySpan<byte> content)
    {
        if (content.Length < HeaderLength || !content.StartsWith("RIFF"u8) || !content[8..].StartsWith("WAVE"u8))
            throw new InvalidDataException("it is no WAVE file.");

        Format? format = null;
        for (var rest = content[HeaderLength..]; rest.Length >= 8;)
        {
            var length = BinaryPrimitives.ReadUInt32LittleEndian(rest[4..]);
            // A file that was cut off, or written by a program that did not know its length, holds what is there.
            var body = rest[8..(int)Math.Min(rest.Length, 8L + length)];
            if (rest.StartsWith("fmt "u8)) format = ReadFormat(body);
            else if (rest.StartsWith("data"u8))
                return ReadSamples(body, format ?? throw new InvalidDataException("its samples come before their format."));
            rest = rest[(int)Math.Min(rest.Length, 8L + length + length % 2)..];
        }
        throw new InvalidDataException("it holds no samples.");
    }

    private static Format ReadFormat(ReadOnlySpan<byte> body)
    {
        if (body.Length < 16) throw new InvalidDataException("its format is cut off.");
        var encoding = BinaryPrimitives.ReadUInt16LittleEndian(body);
        if (encoding == Extensible && body.Length >= 26) encoding = BinaryPrimitives.ReadUInt16LittleEndian(body[24..]);
        var format = new Format(
            encoding,
            BinaryPrimitives.ReadUInt16LittleEndian(body[2..]),
            BinaryPrimitives.ReadInt32LittleEndian(body[4..]),
            BinaryPrimitives.ReadUInt16LittleEndian(body[14..]));
        if (format.Channels is < 1 or > 32 || format.Frequency is < 1_000 or > 768_000)
            throw new InvalidDataException($"it has {format.Channels} channels at {format.Frequency} Hz.");
        return format;
    }

    private static SoundData ReadSamples(ReadOnlySpan<byte> body, Format format)
    {
        var width = format.Bits / 8;
        var samples = new float[width == 0 ? 0 : body.Length / (width * format.Channels) * format.Channels];
        for (var index = 0; index < samples.Length; index++)
        {
            var bytes = body[(index * width)..];
            samples[index] = (format.Encoding, format.Bits) switch
            {
                (Whole, 8) => (bytes[0] - 128) / 128f,
                (Whole, 16) => BinaryPrimitives.ReadInt16LittleEndian(bytes) / 32_768f,
                (Whole, 24) => ((bytes[0] << 8) | (bytes[1] << 16) | (bytes[2] << 24)) / 2_147_483_648f,
                (Whole, 32) => BinaryPrimitives.ReadInt32LittleEndian(bytes) / 2_147_483_648f,
                (Floating, 32) => Finite(BinaryPrimitives.ReadSingleLittleEndian(bytes)),
                (Floating, 64) => Finite((float)BinaryPrimitives.ReadDoubleLittleEndian(bytes)),
                _ => throw new InvalidDataException($"its encoding {format.Encoding} with {format.Bits} bits is unknown."),
            };
        }
        return new SoundData(samples, format.Channels, format.Frequency);
    }

    private static float Finite(float value) => float.IsFinite(value) ? value : 0;
}
