using System.Diagnostics;
using System.Numerics;
using Norvi.Engine;
using Norvi.Tests.Engine;
using SkiaSharp;

namespace Norvi.Benchmarks;

/// <summary>A new label, measured and painted for the first time: 1,000 texts in the scripts of all shipped faces.</summary>
internal sealed class LabelsBenchmark() : Benchmark("labels", 60, "us")
{
    private const int Labels = 1_000;

    public override double Measure()
    {
        using var loop = new FrameLoop(new OffscreenHost());
        using var surface = SKSurface.Create(new SKImageInfo(800, 100));
        // The first rounds open the faces and warm the code up; the quickest of the others was disturbed least.
        return Enumerable.Range(0, 10).Select(round => Round(surface.Canvas, round)).Skip(3).Min() / Labels;
    }

    /// <summary>Microseconds for all labels. No text comes twice.</summary>
    private static double Round(SKCanvas canvas, int round)
    {
        var faces = ScriptSamples.Sentences.ToArray();
        var texts = Enumerable.Range(0, Labels).Select(index => $"{faces[index % faces.Length].Value} {round * Labels + index}").ToArray();
        var begun = Stopwatch.GetTimestamp();
        for (var index = 0; index < Labels; index++)
        {
            var label = new Label { Text = texts[index], Face = faces[index % faces.Length].Key };
            label.Measure();
            label.Paint(canvas, new Vector2(800, 30), Color.Black);
        }
        return Stopwatch.GetElapsedTime(begun).TotalMicroseconds;
    }
}
