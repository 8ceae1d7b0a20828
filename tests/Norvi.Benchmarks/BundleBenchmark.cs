/*
 * Times the extraction of one zip from the shipped content into a temporary folder. Each run opens
 * the file and builds its configuration and extractor anew, so these count in the figure too.
 */
using Norvi.app.assetmanagement;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util.webapi.platform;
using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.Benchmarks;

/// <summary>Extracts a shipped sound bundle, as is done when a topic is opened for the first time.</summary>
internal sealed class BundleBenchmark() : Benchmark("bundle", 50, "ms")
{
    private static readonly string Key = ShippedZip.Key("va-animals-003-mp3");

    public override double Measure()
    {
        using var folder = new TemporaryFolder();
        using var loop = new FrameLoop(new OffscreenHost());
        Folders.Use(folder.Path);
        return MedianMilliseconds(Extract, runs: 20);
    }

    private static void Extract(int run)
    {
        using var zip = File.OpenRead(Path.Combine(Folders.Shipped, "Content", Key + ".zip"));
        var config = new BundleConfig { Serializer = new JsonSerializer() };
        // The new Guid gives each run a name of its own, so no run extracts under the name of an
        // earlier one.
        var extractor = new ZipforgeBundleExtractor(zip, $"{Key}-{Guid.NewGuid()}", config, null);
        var bundle = extractor.ExtractBundle(new CancellationToken());
        // Without this check, an extraction that broke off early would pass as a fast one.
        if (bundle.Manifest is null) throw new InvalidOperationException("The bundle is not whole.");
    }
}
