/*
 * Times one blocking write of a large, generated review. The two static instances share Measure
 * and differ only in the delegate that writes: one saves the tables and ignores the folder, the
 * other exports the results and counts null as success. The temporary folder is put in use before
 * the tables are made, and filling them stays outside the timing.
 */
using System.Diagnostics;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.video;

namespace Norvi.Benchmarks;

/// <summary>A review of 10,000 phrases, in 500 topics, on its way to the disk. It blocks the frame, and the first time is the slowest.</summary>
internal sealed class ReviewBenchmark(string name, double limit, Func<ReviewTables, string, bool> write) : Benchmark(name, limit, "ms")
{
    public static readonly ReviewBenchmark Save = new("review-results", 200, (review, _) => review.Save());
    public static readonly ReviewBenchmark Export = new("review-export", 2_000, (review, folder) => ReviewExport.Write(review.Results, folder) is null);

    public override double Measure()
    {
        using var folder = new TemporaryFolder();
        using var loop = new FrameLoop(new OffscreenHost());
        Folders.Use(folder.Path);
        var review = new ReviewTables();
        for (var index = 0; index < 10_000; index++)
        {
            // Each language has 25 topics of 20 phrases: index 523 gives language 4, topic1 and
            // topic1_03.
            var topic = $"topic{index / 20 % 25}";
            var phrase = new VideoPhraseTool.PhraseInfo((Language)(3 + index / 500), Language.British_English, topic, $"{topic}_{index % 20:D2}");
            review.Results[phrase] = new("The sound begins too late.", "Où est la caisse, s'il vous plaît ?", "Where is the till, please?", index % 7 != 0);
            review.CountMark(phrase, 20, 25);
        }
        var begun = Stopwatch.GetTimestamp();
        // A failed write throws, so that it can't pass for a fast one.
        if (!write(review, folder["export"])) throw new IOException("The review was not written.");
        return Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
    }
}
