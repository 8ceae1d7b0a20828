using System.Numerics;
using Norvi.Engine;
using Norvi.Tests.Engine;
using SkiaSharp;

namespace Norvi.Benchmarks;

/// <summary>A new label, measured and painted for the first time: thousands of texts in the scripts of all shipped faces.</summary>
internal sealed class LabelsBenchmark() : Benchmark("labels", 60, "us")
{
    private int made;

    public override double Measure()
    {
        using var loop = new FrameLoop(new OffscreenHost());
        using var surface = SKSurface.Create(new SKImageInfo(800, 100));
        var sentences = ScriptSamples.Sentences;
        return MedianMilliseconds(_ => MakeOneOfEach()) * 1_000 / sentences.Count;

        void MakeOneOfEach()
        {
            foreach (var (face, sentence) in sentences)
            {
                // No text comes twice, so that nothing can be taken from another label.
                var label = new Label { Text = $"{sentence} {made++}", Face = face };
                label.Measure();
                label.Paint(surface.Canvas, new Vector2(800, 30), Color.Black);
            }
        }
    }
}
