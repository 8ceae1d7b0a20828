using System.IO.Compression;
using Norvi.app.assetmanagement;
using Norvi.app.assetmanagement.caches;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using AggregateException = Norvi.util.webapi.core.AggregateException;

namespace Norvi.Tests.Assets;

[Collection(ApplicationTests.Name)]
public sealed class AssetManagerTests : IDisposable
{
    private const string Address = "http://service.test/img/dog.jpg";

    private static readonly byte[] Picture =
        File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "content/Resources/AppIcon.png"));

    private readonly ServiceRun run = new();

    public void Dispose() => run.Dispose();

    [Fact]
    public void A_picture_is_downloaded_once_and_inflated_if_need_be()
    {
        using var compressed = new MemoryStream();
        using (var gzip = new GZipStream(compressed, CompressionMode.Compress, leaveOpen: true)) gzip.Write(Picture);
        run.Answers["img/dog.jpg"] = () => new WebAnswer(200, compressed.ToArray());

        var first = Fetch<Sprite>("dog.jpg.gz");
        Assert.Equal((compressed.Length, "dog.jpg.gz"), (first.Metrics.AssetSize, first.Asset!.Name));
        Assert.Equal(Picture, File.ReadAllBytes(CacheManager.GetCachePath("img/dog.jpg")));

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
        Assert.NotNull(Fetch<AudioClip>("dog.mp3").Exception);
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

        var refused = Assert.Throws<FactoryNotSupportedException>(() =>
            AssetManager.Instance.Create<Version>("noise", _ => { }, null));
        Assert.Equal(typeof(Version), refused.AssetType);
    }

    [Fact]
    public void Nothing_is_heard_of_cancelled_requests()
    {
        run.Answers["img/dog.jpg"] = () => new WebAnswer(200, Picture) { AfterSeconds = 1 };
        var heard = 0;
        AssetManager.Instance.Create<Sprite>("dog", new WebAssetDataSource(Address), _ => heard++, null).Cancel();
        var underWay = AssetManager.Instance.Create<Sprite>("dog", new WebAssetDataSource(Address), _ => heard++, null);
        run.Pass(0.5);
        underWay.Cancel();
        run.Pass(2);
        Assert.Equal((0, 1), (heard, run.Calls.Count));
    }

    private AssetCreated<T> Fetch<T>(string key, IAssetDataSource? source = null) where T : class
    {
        AssetCreated<T>? arrived = null;
        AssetManager.Instance.Create<T>(key, source ?? new WebAssetDataSource(Address), result => arrived = result, null);
        run.Until(() => arrived is not null);
        return arrived!;
    }
}
