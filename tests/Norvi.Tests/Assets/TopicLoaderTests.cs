/*
 * Exercises TopicLoader on its own, from shipped zips through the extracted cache to single
 * recordings fetched from the web. Open registers handlers that collect results in databases and
 * faults, then hands the loader's Initialize routine to the scheduler; the test advances the run
 * with Until, Pass or Frames until something has arrived. ServiceRun supplies scripted web answers
 * and records the calls made. Tests replace Folders.Shipped to control which zips can be found,
 * and inspect CacheManager's folders to see what was left on disk.
 */
using Norvi.app.assetmanagement;
using Norvi.app.assetmanagement.caches;
using Norvi.app.database;
using Norvi.app.events.api;
using Norvi.app.system;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using Norvi.util.json;

namespace Norvi.Tests.Assets;

/// <summary>
/// Folders, RootServices and the event queue are static, so these tests must not run beside others
/// that use them. xUnit runs the classes of one collection one after another.
/// </summary>
[Collection(ApplicationTests.Name)]
public sealed class TopicLoaderTests : IDisposable
{
    /// <summary>
    /// The key serves both as the name of the zip under Content and as the name of the folder it is
    /// extracted to in the cache.
    /// </summary>
    private static readonly string Common = ShippedZip.Key("va-animals-common");
    private static readonly string French = ShippedZip.Key("va-animals-003-mp3");

    private readonly ServiceRun run = new();
    private readonly IDisposableEventRegister events = EventQueue.CreateEventRegistry();
    private readonly List<TopicLoader> announced = [];
    /// <summary>
    /// Holds one entry for each call of the database handler, including null when the load brought
    /// no database, so its count tells how often the handler ran.
    /// </summary>
    private readonly List<PhraseDatabase?> databases = [];
    /// <summary>
    /// Gathers exceptions from both the database handler and the TopicLoaderError handler, so a
    /// failure reported through both would show up as two entries.
    /// </summary>
    private readonly List<Exception?> faults = [];

    /// <summary>
    /// Registered in the constructor, before a test can start a loader, so no announcement is
    /// missed.
    /// </summary>
    public TopicLoaderTests() => events.RegisterEventHandler<TopicBundleLoadedEvent>(loaded => announced.Add(loaded.TopicLoader));

    private static string InfoPath => LoadTopicMediaLists.GetBundleInfoPath(new Context());

    public void Dispose() => run.Dispose();

    [Fact]
    public void A_shipped_topic_opens_without_a_network_and_the_second_time_without_its_zips()
    {
        var context = new Context();
        var loader = Open(context);
        run.Until(() => databases.Count == 1);

        Assert.Equal([loader], announced);
        var folders = Directory.GetDirectories(CacheManager.CacheRoot, "va-*").Select(Path.GetFileName);
        // Ordinal order puts the digits of 003 before the letters of common, hence French first.
        Assert.Equal([French, Common], folders.Order(StringComparer.Ordinal));
        Assert.True(LocalDataHelper.LoadLocalData(InfoPath, out BundleFileList? info));
        Assert.Equal((Common, French), (info!.CommonBundlePath, info.LanguageBundlePath));
        Assert.True(info.CommonBundleSize > 100_000 && info.LanguageBundleSize > 100_000);
        Assert.True(loader.VerifyBundleFiles());
        Assert.True(loader.BundleFolderExists());

        var database = databases[0]!;
        database.OpenDatabase();
        database.LoadData(true, Language.Unknown);
        Assert.Equal(8, database.GetLanguages().Count);
        Assert.Equal("le chien", database.GetPhraseData(Language.French, "dog")!.ScriptSource);

        var pictures = new List<AssetCreated<Sprite>>();
        loader.AddHandler<Sprite>(pictures.Add);
        loader.CreateTexture("dog", 7);
        // The 7 given to CreateTexture comes back as State, which lets a caller match a result to
        // its request. The picture is there without advancing a frame, unlike the audio clips
        // below.
        Assert.Equal((512f, 7), (pictures[0].Asset!.Size.X, pictures[0].State));

        var clips = new List<AssetCreated<AudioClip>>();
        loader.AddHandler<AudioClip>(clips.Add);
        loader.CreateAudioClip("dog", null);
        // The loader holds this same context object and reads the gender at each request, so the
        // second clip comes from folder m although the loader was created with female.
        context.SwitchGender();
        loader.CreateAudioClip("dog", null);
        run.Until(() => clips.Count == 2);
        var voices = $"{French}/{French}/003/audio";
        // The names are sorted because the two clips may arrive in either order.
        Assert.Equal([$"{voices}/f/dog.mp3", $"{voices}/m/dog.mp3"], clips.Select(clip => clip.Asset!.Name).Order());
        Assert.All(clips, clip => Assert.InRange(clip.Asset!.Length, 0.25f, 5));
        Assert.True(loader.Exists<AudioClip>("yes1"));
        Assert.False(loader.Exists<AudioClip>("unicorn"));
        // A picture that does not exist throws from the call itself; nothing is passed to the
        // handler.
        Assert.Throws<InvalidOperationException>(() => loader.CreateTexture("unicorn", null));
        loader.Destroy();

        // Without the zips: what is extracted is enough.
        Folders.Shipped = CopyManifest();
        Open(context);
        // A second database can only have come from the extracted folders, since the shipped
        // folder now holds a manifest and no zips.
        run.Until(() => databases.Count == 2);
        Assert.Equal(2, announced.Count);
        // Covers both openings: neither the one from the zips nor the one from the cache called
        // the web.
        Assert.Empty(run.Calls);
        Assert.Empty(run.Faults);
        Assert.Empty(faults);
    }

    [Fact]
    public void A_topic_that_is_left_and_opened_again_at_once_arrives()
    {
        var left = Open(new Context());
        var copies = Path.Combine(CacheManager.CacheRoot, "embedded", "animals");
        // Loading has begun. How far it gets before the test looks again depends on the machine.
        run.Until(() => Directory.Exists(copies));
        // Cancelled while its copies folder already exists, so the second loader meets whatever
        // the first one left half done.
        left.Cancel();
        // The first loader has cleaned up by the time the second one's turn comes.
        RootServices.BackgroundActions.Add(() => Thread.Sleep(100));
        Open(new Context());
        run.Until(() => databases.Count == 1);
        Assert.Empty(faults);
        // Waits instead of asserting at once, because the copies may be removed only after the
        // database has been delivered.
        run.Until(() => Directory.GetFiles(copies).Length == 0);
    }

    [Fact]
    public void The_videos_of_a_shipped_topic_are_at_hand_when_it_is_open()
    {
        // For vpa the video format is the one that must be known, so audio may stay unknown here;
        // for va it is the other way round.
        var loader = Open(new Context
        {
            ActivityType = eActivityType.vpa,
            TopicLongCode = "travellingvideo",
            VideoFormat = eVideoFormat.mp4,
            AudioFormat = eAudioFormat.unknown,
        });
        run.Until(() => databases.Count == 1);

        var videos = new List<VideoAsset?>();
        loader.AddHandler<VideoAsset>(result => videos.Add(result.Asset));
        loader.CreateVideo("travellingvideo_phrase");
        Assert.True(new FileInfo(Assert.Single(videos)!.Path).Length > 100_000);
        Assert.Empty(run.Faults);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_failed_topic_is_told_once(bool wantsDatabase)
    {
        // Both bundles are damaged.
        Ship(Common, BundleZip.Make(("info.json", "[]")));
        // Three bytes are no zip at all, while the common bundle is a readable zip with the wrong
        // content. The two bundles thus fail in different ways, yet only one fault may be told.
        Ship(French, [1, 2, 3]);
        var loader = Open(new Context(), wantsDatabase);
        run.Until(() => faults.Count == 1);
        // Lets further time pass after the first fault, so that a second one would have the chance
        // to appear before the count is checked.
        run.Pass(1);

        Assert.Single(faults);
        // A wanted database has its handler called even on failure, with a null asset. Without
        // one, the fault arrives through TopicLoaderError alone.
        Assert.Equal(wantsDatabase ? 1 : 0, databases.Count);
        Assert.False(loader.BundlesInitialized);
        Assert.Empty(announced);
    }

    [Fact]
    public void A_topic_that_is_not_shipped_is_reported_as_one_that_cannot_be_had()
    {
        var cancelled = Open(new Context { TopicLongCode = "weather" });
        // One frame lets loading begin, so the cancellation hits a running loader. After it, the
        // missing topic must not be reported.
        run.Frames(1);
        cancelled.Cancel();
        run.Pass(1);
        Assert.Empty(faults);

        Open(new Context { TopicLongCode = "weather" });
        run.Until(() => faults.Count == 1);
        // The database handler adds an entry whenever it is called, so an empty list shows that
        // the fault came through TopicLoaderError.
        Assert.Empty(databases);
    }

    [Fact]
    public void The_record_of_a_topics_bundles_is_mended_or_deleted_when_it_is_not_true()
    {
        foreach (var bundle in new[] { Common, French })
        {
            Directory.CreateDirectory(CacheManager.GetCachePath(bundle));
            // Five bytes in each folder, to match the sizes of 5 in the record stored below.
            File.WriteAllText(CacheManager.GetCachePath(bundle + "/file"), "12345");
        }
        var loader = new TopicLoader(new Context());
        // The folders exist but no record describes them yet, which is enough for the check to
        // fail.
        Assert.False(loader.VerifyBundleFiles());

        LocalDataHelper.StoreLocalData(InfoPath, new BundleFileList
        {
            CommonBundlePath = $"/an/older/place/cacheRoot/{Common}",
            CommonBundleSize = 5,
            LanguageBundlePath = French,
            LanguageBundleSize = 5,
        });
        Assert.True(loader.VerifyBundleFiles());
        Assert.True(LocalDataHelper.LoadLocalData(InfoPath, out BundleFileList? mended));
        // Everything up to the cache root's own folder is cut from the stored path, leaving a
        // slash and the bundle name. A record written when the cache lay elsewhere therefore
        // remains usable.
        Assert.Equal("/" + Common, mended!.CommonBundlePath);

        // The folder now holds six bytes against the recorded five. The check fails and deletes
        // the record, so the mismatch is not carried on to later starts.
        File.AppendAllText(CacheManager.GetCachePath(Common + "/file"), "6");
        Assert.False(loader.VerifyBundleFiles());
        Assert.False(File.Exists(LocalDataHelper.GetLocalPath(InfoPath)));
    }

    [Fact]
    public void Single_recordings_come_from_a_bundle_an_earlier_copy_or_the_web()
    {
        // With no zips shipped, a recording can come only from the cache or the web.
        Folders.Shipped = BareContent.Folder;
        var loader = new TopicLoader(new Context());
        var sound = File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "Media", "tone.mp3"));
        run.Answers["streaming/animals/va-animals-003-mp3/003/audio/f/dog.mp3"] = () => new WebAnswer(200, sound);
        run.Answers["phrases/get_asset_url"] = () =>
            WebAnswer.Json("""{"Url":"http://service.test/streaming/animals/va-animals-003-mp3/003/audio/f/dog.mp3"}""");

        // Without an address the loader first asks phrases/get_asset_url, then downloads from the
        // address in the answer.
        Assert.NotNull(Fetch("dog", null).Asset);
        Assert.Equal(1, run.Paths.Count(path => path.EndsWith("dog.mp3")));
        Assert.NotNull(Fetch("dog", "http://service.test/elsewhere.mp3").Asset);
        // Still one mp3 request: the copy saved by the first fetch is used and the new address is
        // ignored.
        Assert.Equal(1, run.Paths.Count(path => path.EndsWith(".mp3")));

        // What is no sound does not stay in the place of one.
        const string cow = "streaming/animals/va-animals-003-mp3/003/audio/f/cow.mp3";
        run.Answers[cow] = () => new WebAnswer(200, "<html>Sign in to this network</html>"u8.ToArray());
        // The status is 200 but the body is a web page, as a network's sign-in page would be. The
        // result has no asset, and the next fetch must ask the web again instead of finding the
        // page stored as cow.mp3.
        Assert.Null(Fetch("cow", "http://service.test/" + cow).Asset);
        run.Answers[cow] = () => new WebAnswer(200, sound);
        Assert.NotNull(Fetch("cow", "http://service.test/" + cow).Asset);

        run.Answers.Remove("phrases/get_asset_url");
        // With neither a stored copy, an address nor an answer to the address question, the
        // failure arrives as an exception in the result.
        Assert.NotNull(Fetch("cat", null).Exception);

        var extracted = Path.Combine(CacheManager.GetCachePath(French), French, "003/audio/f/cat.mp3");
        Directory.CreateDirectory(Path.GetDirectoryName(extracted)!);
        File.WriteAllBytes(extracted, sound);
        // The key now names the file in the extracted bundle, which shows that it was found there
        // although the web still gives no address.
        Assert.Equal($"{French}/{French}/003/audio/f/cat.mp3", Fetch("cat", null).Key);

        AssetCreated<AudioClip> Fetch(string key, string? url) => FetchSingle(loader, key, url);
    }

    /// <summary>An update may bring other voices.</summary>
    [Fact]
    public void A_single_recording_of_a_shipped_topic_is_that_of_the_present_version()
    {
        var tone = File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "Media", "tone.mp3"));
        // Plants a wrong sound in two places where an earlier version could have left one: a
        // bundle folder with another ending, and the streaming folder that carries no version.
        foreach (var folder in new[] { "va-animals-003-mp3-0/va-animals-003-mp3-0", "streaming/animals/va-animals-003-mp3" })
        {
            var earlier = CacheManager.GetCachePath($"{folder}/003/audio/f/dog.mp3");
            Directory.CreateDirectory(Path.GetDirectoryName(earlier)!);
            File.WriteAllBytes(earlier, tone);
        }

        var single = FetchSingle(new TopicLoader(new Context()), "dog", null);
        Assert.NotNull(single.Asset);
        // Read before the topic is opened, so the comparison uses what the single fetch delivered
        // and not what the later extraction may write.
        var heard = File.ReadAllBytes(CacheManager.GetCachePath(single.Key));
        Open(new Context());
        run.Until(() => databases.Count == 1);
        Assert.Equal(File.ReadAllBytes(CacheManager.GetCachePath($"{French}/{French}/003/audio/f/dog.mp3")), heard);
    }

    [Fact]
    public void Contexts_and_handlers_are_checked_before_anything_is_loaded()
    {
        // Each row spoils one property and leaves the rest at the valid defaults of Context, so
        // only one rule is broken at a time. The last row changes just the activity type, because
        // the default video format is already unknown.
        var faulty = new (Context Context, string Message)[]
        {
            (new() { ActivityType = eActivityType.unknown }, "ActivityType cannot be eActivityType.unknown"),
            (new() { TopicLongCode = "" }, "TopicLongCode cannot be null or empty"),
            (new() { Language = Language.Unknown }, "Language cannot be 0"),
            (new() { AudioFormat = eAudioFormat.unknown }, "AudioFormat cannot be eAudioFormat.unknown when"),
            (new() { AudioGender = eAudioGender.unknown }, "AudioGender cannot be eAudioGender.unknown when"),
            (new() { ActivityType = eActivityType.vpa }, "VideoFormat cannot be eVideoFormat.unknown when"),
        };
        foreach (var (context, message) in faulty)
            Assert.StartsWith(message, Assert.Throws<ArgumentException>("context", () => new TopicLoader(context)).Message);

        var loader = new TopicLoader(new Context(), extractBundles: false);
        Assert.Equal("No handlers defined", Refusal());
        loader.AddHandler<TopicLoaderError>(_ => { });
        // An error handler alone does not satisfy the loader; a handler for Bundle is required as
        // well, which is why Open always adds one.
        Assert.Equal("No callback handler defined for type of Bundle", Refusal());

        // An iterator runs none of its body until it is first advanced, so MoveNext is needed to
        // reach the checks. Each call starts a new enumerator.
        string Refusal() => Assert.Throws<InvalidOperationException>(() => loader.Initialize().MoveNext()).Message;
    }

    /// <summary>
    /// The result comes to the callback given with this request, so no handler has to be added to
    /// the loader. A failed fetch also ends the wait, with the exception in the result.
    /// </summary>
    private AssetCreated<AudioClip> FetchSingle(TopicLoader loader, string key, string? url)
    {
        AssetCreated<AudioClip>? arrived = null;
        loader.CreateAssetFromWeb<AudioClip>(key, result => arrived = result, url);
        run.Until(() => arrived is not null);
        return arrived!;
    }

    private static void Ship(string bundle, byte[] zip)
    {
        // The first call moves Folders.Shipped to a copy under the persistent folder, so damaged
        // zips never overwrite the real content. Later calls keep that copy; making it again would
        // fail, as File.Copy does not replace an existing file.
        if (!Folders.Shipped.StartsWith(Folders.Persistent, StringComparison.Ordinal)) Folders.Shipped = CopyManifest();
        File.WriteAllBytes(Path.Combine(Folders.Shipped, "Content", bundle + ".zip"), zip);
    }

    private static string CopyManifest()
    {
        var content = Directory.CreateDirectory(Path.Combine(Folders.Persistent, "shipped", "Content")).FullName;
        File.Copy(Path.Combine(Folders.Shipped, "Content", "manifest.json"), Path.Combine(content, "manifest.json"));
        // Folders.Shipped points to the folder that contains Content, so the parent is returned.
        return Path.GetDirectoryName(content)!;
    }

    /// <summary>
    /// Returns as soon as the routine is scheduled, so callers must advance the run before they
    /// look for results. Handlers are added first because Initialize refuses to start without them.
    /// </summary>
    private TopicLoader Open(IActivityContext context, bool wantsDatabase = true)
    {
        var loader = new TopicLoader(context, wantsDatabase);
        if (wantsDatabase)
        {
            loader.AddHandler<PhraseDatabase>(result =>
            {
                databases.Add(result.Asset);
                if (result.Exception is not null) faults.Add(result.Exception);
            });
        }
        loader.AddHandler<Bundle>(_ => { });
        loader.AddHandler<TopicLoaderError>(result => faults.Add(result.Exception));
        RootServices.Scheduler.Run(loader.Initialize());
        return loader;
    }

    /// <summary>
    /// The defaults describe a valid picture topic in French; a test overrides only what its case
    /// needs. VideoFormat keeps the enum's zero value, which va accepts and vpa does not.
    /// </summary>
    private sealed record Context : IActivityContext
    {
        public Language Language { get; init; } = Language.French;
        public eActivityType ActivityType { get; init; } = eActivityType.va;
        public string TopicLongCode { get; init; } = "animals";
        public eAudioFormat AudioFormat { get; init; } = eAudioFormat.mp3;
        public eVideoFormat VideoFormat { get; init; }
        public eVideoClipType VideoClipType { get; set; }
        public eAudioGender AudioGender { get; set; } = eAudioGender.female;
    }
}
