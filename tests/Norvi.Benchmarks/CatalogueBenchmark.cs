/*
 * Times how a serialized catalogue is read back and turned into tables. Make builds the data and
 * Measure serializes it once, outside the timed part; each run of Read then works on the same
 * bytes. The two instances differ in their number of languages and in their limit.
 */
using Norvi.app.events.api;
using Norvi.app.topics;
using Norvi.Engine;
using Norvi.shared.models;
using Topic = Norvi.shared.models.Topic;
using TopicKey = Norvi.shared.models.TopicKey;

namespace Norvi.Benchmarks;

/// <summary>Reads a catalogue with 180 topics in each language from its cache, and makes its tables.</summary>
internal sealed class CatalogueBenchmark : Benchmark
{
    private const int Topics = 180;

    private readonly int languages;

    private CatalogueBenchmark(string name, double limit, int languages) : base(name, limit, "ms") => this.languages = languages;

    /// <summary>
    /// 160 languages with 180 topics each make 28,800 topic keys to read.
    /// </summary>
    public static CatalogueBenchmark Whole { get; } = new("catalogue", 400, languages: 160);

    /// <summary>The work that is never interrupted: one language, and the categories that all share.</summary>
    public static CatalogueBenchmark Step { get; } = new("catalogue-step", 16, languages: 1);

    public override double Measure()
    {
        using var loop = new FrameLoop(new OffscreenHost());
        var bytes = Make().ToBuffer();
        // With 10 runs the median is times[5], the sixth shortest.
        return MedianMilliseconds(_ => Read(loop, bytes), runs: 10);
    }

    private static void Read(FrameLoop loop, byte[] bytes)
    {
        // The reading goes on while frames run, so the loop is driven here until it is done. A
        // failed reading counts as completed too, and Result then throws.
        var reading = CoreDataStoredData.FromBuffer(bytes);
        while (!reading.IsCompleted) loop.RunFrame();
        _ = new CatalogueTables(reading.Result, Comparer<Language>.Default);
    }

    private CoreDataStoredData Make()
    {
        var topics = Enumerable.Range(0, Topics)
            .Select(number => new Topic { ActivityType = "va", TopicCode = $"topic{number}", PhraseCode = $"pk_topic_{number}", SortOrder = number })
            .ToList();
        // The topics fall into chunks of 20, which makes 9 categories, all under key 0. Languages
        // have the keys from 1 up, and each enables all 180 topics.
        return new CoreDataStoredData
        {
            Categories = new()
            {
                [0] = [.. topics.Chunk(20).Select(some => new CoreDataCategory { CategoryPhraseCode = "pk", CategoryGuid = Guid.NewGuid(), Topics = [.. some] })],
            },
            Languages = Enumerable.Range(1, languages)
                .ToDictionary(number => (long)number, _ => new CoreDataLanguage { EnabledTopics = [.. topics.Select(TopicKey.ForTopic)] }),
        };
    }
}
