/*
 * Feeds made-up tones to Recording and checks length, loudness and refusals. Wave builds the bytes
 * of a file with silence around a tone. FromWave trims that silence and checks the clip, while
 * FromSamples keeps the full length; both bring the sound to the same loudness.
 */
using System.Runtime.InteropServices;
using Norvi.ContentBuilder;
using Norvi.ContentBuilder.Sound;

namespace Norvi.Tests.ContentBuilder;

/// <summary>What becomes of spoken clips.</summary>
public sealed class RecordingTests
{
    [Fact]
    public void Clips_lose_their_silence_and_are_equally_loud()
    {
        var (quiet, loud) = (Recording.FromWave(Wave(1, 2_000, silence: 0.5)), Recording.FromWave(Wave(1, 20_000, silence: 0.1)));

        // Of the 2 s that went in, the 1 s tone and about 0.14 s around it remain.
        Assert.Equal(1.14, quiet.Seconds, 0.01);
        Assert.Equal(quiet.Seconds, loud.Seconds, 0.01);
        Assert.Equal(quiet.Samples.Max(), loud.Samples.Max(), 50.0);
        Assert.InRange(loud.Samples.Max(), 4_000, 10_000);
    }

    /// <summary>A weak consonant at the end of a word is no silence.</summary>
    [Fact]
    public void A_recording_stays_as_long_as_it_is()
    {
        // FromSamples takes bare samples, so the 44 bytes of header are cut off.
        var recorded = Recording.FromSamples(Wave(1, 20_000, silence: 0.1)[44..]);

        // 0.1 s of silence, 1 s of tone and 0.1 s of silence, all kept.
        Assert.Equal(1.2, recorded.Seconds, 0.001);
        Assert.Equal(Recording.FromWave(Wave(1, 2_000)).Samples.Max(), recorded.Samples.Max(), 50.0);
    }

    /// <summary>
    /// The limits apply after trimming: 0.08 s with the 0.14 s left around it is still under 0.25,
    /// and a peak of 0 leaves no sound to keep.
    /// </summary>
    [Theory]
    [InlineData(0.08, 8_000, "0.25 to 5 s are allowed")]
    [InlineData(5.2, 8_000, "0.25 to 5 s are allowed")]
    [InlineData(1, 0, "0.25 to 5 s are allowed")]
    [InlineData(1, 60_000, "cut off at its peaks")]
    public void Clips_that_nobody_should_hear_are_refused(double seconds, int peak, string reason)
    {
        var fault = Assert.Throws<ContentFault>(() => Recording.FromWave(Wave(seconds, peak)));
        Assert.Contains(reason, fault.Message);
    }

    /// <summary>A tone as a wave file, with silence before and after it.</summary>
    private static byte[] Wave(double seconds, int peak, double silence = 0.2)
    {
        // A peak of 60,000 doesn't fit a short, so clamping flattens the tops at 32,767, which is
        // what a clipped recording looks like.
        var tone = Enumerable.Range(0, Recording.SamplesOf(seconds))
            .Select(i => (short)Math.Clamp(peak * Math.Sin(i * 0.1), short.MinValue, short.MaxValue));
        short[] quiet = new short[Recording.SamplesOf(silence)];
        return [.. new byte[44], .. MemoryMarshal.AsBytes<short>([.. quiet, .. tone, .. quiet])];
    }
}
