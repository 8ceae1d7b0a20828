using Norvi.Engine;
using Norvi.Tests.Media;

namespace Norvi.Benchmarks;

/// <summary>Ten milliseconds of sound from 32 sources at once, half of them at another rate than the output's.</summary>
internal sealed class MixingBenchmark() : Benchmark("mixing", 1, "ms")
{
    private const int Sources = 32;

    public override double Measure()
    {
        using var loop = new FrameLoop(new OffscreenHost());
        var mixer = new SoundMixer();
        for (var index = 0; index < Sources; index++)
        {
            var clip = Tone.Clip(5, index % 2 == 0 ? SoundMixer.Frequency : 22_050, channels: 1 + index % 4 / 2, level: 0.02f);
            mixer.Start(new ClipVoice(new AudioSource { Loop = true }, clip, 0));
        }
        var played = new float[2 * SoundMixer.Frequency / 100];
        return MedianMilliseconds(_ => mixer.Mix(played), runs: 2_000);
    }
}
