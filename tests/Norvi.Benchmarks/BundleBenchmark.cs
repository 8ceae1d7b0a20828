using Norvi.app.assetmanagement;
using Norvi.Engine;
using Norvi.util.webapi.platform;
using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.Benchmarks;

/// <summary>Extracts a shipped sound bundle, as is done when a topic is opened for the first time.</summary>
internal sealed class BundleBenchmark() : Benchmark("bundle", 50, "ms")
{
    private const string Key = "va-animals-003-mp3-1";

    public override double Measure()
    {
        var folder = Directory.CreateTempSubdirectory("norvi-benchmark-").FullName;
        using var loop = new FrameLoop(new OffscreenHost());
        Folders.Use(folder);
        var median = MedianMilliseconds(Extract, runs: 20);
        Directory.Delete(folder, recursive: true);
        return median;
    }

    private static void Extract(int run)
    {
        using var zip = File.OpenRead(Path.Combine(Folders.Shipped, "Content", Key + ".zip"));
        var config = new BundleConfig { Serializer = new JsonSerializer() };
        var extractor = new ZipforgeBundleExtractor(zip, $"{Key}-{Guid.NewGuid()}", config, null);
        var bundle = extractor.ExtractBundle(new CancellationToken());
        if (bundle.Manifest is null) throw new InvalidOperationException("The bundle is not whole.");
    }
}
