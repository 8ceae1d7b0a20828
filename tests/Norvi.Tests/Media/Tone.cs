using Norvi.Engine;

namespace Norvi.Tests.Media;

/// <summary>Sounds for tests, and what can be told of them by figures.</summary>
public static class Tone
{
    /// <summary>An even tone of 441 Hz.</summary>
    public static AudioClip Clip(double seconds, int frequency = 44_100, int channels = 1, float level = 0.5f)
    {
        var samples = new float[(int)(seconds * frequency) * channels];
        for (var index = 0; index < samples.Length; index++)
            samples[index] = level * (float)Math.Sin(2 * Math.PI * 441 * (index / channels) / frequency);
        return new AudioClip("tone", samples, channels, frequency);
    }

    /// <summary>The strongest value between two moments of a stereo sound.</summary>
    public static float Peak(float[] played, double from, double to) =>
        played[At(from)..Math.Min(At(to), played.Length)].Select(Math.Abs).DefaultIfEmpty().Max();

    /// <summary>How high the left channel sounds.</summary>
    public static double Hertz(float[] played, double from, double to)
    {
        var rises = 0;
        for (var index = At(from) + 2; index < At(to); index += 2)
        {
            if (played[index - 2] < 0 && played[index] >= 0) rises++;
        }
        return rises / (to - from);
    }

    private static int At(double seconds) => (int)(seconds * 44_100) * 2;
}
