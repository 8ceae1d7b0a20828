using System.Runtime.InteropServices;

namespace Norvi.ContentBuilder.Sound;

/// <summary>Mono sound of 16 bits, as spoken: equally loud and checked.</summary>
public sealed record Recording(short[] Samples)
{
    public const int Rate = 22050;

    /// <summary>What ffmpeg must know about the bytes.</summary>
    public static readonly string[] Format = ["-f", "s16le", "-ar", $"{Rate}", "-ac", "1"];

    private const int WaveHeader = 44;

    /// <summary>What is quieter than this at either end is silence (-50 dB).</summary>
    private const int Silence = 104;

    /// <summary>The strongest fifth of a second of every clip: -17 dB, well above the sounds of the games.</summary>
    private const double Loudness = 4630;

    /// <summary>Leaves room for what the encoding adds. Only a few clips with sharp peaks stay quieter for it, by 1.6 dB at most.</summary>
    private const double HighestPeak = 29_000;

    /// <summary>Full samples in a row that show that a wave was cut off.</summary>
    private const int CutOff = 4;

    private static readonly int Lead = SamplesOf(0.02), Tail = SamplesOf(0.12);

    public double Seconds => Samples.Length / (double)Rate;

    public byte[] Bytes => MemoryMarshal.AsBytes(Samples.AsSpan()).ToArray();

    /// <summary>Takes a sound as long as it is, and refuses what nobody should hear.</summary>
    /// <param name="sound">In the <see cref="Format"/>.</param>
    public static Recording FromSamples(byte[] sound) => EquallyLoud(MemoryMarshal.Cast<byte, short>(sound).ToArray());

    /// <summary>Takes what the speech program wrote, with as much silence around it as clips need.</summary>
    public static Recording FromWave(byte[] wave)
    {
        var samples = MemoryMarshal.Cast<byte, short>(wave.AsSpan(Math.Min(WaveHeader, wave.Length))).ToArray();
        var first = Array.FindIndex(samples, IsHeard);
        var last = Array.FindLastIndex(samples, IsHeard);
        var spoken = first < 0 ? [] : samples[first..(last + 1)];
        return EquallyLoud([.. new short[Lead], .. spoken, .. new short[Tail]]);
    }

    public static int SamplesOf(double seconds) => (int)Math.Round(seconds * Rate);

    private static Recording EquallyLoud(short[] samples)
    {
        var seconds = samples.Length / (double)Rate;
        if (seconds is < 0.25 or > 5)
            throw new ContentFault($"the clip lasts {seconds:F2} s, 0.25 to 5 s are allowed");
        if (!samples.Any(IsHeard))
            throw new ContentFault("the clip is silent");
        if (IsCutOff(samples))
            throw new ContentFault("the clip is cut off at its peaks");

        var scale = Math.Min(Loudness / Strength(samples), HighestPeak / samples.Max(sample => Math.Abs((int)sample)));
        return new Recording([.. samples.Select(sample => (short)Math.Round(sample * scale))]);
    }

    private static bool IsHeard(short sample) => Math.Abs((int)sample) >= Silence;

    /// <summary>The highest mean strength over a fifth of a second.</summary>
    private static double Strength(short[] samples)
    {
        var window = SamplesOf(0.2);
        double sum = 0, highest = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            sum += (double)samples[i] * samples[i];
            if (i >= window)
                sum -= (double)samples[i - window] * samples[i - window];
            highest = Math.Max(highest, sum);
        }

        return Math.Sqrt(highest / window);
    }

    private static bool IsCutOff(short[] samples)
    {
        var full = 0;
        foreach (var sample in samples)
        {
            full = Math.Abs((int)sample) >= short.MaxValue ? full + 1 : 0;
            if (full == CutOff)
                return true;
        }

        return false;
    }
}
