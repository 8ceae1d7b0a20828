/*
 * Drives the asset manager against scripted web answers and checks what reaches its callbacks. A
 * test puts an answer for img/dog.jpg, or a file in the cache, into place and then mostly calls
 * Fetch, which starts a request and runs the program until the result is there. A result carries
 * an asset or an exception, so failed loads are read from the result and not caught. The manager
 * and the cache are static, so each test gets a run of its own and disposes of it at the end.
 */
using System.IO.Compression;
using Norvi.app.assetmanagement;
using Norvi.app.assetmanagement.caches;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using SkiaSharp;
using AggregateException = Norvi.util.webapi.core.AggregateException;

namespace Norvi.Tests.Assets;

[Collection(ApplicationTests.Name)]
public sealed class AssetManagerTests : IDisposable
{
    private const string Address = "http://service.test/img/dog.jpg";

    /// <summary>
    /// Real picture bytes, so that decoding succeeds. The icon must lie beside the test binaries,
    /// or the whole class fails to initialise.
    /// </summary>
    private static readonly byte[] Picture =
        File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "content/Resources/AppIcon.png"));

    private readonly ServiceRun run = new();

    public void Dispose() => run.Dispose();

    [Fact]
    public void A_picture_is_downloaded_once_and_inflated_if_need_be()
    {
        using var compressed = new MemoryStream();
        // The gzip stream writes its last bytes when it is disposed, so it has to be closed before
        // ToArray. leaveOpen keeps the memory stream alive, whose Length is compared below.
        using (var gzip = new GZipStream(compressed, CompressionMode.Compress, leaveOpen: true)) gzip.Write(Picture);
        run.Answers["img/dog.jpg"] = () => new WebAnswer(200, compressed.ToArray());

        var first = Fetch<Sprite>("dog.jpg.gz");
        // The size told is that of the bytes sent, still compressed, while the cache file checked
        // next holds the inflated picture.
        Assert.Equal((compressed.Length, "dog.jpg.gz"), (first.Metrics.AssetSize, first.Asset!.Name));
        Assert.Equal(Picture, File.ReadAllBytes(CacheManager.GetCachePath("img/dog.jpg")));

        // Another key with the same address finds the cached file, so the count of calls stays at
        // one.
        Assert.Equal(first.Asset.Size, Fetch<Sprite>("dog.jpg").Asset!.Size);
        Assert.Single(run.Calls);
        AssetManager.Instance.Destroy(first.Asset);
        Assert.Null(first.Asset.Picture);
    }

    [Theory]
    [InlineData(404, "no picture", "404")]
    [InlineData(200, "", "Response returned no data.")]
    [InlineData(0, "", "Nothing can be reached")]
    public void Whatever_goes_wrong_with_a_download_is_told(int status, string body, string reason)
    {
        run.Answers["img/dog.jpg"] = () => new WebAnswer(status, System.Text.Encoding.UTF8.GetBytes(body));
        Assert.Contains(reason, Assert.IsType<AggregateException>(Fetch<Sprite>("dog.jpg").Exception).Message);
        // Fetch uses the same address for every key, so the sound meets the same bad answer as the
        // picture.
        Assert.NotNull(Fetch<AudioClip>("dog.mp3").Exception);
        // A body that came with a failure must not be kept, or the next request would take it for
        // the picture.
        Assert.False(File.Exists(CacheManager.GetCachePath("img/dog.jpg")));
    }

    [Fact]
    public void Damaged_files_are_failures_and_unknown_types_are_refused()
    {
        Directory.CreateDirectory(CacheManager.CacheRoot);
        File.WriteAllText(CacheManager.GetCachePath("noise"), "neither a picture nor a sound");
        Assert.IsType<InvalidDataException>(Fetch<Sprite>("noise", CacheManager.DataSource).Exception);
        Assert.NotNull(Fetch<AudioClip>("noise", CacheManager.DataSource).Exception);
        Assert.NotNull(Fetch<Sprite>("nothing", CacheManager.DataSource).Exception);

        // A type without a factory is thrown out of Create itself and doesn't reach the callback.
        var refused = Assert.Throws<FactoryNotSupportedException>(() =>
            AssetManager.Instance.Create<Version>("noise", _ => { }, null));
        Assert.Equal(typeof(Version), refused.AssetType);
    }

    [Fact]
    public void A_picture_takes_only_settings_of_its_kind_and_keeps_its_own_size()
    {
        run.Answers["img/dog.jpg"] = () => new WebAnswer(200, Picture);
        // Loading the picture first matters: both calls below then answer before Create returns,
        // as results is read without running another frame.
        var size = Fetch<Sprite>("dog").Asset!.Size;
        var results = new List<AssetCreated<Sprite>>();
        foreach (var config in new object[] { new TextureConfig { width = 4, height = 4 }, new DatabaseConfig() })
            AssetManager.Instance.Create<Sprite, object>("dog", config, new WebAssetDataSource(Address), results.Add, null, null, null);
        Assert.Equal(size, results[0].Asset!.Size);
        Assert.Equal("assetRequest.config", Assert.IsType<ArgumentException>(results[1].Exception).ParamName);
    }

    [Fact]
    public void A_resized_picture_is_sampled_between_its_pixels()
    {
        using var bitmap = new SKBitmap(2, 1) { Pixels = [SKColors.Black, new SKColor(200, 0, 0)] };
        using var source = new Sprite("two", SKImage.FromBitmap(bitmap));
        using var resized = TextureAssetFactory.ResizeTexture(source, 4, 2);
        using var pixels = SKBitmap.FromImage(resized.Picture);
        // The reds fit sampling at x / 4 * 2 - 0.5, held within the row: -0.5 and 0 give 0, 0.5
        // gives 100 and 1 gives 200. The second row repeats the first, since the source has only
        // one.
        Assert.Equal([0, 0, 100, 200, 0, 0, 100, 200], pixels.Pixels.Select(pixel => (int)pixel.Red));
    }

    [Fact]
    public void Nothing_is_heard_of_cancelled_requests()
    {
        run.Answers["img/dog.jpg"] = () => new WebAnswer(200, Picture) { AfterSeconds = 1 };
        var heard = 0;
        AssetManager.Instance.Create<Sprite>("dog", new WebAssetDataSource(Address), _ => heard++, null).Cancel();
        var underWay = AssetManager.Instance.Create<Sprite>("dog", new WebAssetDataSource(Address), _ => heard++, null);
        // Half a second lets the request go out but not be answered, which takes a whole one. The
        // two seconds after Cancel would bring the answer if anybody still listened.
        run.Pass(0.5);
        underWay.Cancel();
        run.Pass(2);
        Assert.Equal((0, 1), (heard, run.Calls.Count));
    }

    private AssetCreated<T> Fetch<T>(string key, IAssetDataSource? source = null) where T : class
    {
        // Stays null until the callback has run, which is what the loop below waits for.
        AssetCreated<T>? arrived = null;
        AssetManager.Instance.Create<T>(key, source ?? new WebAssetDataSource(Address), result => arrived = result, null);
        run.Until(() => arrived is not null);
        return arrived!;
    }
}
