/*
 * Checks where TopicManager gets its catalogue from and what it makes of it. The sources are the
 * service, the cache file and the catalogue shipped with the program, and a load has to end with a
 * usable one or report a failure. ServiceRun plays the service: a test puts a reply in Answers,
 * awaits LoadCoreData and then questions the static TopicManager. The small catalogue of the tests
 * has two known languages and the shipped one eight, so the number of languages tells which of
 * them was taken.
 */
using Norvi.app.assetmanagement.caches;
using Norvi.app.events.api;
using Norvi.app.events.login;
using Norvi.app.topics;
using Norvi.Engine;
using Norvi.shared.core;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util;
using Norvi.util.eventsystem;
using Norvi.util.json;
using Norvi.util.webapi.platform;
using static Norvi.shared.models.Language;
using Topic = Norvi.shared.models.Topic;
using TopicKey = Norvi.shared.models.TopicKey;

namespace Norvi.Tests.Content;

[Collection(ApplicationTests.Name)]
public sealed class TopicManagerTests : IDisposable
{
    private const string Endpoint = "topic/get_core_data_and_topics";

    private static readonly Guid Common = Guid.Parse("6f1d0c52-0f4b-4c3e-9a57-1f6f6b2f0a01");
    private static readonly Guid Own = Guid.Parse("6f1d0c52-0f4b-4c3e-9a57-1f6f6b2f0a02");
    private static readonly DateTime Timestamp = new(2026, 2, 3, 0, 0, 0, DateTimeKind.Utc);

    private readonly ServiceRun run = new();
    /// <summary>
    /// Counts the catalogues announced since the test began; it isn't reset between loads, so tests
    /// compare it with a running total.
    /// </summary>
    private int received;
    /// <summary>
    /// Stays null until a load reports an error, which tells "no error" from an error that isn't
    /// one of the network.
    /// </summary>
    private bool? networkError;

    public TopicManagerTests()
    {
        var events = EventQueue.CreateEventRegistry();
        events.RegisterEventHandler<CoreTopicDataReceivedEvent>(_ => received++);
        events.RegisterEventHandler<CoreTopicDataErrorEvent>(fault => networkError = fault.NetworkError);
    }

    private static string CacheFile => LocalDataHelper.GetLocalPath("coredata_flat.bin");

    public void Dispose() => run.Dispose();

    [Fact]
    public void Without_a_service_the_shipped_catalogue_serves()
    {
        run.Await(TopicManager.LoadCoreData(false));

        Assert.Equal((TopicManagerStatus.Initialized, 1), (TopicManager.Status, received));
        Assert.Equal(8, TopicManager.allLanguages.Count);
        Assert.Equal("pk_lesson_cat_getting_started", TopicManager.GetCategories(French).First().PhraseCode);
        // An unreachable service must not sign the learner out.
        Assert.DoesNotContain("user/logout", run.Paths);
    }

    [Fact]
    public void The_services_catalogue_is_kept_until_there_is_a_newer_one()
    {
        run.Answers[Endpoint] = () => Reply(GetCoreDataStatus.Success, Catalogue());
        run.Await(TopicManager.LoadCoreData(true));
        Assert.Equal([French, German], TopicManager.Languages);
        var kept = File.ReadAllBytes(CacheFile);

        // NotModified brings no catalogue, so the kept one has to serve. It is announced like a
        // new one, hence the 2 below, but its file isn't changed.
        run.Answers[Endpoint] = () => Reply(GetCoreDataStatus.NotModified, null);
        run.Await(TopicManager.LoadCoreData(false));
        // The last request names the date of the kept catalogue, by which the service can tell
        // whether it has a newer one.
        Assert.Contains("2026-02-03", run.Calls[^1].Text);
        Assert.Equal((Timestamp, 2), (TopicManager.CoreDataLastModified, received));
        Assert.Equal(kept, File.ReadAllBytes(CacheFile));

        // Now the request gets no answer, and the kept catalogue is used in place of the shipped
        // one, as its timestamp shows.
        run.Answers.Remove(Endpoint);
        run.Await(TopicManager.LoadCoreData(true));
        Assert.Equal((Timestamp, TopicManagerStatus.Initialized), (TopicManager.CoreDataLastModified, TopicManager.Status));
    }

    /// <summary>A service that can't be reached for a while may have other topics than the program.</summary>
    [Theory]
    [InlineData(false, -1, 8)]
    [InlineData(false, 1, 2)]
    [InlineData(true, -1, 2)]
    public void Without_a_service_an_update_brings_its_own_catalogue(bool hasService, int daysNewer, int languages)
    {
        // Deleting the settings makes this a program without a service. Then the newer catalogue
        // wins: one kept a day before the shipped one gives way to its 8 languages, one a day
        // after stays with its 2. With a service that only doesn't answer, the kept one stays
        // although it is older.
        if (!hasService) File.Delete(run.Folder[ServiceSettings.FileName]);
        var kept = new CoreDataStoredData(Catalogue()) { Timestamp = run.Await(CatalogueFiles.LoadShipped())!.Timestamp.AddDays(daysNewer) };
        run.Await(CatalogueFiles.Save(kept, Guid.Empty));

        run.Await(TopicManager.LoadCoreData(false));
        Assert.Equal(languages, TopicManager.allLanguages.Count);
    }

    /// <summary>
    /// The replies are valid JSON with null in place of the categories, of a language and of a
    /// topic, so they are found out only when their content is checked.
    /// </summary>
    [Theory]
    [InlineData("""{"ErrorCode":0,"Categories":null,"Languages":{},"Timestamp":"2026-02-03T00:00:00.0000000Z"}""")]
    [InlineData("""{"ErrorCode":0,"Categories":{"0":[{"pc":"x","to":[]}]},"Languages":{"3":null},"Timestamp":"2026-02-03T00:00:00.0000000Z"}""")]
    [InlineData("""{"ErrorCode":0,"Categories":{"0":[{"pc":"x","to":[null]}]},"Languages":{"3":{}},"Timestamp":"2026-02-03T00:00:00.0000000Z"}""")]
    public void Damaged_catalogues_give_way_to_the_next_source(string reply)
    {
        // A FlatBuffer begins with the offset of its root. Here it is 200, far beyond the 7 bytes
        // of the file.
        File.WriteAllBytes(CacheFile, [200, 0, 0, 0, 1, 2, 3]);
        run.Answers[Endpoint] = () => WebAnswer.Json(reply);
        run.Await(TopicManager.LoadCoreData(false));

        Assert.Equal((TopicManagerStatus.Initialized, 8), (TopicManager.Status, TopicManager.allLanguages.Count));
        Assert.False(File.Exists(CacheFile));
        // One fault for the file and one for the reply. The damaged file is also gone, so the next
        // start doesn't stumble over it again.
        Assert.Equal(2, run.Faults.Count);
    }

    [Fact]
    public void Without_any_catalogue_the_load_fails_and_a_later_one_can_succeed()
    {
        // The run's folder has no shipped catalogue, there is no cache yet and the service has no
        // answer, so no source is left.
        Resources.Folder = run.Folder.Path;
        run.Await(TopicManager.LoadCoreData(true));
        Assert.Equal((TopicManagerStatus.Failed, true), (TopicManager.Status, networkError));

        run.Answers[Endpoint] = () => Reply(GetCoreDataStatus.Success, Catalogue());
        // The failed sign-in alone sets off the new load. The test has no task to await and
        // watches the status.
        EventQueue.SendEvent(new TokenLoginErrorEvent());
        run.Until(() => TopicManager.Status == TopicManagerStatus.Initialized);
    }

    [Fact]
    public void A_learner_whose_files_cannot_be_kept_gets_a_catalogue_all_the_same()
    {
        var folder = Directory.CreateDirectory(Path.Combine(Folders.Persistent, "localData")).FullName;
        // A file with the name of the folder makes it impossible to create anything below it, so
        // saving for this learner fails.
        File.WriteAllText(Path.Combine(folder, "users"), "where the folder should be");
        run.Answers[Endpoint] = () => Reply(GetCoreDataStatus.Success, Catalogue());
        run.Await(TopicManager.LoadCoreData(Guid.NewGuid(), Guid.NewGuid(), false));
        Assert.Equal((TopicManagerStatus.Initialized, Timestamp), (TopicManager.Status, TopicManager.CoreDataLastModified));
    }

    [Fact]
    public void Of_two_loads_only_the_later_counts()
    {
        // The delay of a second keeps the first load waiting for its answer when the second one
        // starts.
        run.Answers[Endpoint] = () => Reply(GetCoreDataStatus.Success, Catalogue()) with { AfterSeconds = 1 };
        var first = TopicManager.LoadCoreData(false);
        var second = TopicManager.LoadCoreData(false);
        run.Await(Task.WhenAll(first, second));
        // Both tasks end, but only one catalogue is announced.
        Assert.Equal(1, received);

        // A sign-in that brings a catalogue ends the load that is under way.
        var third = TopicManager.LoadCoreData(false);
        var catalogue = Catalogue();
        // Without German, this catalogue can be told from the one with which the service answers
        // the third load.
        catalogue.Languages.Remove((long)German);
        EventQueue.SendEvent(new LoginResponseEvent(
            new AuthenticateExternalResponse { Identifier = Guid.NewGuid(), Token = Guid.NewGuid(), CoreDataResponse = catalogue }, new IdentityProvider()));
        // Checked without waiting: the catalogue of the sign-in is in use as soon as SendEvent
        // returns.
        Assert.Equal((TopicManagerStatus.Initialized, 2), (TopicManager.Status, received));
        run.Await(third);
        // The third load has ended by now, and its late answer has neither been announced nor
        // replaced the catalogue.
        Assert.Equal((TopicManagerStatus.Initialized, 2), (TopicManager.Status, received));
        Assert.Equal([French], TopicManager.Languages);
    }

    [Fact]
    public void A_language_shows_its_own_categories_or_the_common_ones()
    {
        run.Answers[Endpoint] = () => Reply(GetCoreDataStatus.Success, Catalogue());
        // Before a load the answer is an empty list, not an exception.
        Assert.Empty(TopicManager.GetCategories(French));
        run.Await(TopicManager.LoadCoreData(true));

        // French has no list of its own and gets the one under key 0. German has its own, which is
        // shown in its own order.
        Assert.Equal([Common], TopicManager.GetCategories(French).Select(category => category.Guid));
        Assert.Equal([Own, Common], TopicManager.GetCategories(German).Select(category => category.Guid));
        // HasCategory looks only at the language's own list. French is shown the common category
        // all the same, as the line for GetCategories has it.
        Assert.False(TopicManager.HasCategory(Common, French));
        Assert.True(TopicManager.HasCategory(Common, German));
        // The category lists birds before home, but their sort orders are 2 and 1. German has the
        // same category without home, which isn't enabled for it.
        Assert.Equal(["home", "birds"], Codes(TopicManager.GetCategoryTopics(Common, French)));
        Assert.Equal(["birds"], Codes(TopicManager.GetCategoryTopics(Common, German)));
        Assert.Equal(["home", "birds", "food"], Codes(TopicManager.Topics));
        // The order is that of all topics and not that of the enabled list, where food comes
        // first.
        Assert.Equal(["birds", "food"], Codes(TopicManager.GetTopicsInLanguage(German)));
        // Only home has a grouping level, and German doesn't show it, so one category can be a
        // lesson plan in one language and not in another.
        Assert.False(TopicManager.CategoryIsLessonPlan(Common, German));
        Assert.True(TopicManager.CategoryIsLessonPlan(Common, French));
        // French counts birds, German counts birds and food. Home isn't counted for French,
        // although its type is vpa and it is enabled there.
        Assert.Equal((1, 2, 0), (
            TopicManager.TopicCountOfType(French, eActivityType.va),
            TopicManager.TopicCountOfType(German, eActivityType.va),
            TopicManager.TopicCountOfType(French, eActivityType.vpa)));
        // Codes are compared with their case.
        Assert.Null(TopicManager.GetTopic("Home", eActivityType.vpa));
        Assert.NotNull(TopicManager.GetTopic("home", eActivityType.vpa));
        Assert.Empty(TopicManager.GetCategoryTopics(Guid.NewGuid(), French));
        // Spanish isn't in the catalogue, so not even the common category has topics for it.
        Assert.Empty(TopicManager.GetCategoryTopics(Common, Spanish));
    }

    [Fact]
    public void Topics_with_both_bundles_on_the_device_are_downloaded()
    {
        // A topic needs its common bundle and the one of the language, where 004 is German. Birds
        // has both. Food lacks the common one, as 'foods' only resembles it, and home has nothing
        // but its French bundle.
        foreach (var bundle in new[] { "va-birds-common-3", "va-birds-004-mp3-3", "vpa-home-003-mp4-1", "va-foods-common-1", "va-food-004-mp3-1" })
            Directory.CreateDirectory(Path.Combine(CacheManager.CacheRoot, bundle));
        run.Answers[Endpoint] = () => Reply(GetCoreDataStatus.Success, Catalogue());
        run.Await(TopicManager.LoadCoreData(true));
        // The state of the downloads may be known only after the load has ended. With
        // wholeLanguage false a single topic is enough.
        run.Until(() => TopicManager.IsLanguageDownloaded(German, wholeLanguage: false));

        Assert.True(TopicManager.IsTopicDownloaded(German, TopicManager.GetTopic("birds", eActivityType.va)!));
        Assert.False(TopicManager.IsTopicDownloaded(German, TopicManager.GetTopic("food", eActivityType.va)!));
        Assert.False(TopicManager.IsLanguageDownloaded(German, wholeLanguage: true));
        Assert.False(TopicManager.IsLanguageDownloaded(French, wholeLanguage: false));

        Directory.CreateDirectory(Path.Combine(CacheManager.CacheRoot, "va-food-common-1"));
        // The folder just added completes food; the refresh looks at the cache again and finds
        // both German topics there.
        run.Await(TopicManager.RefreshDownloadedTopicsForLanguage(German));
        Assert.True(TopicManager.IsLanguageDownloaded(German, wholeLanguage: true));

        // The refresh is started before the list is cleared and awaited afterwards. What it finds
        // must not bring the cleared topics back.
        var late = TopicManager.RefreshDownloadedTopicsForLanguage(German);
        TopicManager.ClearDownloadedTopics();
        run.Await(late);
        Assert.False(TopicManager.IsLanguageDownloaded(German, wholeLanguage: false));
    }

    private static IEnumerable<string?> Codes(IEnumerable<app.topics.Topic> topics) => topics.Select(topic => topic.TopicCode);

    private static WebAnswer Reply(GetCoreDataStatus status, GetCoreDataAndTopicsResponse? catalogue)
    {
        // A reply without a catalogue still needs an object that carries the status.
        catalogue ??= new GetCoreDataAndTopicsResponse();
        catalogue.ErrorCode = status;
        return WebAnswer.Json(new JsonSerializer().Serialize(catalogue)!);
    }

    private static GetCoreDataAndTopicsResponse Catalogue()
    {
        var home = new Topic { ActivityType = "vpa", TopicCode = "home", PhraseCode = "pk_topic_home", SortOrder = 1, GroupingLevel = 1 };
        var birds = new Topic { ActivityType = "va", TopicCode = "birds", PhraseCode = "pk_topic_birds", SortOrder = 2 };
        var food = new Topic { ActivityType = "va", TopicCode = "food", PhraseCode = "pk_topic_food", SortOrder = 1 };
        // Birds stands before home on purpose of the sort orders, so a test can tell sorting from
        // the order of the list.
        var common = new CoreDataCategory { CategoryPhraseCode = "pk_common", CategoryGuid = Common, Topics = [birds, home] };
        // Language 999 isn't known to the program and is left out when the languages are listed.
        // German stands before French here, while TopicManager lists French (3) before German (4).
        return new GetCoreDataAndTopicsResponse
        {
            Timestamp = Timestamp,
            Categories = new()
            {
                [0] = [common],
                // A category that was listed before keeps its first topics.
                [(long)German] =
                [
                    new CoreDataCategory { CategoryPhraseCode = "pk_own", CategoryGuid = Own, Topics = [food] },
                    new CoreDataCategory { CategoryPhraseCode = "pk_common", CategoryGuid = Common },
                ],
            },
            Languages = new()
            {
                [(long)German] = new CoreDataLanguage { EnabledTopics = [new TopicKey("va", "food"), new TopicKey("va", "birds")] },
                [(long)French] = new CoreDataLanguage { EnabledTopics = [new TopicKey("va", "birds"), new TopicKey("vpa", "home")] },
                [999] = new CoreDataLanguage(),
            },
        };
    }
}
