/*
 * Runs the application with no topics in its own content against a running service that holds the
 * six zips in Bundles. InitializeAsync copies those zips and starts the service; each test then
 * opens the application through Open, loads topics by playing or through TopicOpening, and uses
 * Count on the service's log to see what was really asked of it. The device folder outlives a
 * single application within a test, so a second Open finds what the first one stored. The tests
 * share a collection because the code they drive keeps static state, such as TopicManager.
 */
using Norvi.app.activities.browse;
using Norvi.app.assetmanagement;
using Norvi.app.topics;
using Norvi.Service.Hosting;
using Norvi.shared.models;
using Norvi.Tests.Engine;
using Norvi.Tests.Games;
using Norvi.Tests.Hosting;
using Norvi.Tests.Service;
using AggregateException = Norvi.util.webapi.core.AggregateException;
using GameTopic = Norvi.app.activities.game.TopicContext;
using Topic = Norvi.app.topics.Topic;

namespace Norvi.Tests.Assets;

/// <summary>An application that is shipped without topics, and the real service that has them.</summary>
[Collection(ApplicationTests.Name)]
public sealed class TopicDownloadTests : IAsyncLifetime
{
    private const string List = "topic/get_topic_media_list";
    private const string Lists = "topic/get_topic_media_lists";

    private static readonly GameTopic Animals = new(eActivityType.va, "animals", Language.French);
    private static readonly GameTopic Clothes = new(eActivityType.va, "clothes", Language.French);
    private static readonly GameTopic Travelling = new(eActivityType.vpa, "travellingvideo", Language.French);

    private static readonly string[] Bundles =
    [
        "va-animals-common", "va-animals-003-mp3", "va-clothes-common", "va-clothes-003-mp3",
        "vpa-travellingvideo-common", "vpa-travellingvideo-003-mp4",
    ];

    private readonly TemporaryFolder device = new();
    private readonly TopicFolder topics = new();
    /// <summary>
    /// Filled by InitializeAsync, which xUnit awaits before the test method, so tests may use it
    /// without a null check.
    /// </summary>
    private RunningService service = null!;
    private bool isStopped;

    public async ValueTask InitializeAsync()
    {
        topics.CopyShipped(Bundles);
        service = await RunningService.Start(topics.Path);
        service.Service.SetUp(device["service.json"]);
    }

    /// <summary>
    /// The service goes first because it serves from the topics folder, which is deleted next. A
    /// test that has already stopped the service sets isStopped, so it is not disposed twice.
    /// </summary>
    public async ValueTask DisposeAsync()
    {
        if (!isStopped) await service.DisposeAsync();
        topics.Dispose();
        device.Dispose();
    }

    [Fact]
    public async Task Topics_are_fetched_once_and_open_without_the_service_ever_after()
    {
        using (var game = new GameRun(Open()))
        {
            Assert.False(TopicManager.IsTopicDownloaded(Language.French, Find(Animals)));
            game.Start();
            game.PressStart();
            game.PickRight();
            game.GoBack();
            game.App.UntilShown<BrowseActivity>();
            Assert.True(TopicManager.IsTopicDownloaded(Language.French, Find(Animals)));
            AssertHasVideo(TopicOpening.Run(game.App, Travelling));

            Assert.Equal("open", TopicOpening.Run(game.App, Animals).Told);
            AssertHasVideo(TopicOpening.Run(game.App, Travelling));
            // Two topics were opened, so two list questions and two zips for each, four downloads.
            // Opening both again above added nothing to either count.
            Assert.Equal((2, 4), (Count(List), Count("downloads/")));
        }

        // Set before the await, so that DisposeAsync leaves the service alone even if stopping it
        // throws here.
        isStopped = true;
        await service.DisposeAsync();
        // Puts the year of each stored expiry back to 2001, so the lists on the device are out of
        // date while no service is there to renew them.
        foreach (var list in Directory.GetFiles(device["localData"], "topicMediaLists.txt", SearchOption.AllDirectories))
            File.WriteAllText(list, System.Text.RegularExpressions.Regex.Replace(File.ReadAllText(list), @"(?<=expiry"":"")\d{4}", "2001"));
        using var app = Open();
        Assert.Equal("open", TopicOpening.Run(app, Animals).Told);
        AssertHasVideo(TopicOpening.Run(app, Travelling));
        // Clothes was never opened, so nothing of it is on the device and the stopped service
        // cannot supply it.
        Assert.Equal("no topic", TopicOpening.Run(app, Clothes).Told);
        Assert.Equal(2, app.Entries.Count(entry => entry.Message.Contains("expired or invalid")));
    }

    [Fact]
    public void A_batch_tells_its_size_and_spares_the_picture_topics_their_own_question()
    {
        using var app = Open();
        var batch = new TopicListLoader(Language.French);
        app.Await(batch.GetTopicsDownloadMediaList([Find(Animals), Find(Clothes), Find(Travelling)]));

        // The batch covers three topics with two zips each, so its total must equal the byte
        // lengths of all six.
        Assert.Equal(Bundles.Sum(name => new FileInfo(ShippedZip.Path(name)).Length), batch.TotalFileSize);
        Assert.Equal(
            ["va-animals-3-mp3", "va-clothes-3-mp3", "vpa-travellingvideo-3-mp4"],
            Directory.GetFiles(device["localData"], "topicMediaLists.txt", SearchOption.AllDirectories)
                .Select(file => Directory.GetParent(file)!.Name).Order());
        Assert.Equal(("open", "open"), (TopicOpening.Run(app, Animals).Told, TopicOpening.Run(app, Clothes).Told));
        // One batch question stored the lists of all three topics. Opening two of them afterwards
        // used those, so the single-topic path was never called.
        Assert.Equal((1, 0), (Count(Lists), Count(List)));
    }

    [Theory]
    [InlineData(1, null)]
    [InlineData(null, 503)]
    public void A_refused_batch_ends_its_task(int? code, int? status)
    {
        using var app = Open();
        // The two cases refuse in different ways: an answer carrying code 1, and an HTTP status of
        // 503. Both must surface as the same exception.
        service.Service.Script[Lists] = new ScriptedReply { Code = code, Status = status };
        var batch = new TopicListLoader(Language.French);
        // This is the project's own AggregateException, chosen by the alias at the top, not the
        // one in System.
        Assert.Throws<AggregateException>(() => app.Await(batch.GetTopicsDownloadMediaList([Find(Animals)])));
        Assert.Equal(0, batch.TotalFileSize);
    }

    [Fact]
    public void A_game_whose_download_breaks_says_so_and_plays_at_the_next_try()
    {
        using var game = new GameRun(Open());
        // Promises 100000 bytes but sends only a few, so the download breaks off in the middle
        // instead of being refused at the start.
        using var vanishing = new LocalServer("HTTP/1.1 200 OK\r\nContent-Length: 100000\r\n\r\nPK and no more");
        var list = game.App.Await(new LoadTopicMediaLists(Animals).GetTopicMediaList());
        list[1].media_url = $"{vanishing.Address}sounds.zip";
        // Storing the altered list makes the game take its addresses from it, which leads one of
        // the two downloads to the vanishing server.
        LoadTopicMediaLists.StoreTopicMediaList(Animals, list);
        GameRun.Begin();
        game.App.Until(() => game.App.Sees("Network unavailable"));
        game.App.Pass(1);
        game.App.Click("m_ButtonA");
        game.App.UntilShown<BrowseActivity>();
        Assert.False(TopicManager.IsTopicDownloaded(Language.French, Find(Animals)));

        game.Start();
        game.PressStart();
        game.PickRight();
        // The first list question was the test's own and the second came with the new try, so the
        // altered list was not used again. The common zip was requested from the service once over
        // both tries.
        Assert.Equal((2, 1), (Count(List), Count($"downloads/{ShippedZip.Key("va-animals-common")}.zip")));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_damaged_topic_is_dropped_only_when_the_service_can_send_it_again(bool isReachable)
    {
        using var game = new GameRun(Open());
        // The connection string is used here as the plain path of the phrase database file, which
        // the next line overwrites.
        var phrases = TopicOpening.Run(game.App, Animals).Databases[0].Asset!.SQLiteDatabase.ConnectionString;
        File.WriteAllText(phrases, "cut short");
        if (!isReachable) service.Service.Script["connectionTest/test_connection"] = new ScriptedReply { Drops = true };
        GameRun.Begin();
        game.App.Until(() => game.App.Sees("Phrase Data Error"));
        game.App.Pass(1);
        // When the service is reachable, both values are false: the file is gone and the topic
        // counts as not downloaded. When the connection test is dropped, both are true, so the
        // damaged copy stays.
        Assert.Equal((!isReachable, !isReachable), (File.Exists(phrases), TopicManager.IsTopicDownloaded(Language.French, Find(Animals))));
    }

    private static Topic Find(GameTopic topic) => TopicManager.GetTopic(topic.TopicLongCode, topic.ActivityType)!;

    private static void AssertHasVideo(TopicOpening opening)
    {
        Assert.Equal("open", opening.Told);
        VideoAsset? video = null;
        // The handler must be in place before CreateVideo, which delivers its result within the
        // call; the path is read directly afterwards.
        opening.Loader.AddHandler<VideoAsset>(result => video = result.Asset);
        opening.Loader.CreateVideo("travellingvideo_phrase");
        Assert.True(new FileInfo(video!.Path).Length > 100_000);
    }

    /// <summary>Calls that the service has answered: those of this path, or of all below a folder.</summary>
    private int Count(string path)
    {
        // The space matters because the path of the single list is the beginning of the path of
        // the batch; without it, a batch call would count as both. A path ending in a slash is
        // matched as a prefix of whatever follows.
        lock (service.Lines) return service.Lines.Count(line => line.Contains(path.EndsWith('/') ? path : path + " "));
    }

    /// <summary>
    /// Returns once the browse screen is shown. Each call uses the same device folder, so calling
    /// it again acts as a restart with stored data kept.
    /// </summary>
    private TestApp Open()
    {
        var app = new TestApp(device.Path, online: true, shipped: BareContent.Folder);
        app.UntilShown<BrowseActivity>();
        return app;
    }
}
