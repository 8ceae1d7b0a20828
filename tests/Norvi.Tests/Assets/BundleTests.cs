/*
 * Follows a bundle from its download through extraction to the list of its items, and checks what
 * is left in the cache when that goes wrong. The service hands out whatever the zip field holds at
 * that moment, so a test swaps the bundle by assigning the field. Request starts a load and
 * returns its token, and Load also waits for the result, which every request adds to the shared
 * results list. LeftInCache then shows whether partial files or folders stayed behind.
 */
using System.Text;
using Norvi.app.assetmanagement;
using Norvi.app.assetmanagement.caches;
using Norvi.Engine;
using Norvi.shared.core;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.webapi.platform;
using AggregateException = Norvi.util.webapi.core.AggregateException;
using CancellationToken = Norvi.util.webapi.requests.CancellationToken;
using ClientException = Norvi.util.webapi.core.ClientException;

namespace Norvi.Tests.Assets;

[Collection(ApplicationTests.Name)]
public sealed class BundleTests : IDisposable
{
    private const string Key = "va-food-common-3";

    /// <summary>
    /// Three entries of which two belong to the bundle: the __MACOSX one is counted but not
    /// extracted, hence the 3 and 2 expected of the metrics.
    /// </summary>
    private static readonly byte[] Whole = BundleZip.Make(
        ($"{Key}/img/apple.jpg", "a picture"),
        ($"__MACOSX/{Key}/._apple.jpg", "junk"),
        ($"{Key}/info.json", BundleZip.CommonInfo));

    private readonly ServiceRun run = new();
    private readonly List<AssetCreated<Bundle>> results = [];
    private byte[] zip = Whole;

    /// <summary>
    /// The lambda reads the field at each call, so a zip assigned later is the one that gets
    /// served.
    /// </summary>
    public BundleTests() => run.Answers["bundles/food.zip"] = () => new WebAnswer(200, zip);

    /// <summary>
    /// Names only what lies directly in the cache, and is empty if the cache folder was never made.
    /// </summary>
    private static string[] LeftInCache => Directory.Exists(CacheManager.CacheRoot)
        ? [.. Directory.EnumerateFileSystemEntries(CacheManager.CacheRoot).Select(path => Path.GetFileName(path)!)]
        : [];

    public void Dispose() => run.Dispose();

    [Fact]
    public void A_bundle_is_fetched_and_extracted_once()
    {
        // What a killed program left goes too.
        Directory.CreateDirectory(CacheManager.GetCachePath(".extract/vpa-other-common-1/img"));
        var progress = new List<float>();
        var bundle = Load(extraction: progress.Add).Asset!;

        Assert.Equal([$"{Key}/img/apple.jpg", $"{Key}/info.json"], bundle.BundleItems.Select(item => item.AssetName));
        Assert.Equal(["apple", "info"], bundle.BundleItems.Select(item => item.KeyName));
        // Items are looked up by bundle key and asset name together, and the asset name itself
        // begins with the zip's inner folder, so the key stands there twice.
        Assert.Equal("a picture", File.ReadAllText(bundle.GetItem($"{Key}/{Key}/img/apple.jpg")!.FileName));
        Assert.Equal((3, 2), (bundle.Metrics!.TotalFileCount, bundle.Metrics.ExtractedFileCount));
        Assert.True(bundle.Manifest!.Validate());
        Assert.NotEmpty(progress);
        Assert.Equal([Key], LeftInCache);

        // A bundle that is already there is answered before Request returns, with the very token
        // that Request hands back.
        var kept = Request();
        Assert.Same(kept, results[^1].AssetRequest!.CancellationToken);
        // Both sides are sorted because only the set of items has to agree, not the order they
        // were found in.
        Assert.Equal(bundle.BundleItems.Order(Names), results[^1].Asset!.BundleItems.Order(Names));
        Assert.Single(run.Calls);

        // Somebody else extracted it while this copy was on its way.
        File.WriteAllBytes(CacheManager.GetCachePath("food.zip"), Whole);
        // The folder exists already, so the zip left beside it has no more use and must be gone
        // afterwards.
        Request();
        Assert.Equal([Key], LeftInCache);
        Assert.Empty(run.Faults);
    }

    [Theory]
    [InlineData("no zip at all")]
    [InlineData("cut short")]
    [InlineData("a wrong checksum")]
    [InlineData("an entry outside the folder")]
    [InlineData("a manifest that can't be read")]
    [InlineData("no manifest")]
    [InlineData("65 MiB of nothing")]
    public void Damaged_and_hostile_zips_leave_nothing_and_the_next_try_starts_clean(string fault)
    {
        // Half a zip has lost the directory at its end, and the changed byte no longer fits its
        // stored checksum. The last arm is the manifest that can't be read, whose language is
        // neither a number nor a string.
        zip = fault switch
        {
            "no zip at all" => Encoding.UTF8.GetBytes("<html>Please log in to this network</html>"),
            "cut short" => Whole[..(Whole.Length / 2)],
            "a wrong checksum" => BundleZip.Damage(Whole, "a picture"),
            "an entry outside the folder" => BundleZip.Make(("info.json", BundleZip.CommonInfo), ("../../../outside.txt", "x")),
            "no manifest" => BundleZip.Make(($"{Key}/img/apple.jpg", "a picture")),
            "65 MiB of nothing" => BundleZip.Inflating(65 << 20),
            _ => BundleZip.Make(($"{Key}/info.json", "{\"language\":true}")),
        };
        var failed = Load();
        Assert.Null(failed.Asset);
        // A bad zip is told by its own exception, unlike a full disk, which comes wrapped in an
        // AggregateException.
        Assert.IsNotType<AggregateException>(failed.Exception);
        Assert.Empty(LeftInCache);
        Assert.DoesNotContain("outside.txt", run.Folder.Files);

        // This succeeds only if the bad zip was deleted, since a kept copy would be extracted
        // again instead of the good one.
        zip = Whole;
        Assert.NotNull(Load().Asset);
    }

    [Theory]
    [InlineData(63, 0)]
    [InlineData(63, 2)]
    public void A_bundle_may_be_large_or_well_packed(int packedMebibytes, int plainMebibytes)
    {
        // 63 MiB of packed zeros pass where 65 did not. With 2 MiB stored plainly the total is 65
        // MiB again, yet it passes, so the total alone is no reason to refuse a bundle.
        zip = BundleZip.Inflating(packedMebibytes << 20, plainMebibytes << 20);
        Assert.NotNull(Load().Asset);
    }

    [Theory]
    [InlineData("food.zip.part", "a copy that finds no room")]
    [InlineData(".extract", "an extraction that can't write")]
    public void A_full_disk_is_told_as_what_it_is(string obstacle, string why)
    {
        Directory.CreateDirectory(CacheManager.CacheRoot);
        var path = Path.Combine(CacheManager.CacheRoot, obstacle);
        // A file where the extraction folder belongs makes every write below it fail. The other
        // obstacle is a link to /dev/full, which can be opened but refuses each write for lack of
        // space, so this test needs Linux.
        if (obstacle == ".extract") File.WriteAllText(path, why);
        else File.CreateSymbolicLink(path, "/dev/full");

        var fault = Assert.IsType<AggregateException>(Load().Exception);
        Assert.IsAssignableFrom<IOException>(Assert.IsType<ClientException>(Assert.Single(fault.InnerExceptions)).InnerException);
        Assert.False(Directory.Exists(CacheManager.GetCachePath(Key)));

        // Deletes the link and not the device behind it. Once the obstacle is gone nothing else
        // may be left, not even the downloaded zip.
        File.Delete(path);
        Assert.Empty(LeftInCache);
        Assert.NotNull(Load().Asset);
    }

    [Theory]
    [InlineData("info.json", "this is no JSON")]
    [InlineData("apple.jpg", "a picture")]
    public void A_folder_without_a_manifest_is_fetched_anew(string file, string content)
    {
        var folder = Directory.CreateDirectory(CacheManager.GetCachePath(Key)).FullName;
        File.WriteAllText(Path.Combine(folder, file), content);

        Assert.Equal(2, Load().Asset!.BundleItems.Count);
        // The zip's entries land one folder deeper, in Key/Key, so a file of this name here could
        // only be the old one.
        Assert.False(File.Exists(Path.Combine(folder, file)));
    }

    [Fact]
    public void Nothing_is_heard_of_a_cancelled_extraction_and_nothing_unfinished_stays()
    {
        var halfway = new CancellationToken();
        // The extractor reports progress from within its work, so cancelling there stops it
        // halfway through.
        var extractor = new ZipforgeBundleExtractor(new MemoryStream(Whole), Key, new BundleConfig(), _ => halfway.Cancel());
        Assert.Throws<OperationCanceledException>(() => extractor.ExtractBundle(halfway));
        Assert.Empty(LeftInCache);

        // Declared ahead because the lambda needs the token that Request is yet to return. The
        // first report comes only in a later frame, when it is assigned.
        CancellationToken? token = null;
        var reports = 0;
        token = Request(extraction: _ =>
        {
            reports++;
            token!.Cancel();
        });
        run.Until(() => token.Cancelled);
        // Ten more frames give a late report or result the chance to show up.
        run.Frames(10);
        Assert.Equal(1, reports);
        Assert.Empty(results);
        Assert.DoesNotContain("food.zip", LeftInCache);
    }

    [Fact]
    public void A_digest_that_differs_is_only_logged()
    {
        using var stream = new MemoryStream(Whole);
        // No digest, an MD5 and a SHA-1 in capitals all pass without a log entry, so the kind of
        // digest need not be named and case doesn't matter.
        foreach (var digest in new[] { null, MD5.GetMD5Hash(Whole), SHA1.GetSHA1Hash(Whole).ToUpperInvariant() })
            new BundleConfig { MessageDigest = digest }.VerifyBundleStream(Key, stream);
        Assert.Empty(run.Faults);

        // 32 hexadecimal digits are as long as an MD5 digest, which is why the message speaks of
        // MD5. The bundle loads in spite of it.
        Assert.NotNull(Load(digest: new string('0', 32)).Asset);
        Assert.StartsWith("The computed MD5 message digest", Assert.Single(run.Faults));
    }

    /// <summary>
    /// Compares by name alone, which is enough for sorting; whether two items are equal is still up
    /// to BundleItem.
    /// </summary>
    private static Comparer<BundleItem> Names { get; } =
        Comparer<BundleItem>.Create((x, y) => string.CompareOrdinal(x.AssetName, y.AssetName));

    private AssetCreated<Bundle> Load(ProgressHandler? extraction = null, string? digest = null)
    {
        // Counts first, because results may hold earlier answers. The extra frame after the wait
        // lets work that follows the callback finish before a test looks into the cache.
        var before = results.Count;
        Request(extraction, digest);
        run.Until(() => results.Count > before);
        run.NextFrame();
        return results[^1];
    }

    /// <summary>
    /// The media list leads from the key to the address. The cached file is called food.zip,
    /// without the query.
    /// </summary>
    private CancellationToken Request(ProgressHandler? extraction = null, string? digest = null) =>
        AssetManager.Instance.Create<Bundle, BundleConfig>(
            Key,
            new BundleConfig { Serializer = new JsonSerializer(), MessageDigest = digest },
            new MediaListAssetDataSource([new() { name = Key, media_url = "http://service.test/bundles/food.zip?expires=1" }]),
            results.Add,
            null,
            extraction,
            null);
}
