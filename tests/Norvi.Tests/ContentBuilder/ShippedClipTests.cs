using System.Buffers.Binary;
using System.IO.Compression;
using Norvi.ContentBuilder;
using Norvi.ContentBuilder.Tables;
using Norvi.Engine;

namespace Norvi.Tests.ContentBuilder;

/// <summary>The spoken phrases as they are committed, and as the application hears them.</summary>
public sealed class ShippedClipTests
{
    private const int BytesPerSecond = 40_000 / 8;

    /// <summary>Encoding lays a little silence around a sound.</summary>
    private const double Margin = 0.11;

    [Fact]
    public void Every_clip_is_as_long_as_its_recording()
    {
        var place = Workplace.Find();
        var languages = Language.ReadAll(place).ToDictionary(language => $"{language.Number:D3}", language => language.Member);
        var compared = 0;
        foreach (var clip in Clips())
        {
            // va-animals-003-mp3-2/003/audio/f/dog.mp3
            var path = clip.FullName.Split('/');
            var recording = place.Source("voices", languages[path[1]], path[3], Path.ChangeExtension(path[4], ".opus"));
            if (!File.Exists(recording)) continue;
            var excess = ((double)clip.Length / BytesPerSecond) - Seconds(File.ReadAllBytes(recording));
            Assert.True(excess is >= 0 and < Margin, $"{clip.FullName} is {excess:F3} s longer than its recording");
            compared++;
        }

        Assert.NotEqual(0, compared);
    }

    /// <summary>Whoever sets the volume for one phrase has set it for all.</summary>
    [Fact]
    public void Clips_are_equally_loud()
    {
        const int sample = 20; // All of them would take ten seconds.
        var strengths = Clips().Where((_, index) => index % sample == 0).Select(clip =>
        {
            using var content = new MemoryStream();
            using (var stream = clip.Open()) stream.CopyTo(content);
            return (clip.FullName, Decibels: Strength(SoundDecoder.Decode(content.ToArray, AudioType.Mpeg, clip.Name)!));
        }).OrderBy(clip => clip.Decibels).ToList();

        Assert.True(strengths[^1].Decibels - strengths[0].Decibels < 3, $"{strengths[0]} and {strengths[^1]}");
    }

    private static IEnumerable<ZipArchiveEntry> Clips()
    {
        foreach (var file in Directory.GetFiles(Path.Combine(Workplace.Find().Pack, "Content"), "va-*-mp3-*.zip").Order(StringComparer.Ordinal))
        {
            using var zip = ZipFile.OpenRead(file);
            foreach (var entry in zip.Entries.Where(entry => entry.Name.EndsWith(".mp3"))) yield return entry;
        }
    }

    /// <summary>How long an Opus file plays: its last page says where it ends, its first one how much of that is skipped.</summary>
    private static double Seconds(ReadOnlySpan<byte> opus)
    {
        var end = BinaryPrimitives.ReadInt64LittleEndian(opus[(opus.LastIndexOf("OggS"u8) + 6)..]);
        var skipped = BinaryPrimitives.ReadUInt16LittleEndian(opus[(opus.IndexOf("OpusHead"u8) + 10)..]);
        return (end - skipped) / 48_000.0;
    }

    /// <summary>The loudest fifth of a second.</summary>
    private static double Strength(SoundData sound)
    {
        var window = sound.Frequency / 5;
        var sums = new double[sound.Count + 1];
        for (var i = 0; i < sound.Count; i++) sums[i + 1] = sums[i] + (sound.Samples[i] * sound.Samples[i]);
        return 10 * Math.Log10(Enumerable.Range(window, sums.Length - window).Max(end => sums[end] - sums[end - window]) / window);
    }
}
