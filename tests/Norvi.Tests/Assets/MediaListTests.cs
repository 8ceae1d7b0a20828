/*
 * Opens topics whose bundles come from the service, from the asking for the media list to the
 * extracted folders, and checks what the player is told and what stays on disk. The constructor
 * calls Offer, which fills the list field and scripts sound answers for it. A test then spoils the
 * list, an answer or a stored file and runs a TopicOpening, whose Told says how it ended. Many
 * tests end with a second opening, which shows whether the first left anything harmful behind.
 */
using Norvi.app.activities.game;
using Norvi.app.assetmanagement;
using Norvi.app.assetmanagement.caches;
using Norvi.app.system;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.json;
using Norvi.util.webapi.platform;
using GameTopic = Norvi.app.activities.game.TopicContext;
using Topic = Norvi.app.topics.Topic;

namespace Norvi.Tests.Assets;

/// <summary>A topic that is not shipped, and a service, a disk and stored files on their bad days.</summary>
[Collection(ApplicationTests.Name)]
public sealed class MediaListTests : IDisposable
{
    private const string ListCall = "topic/get_topic_media_list";
    private const string Web = "http://service.test/";
    private const string Common = "va-food-common-3";
    private const string French = "va-food-003-mp3-3";

    /// <summary>
    /// Its language is number 3, which appears as 003 in the keys of its bundles.
    /// </summary>
    private static readonly GameTopic Food = new(eActivityType.va, "food", Language.French);

    private readonly ServiceRun run = new();
    /// <summary>
    /// The scripted list call serialises this field when it is asked, so entries changed after
    /// Offer still reach the program.
    /// </summary>
    private List<TopicMediaListResponse> list = [];

    public MediaListTests() => Offer();

    private static string ListPath => LoadTopicMediaLists.GetStoredTopicMediaListPath(Food);
    private static string InfoPath => LoadTopicMediaLists.GetBundleInfoPath(Food);

    /// <summary>Everything directly in the cache.</summary>
    private static string Cached => Directory.Exists(CacheManager.CacheRoot)
        ? string.Join(' ', Directory.GetFileSystemEntries(CacheManager.CacheRoot).Select(Path.GetFileName).Order(StringComparer.Ordinal))
        : "";

    /// <summary>
    /// Counts only the calls for a single topic's list, as the downloads of zips are among the
    /// paths too.
    /// </summary>
    private int ListCalls => run.Paths.Count(path => path == ListCall);

    public void Dispose() => run.Dispose();

    /// <summary>
    /// Of two common bundles with the same version the first stays, and the rest keep their order.
    /// A name in capitals doesn't count as common, nor does one that merely contains the word and
    /// has a language.
    /// </summary>
    [Theory]
    [InlineData("common:3 common:5 fr:1", "common:5 fr:1")]
    [InlineData("fr:1 common-a:5 de:2 common-b:5", "common-a:5 fr:1 de:2")]
    [InlineData("fr:1", "fr:1")]
    [InlineData("common:1 fr-commonwords:2", "common:1 fr-commonwords:2")]
    [InlineData("Common:2 common:1", "common:1 Common:2")]
    public void The_newest_common_bundle_comes_first_and_alone(string offered, string kept)
    {
        // Each word is a name and a version. The first two letters set the language, and anything
        // but fr and de leaves it null, as a common bundle has it.
        var bundles = offered.Split(' ').Select(bundle => bundle.Split(':')).Select(bundle => new TopicMediaListResponse
        {
            name = bundle[0],
            version_number = long.Parse(bundle[1]),
            language_enum_code = bundle[0][..2] switch { "fr" => 3, "de" => 4, _ => null },
        });
        var filtered = new TopicMediaListDownloadFilter().Filter(bundles);
        Assert.Equal(kept, string.Join(' ', filtered.Select(bundle => $"{bundle.name}:{bundle.version_number}")));
    }

    /// <summary>
    /// A bad list ends with no topic and an empty cache. With a good list and one bad bundle the
    /// common bundle stays, since it is whole and the next try can use it.
    /// </summary>
    [Theory]
    [InlineData("no list: no connection", "no topic", "")]
    [InlineData("no list: null", "no topic", "")]
    [InlineData("no list: []", "no topic", "")]
    [InlineData("no list: [null,{}]", "no topic", "")]
    [InlineData("no list: [{\"name\":7}]", "no topic", "")]
    [InlineData("no list: {\"name\":\"x\"}", "no topic", "")]
    [InlineData("two without a language", "no topic", "")]
    [InlineData("another language", "no topic", "")]
    [InlineData("a name that is not the key", "no bundle", Common)]
    [InlineData("the address of a file", "no bundle", Common)]
    [InlineData("status 0", "no bundle", Common)]
    [InlineData("status 403", "no bundle", Common)]
    [InlineData("status 404", "no bundle", Common)]
    [InlineData("status 500", "no bundle", Common)]
    [InlineData("status 200", "no bundle", Common)]
    [InlineData("both refused", "no bundle", "")]
    [InlineData("no manifest", "no bundle", Common)]
    public void A_fault_is_told_once_leaves_only_whole_bundles_and_the_next_try_asks_anew(string fault, string told, string cached)
    {
        // At most three parts, so that the third keeps a whole reply with its blanks. The arm for
        // "no connection" must precede the general one, which would send these words as a reply.
        // "no manifest" has only two parts and falls to the last arm.
        switch (fault.Split(' ', 3))
        {
            case ["no", "list:", "no connection"]: run.Answers.Remove(ListCall); break;
            case ["no", "list:", var reply]: run.Answers[ListCall] = () => WebAnswer.Json(reply); break;
            case ["two", ..]: (list[1].language_enum_code, list[1].name) = (null, "other"); break;
            case ["another", ..]: list[1].language_enum_code = 4; break;
            case ["a", ..]: list[1].name = "../../escaped"; break;
            // The zip exists and is readable, so the failure can only come from the kind of
            // address and not from a missing file.
            case ["the", ..]: list[1].media_url = new Uri(ShippedZip.Path("va-animals-003-mp3")).AbsoluteUri; break;
            case ["status", var status]: run.Answers[French + ".zip"] = () => new WebAnswer(int.Parse(status), []); break;
            case ["both", ..]: run.Answers[Common + ".zip"] = run.Answers[French + ".zip"] = () => new WebAnswer(403, []); break;
            default: run.Answers[French + ".zip"] = () => new WebAnswer(200, BundleZip.Make(("dog.mp3", "a sound"))); break;
        }
        var opening = TopicOpening.Run(run, Food);

        Assert.Equal((told, cached), (opening.Told, Cached));
        // Faults of the list arrive as errors of the topic, those of a bundle as the exception of
        // a database, so the dialog is derived from whichever was told.
        var dialog = told == "no topic" ? LoadingFailure.OfTopic(opening.Errors[0]) : LoadingFailure.OfDatabase(opening.Databases[0].Exception);
        Assert.Contains(dialog, new[] { LoadingFailure.Network, LoadingFailure.Request });
        Assert.False(opening.Loader.BundleFolderExists());
        // Not even the media list may be stored after a fault, or the next try would use it
        // instead of asking.
        Assert.Empty(FilesOutsideTheCache());

        Offer();
        // Two calls in all, one for each opening.
        Assert.Equal(("open", 2), (TopicOpening.Run(run, Food).Told, ListCalls));
    }

    /// <summary>
    /// The addresses share a file name, have none, are bare keys or have nothing to do with the
    /// bundle. The folder must follow from the bundle's name alone.
    /// </summary>
    [Theory]
    [InlineData("a/bundle.zip", "b/bundle.zip")]
    [InlineData("a/", "b/")]
    [InlineData(Common, French)]
    [InlineData(French + ".zip", "sounds")]
    public void Each_bundle_gets_into_its_own_folder_whatever_its_address(string common, string french)
    {
        (run.Answers[common], run.Answers[french]) = (run.Answers[Common + ".zip"], run.Answers[French + ".zip"]);
        (list[0].media_url, list[1].media_url) = (Web + common + "?signature=a/b.zip", Web + french);
        // Both zips lie on the disk before either is extracted.
        using var gate = new ManualResetEventSlim();
        // Wraps the answer already in place, so it has to come after the answers were moved to
        // their new addresses.
        run.Answers[french] = Gated(run.Answers[french], gate);
        var opening = new TopicOpening(Food);
        run.Until(() => run.Paths.Contains(french));
        // The second zip has been asked for by now, and ten frames let it arrive while the
        // background work is still held up.
        run.Frames(10);
        gate.Set();
        // The cache is listed in ordinal order, where the digits of 003 come before the c of
        // common.
        run.Until(() => opening.Told == "open" && Cached == $"{French} {Common}");
        // Each zip has an inner folder named after its own key, so this path exists only if the
        // right zip went into the right folder.
        Assert.All([Common, French], key => Assert.True(Directory.Exists(CacheManager.GetCachePath($"{key}/{key}"))));

        static Func<WebAnswer> Gated(Func<WebAnswer> answer, ManualResetEventSlim gate) => () =>
        {
            // Holds up the background queue from the moment the zip is asked for. The limit of 20
            // seconds keeps a failed test from hanging.
            RootServices.BackgroundActions.Add(() => gate.Wait(TimeSpan.FromSeconds(20)));
            return answer();
        };
    }

    /// <summary>
    /// The first code puts the word common into the key of the language bundle as well. The second
    /// would climb out of its folder if it were used as part of a path.
    /// </summary>
    [Theory]
    [InlineData("commonwords", "open")]
    [InlineData("x/../../../escaped", "no topic")]
    public void A_topic_code_neither_misleads_the_loader_nor_chooses_a_path(string code, string told)
    {
        Offer(code);
        Assert.Equal(told, TopicOpening.Run(run, new GameTopic(eActivityType.va, code, Language.French)).Told);
        Assert.All(FilesOutsideTheCache(), file => Assert.StartsWith("localData/topicMediaLists/", file));
    }

    [Theory]
    [InlineData("good", 0)]
    [InlineData("in the other order", 0)]
    [InlineData("expired this moment", 1)]
    [InlineData("damaged", 1)]
    [InlineData("one", 1)]
    [InlineData("three", 1)]
    [InlineData("a null", 1)]
    [InlineData("two common ones", 1)]
    public void A_stored_list_is_used_only_while_it_is_good(string stored, int calls)
    {
        // A negative size counts as nothing: 3 << 19 is 1,572,864 bytes, exactly the 1.5 MiB
        // expected below, and five bytes less would already differ as a float.
        list[0].file_size = -5;
        list[1].file_size = 3 << 19;
        var (common, french) = (Describe("food", 3, null), Describe("food", 3, 3));
        (common.file_size, french.file_size) = (list[0].file_size, list[1].file_size);
        // An expiry that equals the present moment is already over.
        if (stored == "expired this moment") french.media_url_expiry = Clock.UtcNow;
        // The arms left out, good, expired and damaged, store the regular pair. The damage is done
        // to the file afterwards.
        LoadTopicMediaLists.StoreTopicMediaList(Food, stored switch
        {
            "in the other order" => [french, common],
            "one" => [french],
            "three" => [common, french, french],
            "a null" => [null!, french],
            "two common ones" => [common, common],
            _ => [common, french],
        });
        if (stored == "damaged") File.WriteAllText(LocalDataHelper.GetLocalPath(ListPath), "{\"Responses\":[{");

        var lists = new LoadTopicMediaLists(Food);
        run.Await(lists.GetTopicMediaList());
        Assert.Equal(1.5f, lists.TotalDownloadSize);
        // A bad list costs one call and not two, because the list fetched by the loader above is
        // stored and serves this opening.
        Assert.Equal(("open", calls), (TopicOpening.Run(run, Food).Told, ListCalls));
    }

    [Fact]
    public void A_stored_list_names_no_file_of_the_device()
    {
        list[1].media_url = "file:///etc/passwd";
        LoadTopicMediaLists.StoreTopicMediaList(Food, list);
        Assert.True(LoadTopicMediaLists.LoadStoredTopicMediaList(Food, out var stored, ignoreExpiry: false));
        // The entry itself is kept and only loses its address, so its bundle can still be found if
        // it is already on disk.
        Assert.Equal([list[0].media_url, null], stored.Select(bundle => bundle.media_url));
    }

    [Theory]
    [InlineData("no list is stored", "open")]
    [InlineData("a newer list has expired", "open")]
    [InlineData("a newer list is half fetched", "open")]
    [InlineData("a newer list has no addresses", "open")]
    [InlineData("the record has full paths", "open")]
    [InlineData("a folder has changed", "no topic")]
    [InlineData("the record's path is null", "no topic")]
    [InlineData("the record's path leads out", "no topic")]
    [InlineData("the record's path is the cache", "no topic")]
    public void Offline_a_topic_opens_as_it_was_last_played(string state, string told)
    {
        // This first opening is online and leaves both bundles and the record of them on disk. All
        // states below are changes to that.
        TopicOpening.Run(run, Food);
        LocalDataHelper.ClearLocalData(ListPath);
        LocalDataHelper.LoadLocalData(InfoPath, out BundleFileList? record);
        // Describes version 4 without fetching it, so the newer list points to bundles that aren't
        // there.
        Offer(version: 4);
        switch (state)
        {
            case "a newer list has expired": list[0].media_url_expiry = Clock.UtcNow; break;
            // Only one of the two new bundles has a folder, so the topic has to fall back on the
            // older pair.
            case "a newer list is half fetched":
                Directory.CreateDirectory(CacheManager.GetCachePath("va-food-common-4"));
                File.WriteAllText(CacheManager.GetCachePath("va-food-common-4/info.json"), BundleZip.CommonInfo);
                break;
            case "a newer list has no addresses": list[0].media_url = null; break;
            case "the record has full paths": record!.CommonBundlePath = $"/an/older/cacheRoot/{Common}"; break;
            // One more byte in the folder no longer agrees with the size in the record.
            case "a folder has changed": File.WriteAllText(CacheManager.GetCachePath(French + "/more"), "1"); break;
            case "the record's path is null": record!.LanguageBundlePath = null; break;
            case "the record's path leads out": record!.CommonBundlePath = "../localData"; break;
            // The size is set to the sum of both bundles, so that it fits the whole cache and only
            // the path can give the record away.
            case "the record's path is the cache":
                (record!.CommonBundlePath, record.CommonBundleSize) = ("/", record.CommonBundleSize + record.LanguageBundleSize);
                break;
        }
        // The list is stored after the switch, so that it contains the changes made there. In the
        // other states no list is stored at all.
        if (state.StartsWith("a newer")) LoadTopicMediaLists.StoreTopicMediaList(Food, list);
        LocalDataHelper.StoreLocalData(InfoPath, record);
        // From here on every call fails, as it would offline.
        run.Answers.Clear();

        var opening = TopicOpening.Run(run, Food);
        Assert.Equal(told, opening.Told);
        // A record that fails its check is deleted, so it isn't tried again.
        Assert.Equal(told == "open", LocalDataHelper.HasLocalData(InfoPath));
        Assert.Equal(told != "open", run.Entries.Exists(entry => entry.Message.Contains("Verification of bundle info failed")));
        // Only the last two count, since part of a newer pair may have been loaded before the
        // fallback.
        if (told == "open") Assert.Equal([Common, French], opening.Bundles.TakeLast(2));
        // Compares the start only, because the half fetched version 4 sorts behind these two and
        // may still be there.
        Assert.StartsWith($"{French} {Common}", Cached);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_disk_that_is_full_or_forbidden_is_told_and_costs_no_topic_that_was_fetched_before(bool isFull)
    {
        TopicOpening.Run(run, Food);
        Offer("drink");
        // The download is written to this name first, so whatever stands here stops it at the
        // first write.
        var zip = CacheManager.GetCachePath("va-drink-003-mp3-3.zip.part");
        // Not even an administrator may open a folder for writing.
        _ = isFull ? File.CreateSymbolicLink(zip, "/dev/full") : Directory.CreateDirectory(zip);
        var opening = TopicOpening.Run(run, new GameTopic(eActivityType.va, "drink", Language.French));
        Assert.Equal(LoadingFailure.Storage, LoadingFailure.OfDatabase(Assert.Single(opening.Databases).Exception));

        run.Answers.Clear();
        // The answers are gone, so this can only open from what the first opening left on disk.
        Assert.Equal("open", TopicOpening.Run(run, Food).Told);
    }

    [Theory]
    [InlineData(ListCall)]
    [InlineData(French + ".zip")]
    [InlineData("the extraction of the second bundle")]
    public void Nothing_is_heard_of_a_cancelled_topic_and_a_new_start_works(string during)
    {
        // Five seconds keep the call under way while it is cancelled. The third row is no path and
        // finds no answer, so nothing is delayed there.
        if (run.Answers.GetValueOrDefault(during) is { } answer) run.Answers[during] = () => answer() with { AfterSeconds = 5 };
        var opening = new TopicOpening(Food);
        var hasFirst = false;
        // For the third row the first finished bundle cancels the loader, before the second one is
        // through.
        opening.Loader.AddHandler<Bundle>(_ =>
        {
            hasFirst = true;
            opening.Loader.Cancel();
        });
        run.Until(() => run.Paths.Contains(during) || hasFirst);
        // In the third row this is a second Cancel, which must do no harm.
        opening.Loader.Cancel();
        // Longer than the delay of five seconds, so a late answer would arrive within it.
        run.Pass(10);
        Assert.Equal(("", true), (opening.Told, opening.Routine.IsCompletedSuccessfully));
        // Whole bundles may stay, partial files may not. The empty text is what splitting an empty
        // cache gives.
        Assert.Subset(new HashSet<string> { Common, French, "" }, Cached.Split(' ').ToHashSet());

        Assert.Equal("open", TopicOpening.Run(run, Food).Told);
    }

    [Fact]
    public void A_batch_stores_what_was_asked_for_and_skips_the_rest()
    {
        list[1].media_url = "file:///etc/passwd";
        Offer("drink", into: list);
        Offer("stray", into: list);
        // Gives drink a third entry, a second common bundle, and the list a null.
        list.AddRange([Describe("drink", 4, null), null!]);
        run.Answers["topic/get_topic_media_lists"] = () => Json(new TopicsDownloadMediaListResponse { topic_responses = list });
        var batch = new TopicListLoader(Language.French);
        run.Await(batch.GetTopicsDownloadMediaList([new Topic(1, "food", eActivityType.va), new Topic(2, "drink", eActivityType.va)]));

        Assert.Equal(
            ["localData/topicMediaLists/va-drink-3-mp3/topicMediaLists.txt", "localData/" + ListPath], FilesOutsideTheCache().Order());
        Assert.DoesNotContain("passwd", File.ReadAllText(LocalDataHelper.GetLocalPath(ListPath)));
        // Two entries of stray and the null one.
        Assert.Equal(3, run.Entries.Count(entry => entry.Message.Contains("nobody asked for")));
        // The 3 is the number of entries for drink, where a pair is expected. It is only logged,
        // as the list was stored all the same.
        Assert.Contains(run.Entries, entry => entry.Message.EndsWith("Not sorted the media list correctly3"));

        // A topic whose two zips lie in its folder is not asked for.
        Directory.CreateDirectory(CacheManager.GetCachePath("food"));
        // The files add up: the first round finds only the common zip and asks, the second finds
        // both and doesn't. Empty files will do, as only their presence counts.
        foreach (var (key, asked) in new[] { (Common, true), (French, false) })
        {
            File.WriteAllText(CacheManager.GetCachePath($"food/{key}.zip"), "");
            run.Await(batch.GetTopicsDownloadMediaList([new Topic(1, "food", eActivityType.va)]));
            // A call must go out in the second round too, otherwise the last one would still be
            // that of the first round, which names food.
            Assert.Equal(asked, run.Calls[^1].Text.Contains("food"));
        }
    }

    private static WebAnswer Json(object reply) => WebAnswer.Json(new JsonSerializer().Serialize(reply)!);

    private static TopicMediaListResponse Describe(string topic, int version, long? language)
    {
        // Any language that isn't null gets the key of language 3. Describe("food", 3, null) gives
        // va-food-common-3, and with 3 for the language va-food-003-mp3-3.
        var key = language is null ? $"va-{topic}-common-{version}" : $"va-{topic}-003-mp3-{version}";
        return new TopicMediaListResponse
        {
            activity_type = "va",
            topic_code = topic,
            language_enum_code = language,
            media_format = language is null ? "common" : "mp3",
            name = key,
            version_number = version,
            media_url = $"{Web}{key}.zip",
            media_url_expiry = Clock.UtcNow.AddHours(1),
        };
    }

    /// <summary>Has the service offer a topic as it should.</summary>
    private void Offer(string topic = "food", int version = 3, List<TopicMediaListResponse>? into = null)
    {
        // With into the new entries are appended to the given list, which becomes the served one;
        // otherwise the old entries are dropped.
        list = into ?? [];
        // The common bundle comes first, and the tests rely on it: list[0] is the common one and
        // list[1] the French one.
        foreach (var (language, info) in new[] { ((long?)null, BundleZip.CommonInfo), (3, BundleZip.LanguageInfo) })
        {
            var bundle = Describe(topic, version, language);
            list.Add(bundle);
            // The manifests name food and version 3 whatever is offered, so they agree with the
            // topic only in the default case.
            var zip = BundleZip.Make(($"{bundle.name}/info.json", info), ($"{bundle.name}/phraseDB.sqlite", "rows"));
            run.Answers[bundle.name + ".zip"] = () => new WebAnswer(200, zip);
        }
        run.Answers[ListCall] = () => Json(list);
    }

    /// <summary>
    /// Relative paths of everything in the run's folder but the cache and service.json. The
    /// comparison expects forward slashes.
    /// </summary>
    private IEnumerable<string> FilesOutsideTheCache() => Directory.GetFiles(run.Folder.Path, "*", SearchOption.AllDirectories)
        .Select(file => Path.GetRelativePath(run.Folder.Path, file))
        .Where(file => !file.StartsWith("cacheRoot/") && file != "service.json");
}
