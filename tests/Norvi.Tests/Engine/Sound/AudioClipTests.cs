/*
 * Decodes wave files that are built in memory and one compressed file, and checks the samples, the
 * format and the load state. Wave writes the header and the samples for a given encoding and
 * width, and Changed overwrites one header field of such a file. The Decode helper starts the
 * decoding and runs frames until the clip is no longer loading, so tests see a finished or failed
 * clip.
 */
using System.Buffers.Binary;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.Tests.Media;

namespace Norvi.Tests.Engine;

[Collection(ApplicationTests.Name)]
public sealed class AudioClipTests : IDisposable
{
    /// <summary>
    /// The format codes of a wave file: 1 for whole numbers, 3 for floating point.
    /// </summary>
    private const int Whole = 1;
    private const int Floating = 3;

    /// <summary>
    /// Three pairs of left and right. Each value is a multiple of 1/128, so it survives even 8 bits
    /// exactly and can be compared without tolerance. 1 would not fit: as a byte it would be 256.
    /// </summary>
    private static readonly float[] Values = [0, 0.5f, -0.5f, 0.25f, -1, 0.75f];

    private readonly TestRun run = new();

    public void Dispose() => run.Dispose();

    [Theory]
    [InlineData(Whole, 8, false)]
    [InlineData(Whole, 16, false)]
    [InlineData(Whole, 24, false)]
    [InlineData(Whole, 32, true)]
    [InlineData(Floating, 32, false)]
    [InlineData(Floating, 64, true)]
    public void Every_kind_of_wave_file_gives_its_samples(int encoding, int bits, bool extensible)
    {
        var clip = Decode(Wave(encoding, bits, extensible));
        Assert.Equal(AudioLoadState.Loaded, clip.LoadState);
        Assert.Equal((2, 8_000, 3), (clip.Channels, clip.Frequency, clip.SampleCount));
        Assert.Equal(Values, clip.Samples.ToArray());
    }

    [Fact]
    public void A_compressed_file_gives_its_tone()
    {
        var clip = Decode(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "Media", "tone.mp3")), AudioType.Mpeg);
        Assert.Equal((1, 22_050), (clip.Channels, clip.Frequency));
        Assert.Equal(0.3f, clip.Length, 0.1f);
        Assert.Equal(0.5f, clip.Samples.ToArray().Max(), 0.1f);
    }

    /// <summary>
    /// The cuts follow the layout of the header: the format's fields start at 20 and end at 36,
    /// where the samples' chunk begins. The encoding is at 20, the channels at 22 and the bits of a
    /// sample at 34.
    /// </summary>
    public static TheoryData<string, byte[]> BrokenFiles => new()
    {
        { "nothing", [] },
        { "text", "no sound at all"u8.ToArray() },
        { "cut off in its header", Wave(Whole, 16)[..10] },
        { "cut off in its format", Wave(Whole, 16)[..26] },
        { "without samples", Wave(Whole, 16)[..36] },
        { "without channels", Changed(22, 0) },
        { "an unknown encoding", Changed(20, 17) },
        { "no bits a sample", Changed(34, 0) },
        { "the beginning of a compressed file", [0xFF, 0xF3, 0x20, 0xC4, 0, 0] },
    };

    [Theory]
    [MemberData(nameof(BrokenFiles))]
    public void A_broken_file_is_a_failed_clip_and_one_line_in_the_log(string what, byte[] content)
    {
        var clip = Decode(content, name: what);
        Assert.Equal(AudioLoadState.Failed, clip.LoadState);
        Assert.Contains(what, Assert.Single(run.Entries).Message);
    }

    /// <summary>
    /// Of the 12 bytes of samples 9 remain. A pair takes 4, so two whole pairs are kept and the odd
    /// byte is dropped, although the header still promises 12.
    /// </summary>
    [Fact]
    public void A_file_that_was_cut_off_plays_as_far_as_it_goes() =>
        Assert.Equal(Values[..4], Decode(Wave(Whole, 16)[..^3]).Samples.ToArray());

    private AudioClip Decode(byte[] content, AudioType type = AudioType.Unknown, string name = "clip")
    {
        var clip = AudioClip.Decode(content, type, name);
        // Decode may return while the clip is still loading, so its samples are not read before
        // this.
        run.Until(() => clip.LoadState != AudioLoadState.Loading);
        return clip;
    }

    private static byte[] Changed(int at, short value)
    {
        var content = Wave(Whole, 16);
        BinaryPrimitives.WriteInt16LittleEndian(content.AsSpan(at), value);
        return content;
    }

    /// <summary>A stereo file of 8,000 Hz that holds the <see cref="Values"/>.</summary>
    private static byte[] Wave(int encoding, int bits, bool extensible = false)
    {
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        // The size after RIFF stays zero, so the decoder has to get by without it.
        writer.Write("RIFF\0\0\0\0WAVEfmt "u8);
        writer.Write(extensible ? 40 : 16);
        // The extensible form has a marker here and states the real encoding further on, in the 24
        // extra bytes that make the format 40 long instead of 16.
        writer.Write((ushort)(extensible ? 0xFFFE : encoding));
        writer.Write((ushort)2);
        writer.Write(8_000);
        writer.Write(8_000 * 2 * bits / 8);
        writer.Write((ushort)(2 * bits / 8));
        writer.Write((ushort)bits);
        if (extensible)
        {
            writer.Write(new byte[8]);
            writer.Write(encoding);
            writer.Write(new byte[12]);
        }
        writer.Write("data"u8);
        writer.Write(Values.Length * bits / 8);
        foreach (var value in Values)
        {
            // 8-bit samples are unsigned around 128, so -0.5 becomes 64. Wider ones are scaled to
            // 32 bits and keep their upper bytes, which come last in little-endian order: 0.5 at
            // 16 bits is 00 40.
            if (encoding == Floating && bits == 64) writer.Write((double)value);
            else if (encoding == Floating) writer.Write(value);
            else if (bits == 8) writer.Write((byte)(128 + value * 128));
            else writer.Write(BitConverter.GetBytes((int)(value * 2_147_483_648.0)).AsSpan(4 - bits / 8));
        }
        return file.ToArray();
    }
}
