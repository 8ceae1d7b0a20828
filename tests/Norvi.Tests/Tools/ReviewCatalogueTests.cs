/*
 * Checks how the topic manager gets its catalogue from the service or from the stored file, and
 * how it answers questions about it afterwards. A test scripts the reply for the endpoint, starts
 * a load and lets the run go on until the manager is no longer loading. Event handlers write each
 * outcome into a shared list, as language names on success and as a lower-case phrase on failure.
 * The replies come from one small hand-made catalogue, except where the shipped one is needed for
 * real bundles.
 */
using Norvi.app.assetmanagement;
using Norvi.app.events.api;
using Norvi.app.events.login;
using Norvi.app.system;
using Norvi.shared.core;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using Norvi.util.json;
using Norvi.util.video;
using Norvi.util.webapi.platform;
using static Norvi.shared.models.Language;

namespace Norvi.Tests.Tools;

[Collection(ApplicationTests.Name)]
public sealed class ReviewCatalogueTests : IDisposable
{
    private const string Endpoint = "topic/get_core_data_and_topics";
    private const string FileName = "coredata.json";

    private static readonly Guid Common = Guid.NewGuid();
    private static readonly Guid Own = Guid.NewGuid();

    private readonly ServiceRun run = new();
    private readonly VideoPhraseToolTopicManager manager = new();
    private readonly List<string> told = [];

    public ReviewCatalogueTests()
    {
        // The languages are read while the event is handled, so the manager must have taken in the
        // catalogue before the event reaches its handlers. xUnit makes a new instance for each
        // case, so the list starts empty.
        var events = EventQueue.CreateEventRegistry();
        events.RegisterEventHandler<CoreTopicDataReceivedEvent>(_ => told.Add(string.Join(' ', manager.Languages)));
        events.RegisterEventHandler<CoreTopicDataErrorEvent>(fault => told.Add(fault.NetworkError ? "no network" : "refused"));
    }

    public void Dispose() => run.Dispose();

    /// <summary>The stored catalogue has Spanish, the service's French and German.</summary>
    [Theory]
    [InlineData(null, "0", "French German")]
    [InlineData(null, "2", "refused")]
    [InlineData(null, "5", "refused")]
    [InlineData(null, "empty", "refused")]
    [InlineData(null, "none", "no network")]
    [InlineData("valid", "0", "French German")]
    [InlineData("valid", "1", "Spanish")]
    [InlineData("valid", "2", "Spanish")]
    [InlineData("valid", "3", "Spanish")]
    [InlineData("valid", "4", "Spanish")]
    [InlineData("valid", "5", "Spanish")]
    [InlineData("valid", "empty", "Spanish")]
    [InlineData("valid", "broken", "Spanish")]
    [InlineData("valid", "none", "Spanish")]
    [InlineData("{}", "5", "refused")]
    [InlineData("{\"Categ", "0", "French German")]
    public void The_service_s_catalogue_is_taken_and_kept_or_else_the_stored_one(string? stored, string reply, string outcome)
    {
        // Differs from the service's reply in its language and its year, so both the outcome and
        // the timestamp in the request tell which catalogue was used.
        var old = new CoreDataStoredData(Catalogue()) { Languages = new() { [(long)Spanish] = new() }, Timestamp = new DateTime(2025, 5, 6, 0, 0, 0, DateTimeKind.Utc) };
        if (stored is not null) File.WriteAllText(LocalDataHelper.GetLocalPath(FileName), stored == "valid" ? new JsonSerializer().Serialize(old) : stored);
        // A number becomes the status of an otherwise complete reply. The words stand for replies
        // that go wrong in another way: no connection, status 0 without categories, and JSON that
        // breaks off.
        run.Answers[Endpoint] = () => reply switch
        {
            "none" => WebAnswer.NoConnection,
            "empty" => WebAnswer.Json("""{"ErrorCode":0,"Categories":null}"""),
            "broken" => WebAnswer.Json("""{"ErrorCode":0,"Categ"""),
            _ => Reply((GetCoreDataStatus)int.Parse(reply)),
        };

        Load();
        Assert.Equal([outcome], told);
        // Outcomes that name languages begin with a capital and failures do not, so the first
        // letter tells whether the manager should be initialized.
        Assert.Equal(char.IsUpper(outcome[0]), manager.Initialized);
        // The request carries the timestamp of the stored catalogue. Without a usable one, which
        // includes "{}" and the cut-off file, it carries the default DateTime, year 1.
        Assert.Contains(stored == "valid" ? "2025-05-06" : "0001-01-01", run.Calls.Last(call => call.Address.AbsolutePath.EndsWith(Endpoint)).Text);

        // A second load, now without the scripted answer, has to report the same languages,
        // whether the first took them from the service or from the file.
        if (!manager.Initialized) return;
        run.Answers.Remove(Endpoint);
        Load();
        Assert.Equal([outcome, outcome], told);
    }

    [Theory]
    [InlineData("reading")]
    [InlineData("asking")]
    [InlineData("writing")]
    public void A_load_for_another_learner_takes_the_place_of_the_first_whatever_that_is_doing(string doing)
    {
        var learner = Guid.NewGuid();
        var asked = 0;
        // Counts the requests and delays each answer by its number, so the first comes after one
        // second and a second one after two.
        run.Answers[Endpoint] = () => Reply(GetCoreDataStatus.Success) with { AfterSeconds = ++asked };
        manager.LoadCoreData(Guid.Empty, Guid.Empty);
        if (doing != "reading") run.Until(() => asked == 1);
        // The load hears of the written file only in the next frame.
        if (doing == "writing") run.Until(() => SpinWait.SpinUntil(() => RootServices.BackgroundActions.IsIdle, 30_000) && LocalDataHelper.HasLocalData(FileName));

        // LoadCoreData is not called again here; the login event itself has to bring about the
        // load for the learner.
        EventQueue.SendEvent(new LoginResponseEvent(new AuthenticateExternalResponse { Identifier = learner, Token = Guid.NewGuid() }, new IdentityProvider()));
        run.Until(() => !manager.Loading);
        // Gives a late answer to the first load time to arrive, which would show as a second entry
        // in the list.
        run.Pass(3);

        Assert.Single(told);
        Assert.True(manager.Initialized && LocalDataHelper.HasLocalData(FileName, learner));
        // The file without a learner exists just when the first load had got as far as writing it
        // before it was replaced.
        Assert.Equal(doing == "writing", LocalDataHelper.HasLocalData(FileName));
    }

    [Fact]
    public void Questions_are_answered_in_the_order_of_the_catalogue()
    {
        run.Answers[Endpoint] = () => Reply(GetCoreDataStatus.Success);
        Load();

        // The answers follow the order in which categories list their topics, not SortOrder (birds
        // 1, shop 2) nor the order of EnabledTopics. Hotel is enabled for French but stands in a
        // German category, so French does not get it, and its double entry in that category is
        // answered once. Common is found for French through key 0, yet HasCategory is true for
        // German alone, which lists it under its own key.
        foreach (var (answer, expected) in new (object?, object?)[]
        {
            (Codes(manager.Topics), "shop birds hotel"),
            (Codes(manager.GetTopicsInLanguage(French)), "shop birds"),
            (Codes(manager.GetVideoTopicsForLanguage(French)), "shop"),
            (Codes(manager.GetVideoTopicsForLanguage(German)), "shop hotel"),
            (Codes(manager.GetCategoryTopics(Own, German)), "hotel shop"),
            (manager.GetTopic("shop", eActivityType.vpa)?.SortOrder, 2),
            (manager.GetTopic("shop", eActivityType.va), null),
            (manager.GetCategory(Common, French)?.PhraseCode, "pk_common"),
            (manager.GetCategory(Own, French), null),
            ((manager.HasCategory(Common, French), manager.HasCategory(Common, German)), (false, true)),
            ((manager.CategoryIsLessonPlan(Common, French), manager.CategoryIsLessonPlan(Common, German)), (true, false)),
            (Codes(manager.GetVideoTopicsForLanguage(Spanish)), ""),
            (Codes(manager.GetCategoryTopics(Guid.Empty, Spanish)), ""),
            (Codes(manager.GetCategoryTopics(Common, Spanish)), ""),
        }) Assert.Equal(expected, answer);
        // The three Spanish questions at the end of the table each leave one fault, in that order.
        // The other null or false answers leave none.
        Assert.Equal(["topics not loaded for language Spanish", $"no category for guid {Guid.Empty}", "no data for language Spanish"], run.Faults);
    }

    [Fact]
    public void A_topic_counts_as_downloaded_once_it_was_loaded_and_while_its_bundles_are_whole()
    {
        run.Answers[Endpoint] = ScriptedService.ShippedCatalogue;
        Load();
        using var opened = new VideoTopic("shoppingvideo", French);
        run.Await(run.Run(opened.Load()));
        var topic = manager.GetTopic("shoppingvideo", eActivityType.vpa)!;
        Assert.Equal((true, false), (manager.IsTopicDownloaded(French, topic), manager.IsTopicDownloaded(German, topic)));
        Assert.Equal((true, false), (manager.IsLanguageDownloaded(French, false), manager.IsLanguageDownloaded(French, true)));

        // The path comes from the topic that is still open. Removing the one video must be enough
        // for the language to stop counting as downloaded.
        File.Delete(opened.GetVideo(eVideoClipType.phrase)!.Path);
        // Started before the load and awaited after it, so the catalogue is exchanged while the
        // refresh is under way, and this must not raise a fault.
        var refreshed = run.Run(manager.RefreshDownloadedTopics());
        run.Answers[Endpoint] = () => Reply(GetCoreDataStatus.Success);
        Load();
        run.Await(refreshed);
        Assert.False(manager.IsLanguageDownloaded(French, false));
        Assert.Empty(run.Faults);
    }

    private void Load()
    {
        manager.LoadCoreData(Guid.Empty, Guid.Empty);
        run.Until(() => !manager.Loading);
    }

    private static string Codes(IEnumerable<app.topics.Topic> topics) => string.Join(' ', topics.Select(topic => topic.TopicCode));

    /// <summary>
    /// Sends the whole catalogue with error codes too, so a refusal can come from the status alone
    /// and not from missing data.
    /// </summary>
    private static WebAnswer Reply(GetCoreDataStatus status)
    {
        var reply = Catalogue();
        reply.ErrorCode = status;
        return WebAnswer.Json(new JsonSerializer().Serialize(reply)!);
    }

    /// <summary>
    /// Builds new objects on each call, because Reply changes the one it gets. German is entered
    /// before French and 999 is no language the tests expect, so the outcome "French German" shows
    /// that the manager orders the languages and leaves out 999.
    /// </summary>
    private static GetCoreDataAndTopicsResponse Catalogue()
    {
        var shop = new Topic { ActivityType = "vpa", TopicCode = "shop", SortOrder = 2 };
        var birds = new Topic { ActivityType = "va", TopicCode = "birds", SortOrder = 1, GroupingLevel = 1 };
        var hotel = new Topic { ActivityType = "vpa", TopicCode = "hotel", SortOrder = 3 };
        var common = new CoreDataCategory { CategoryPhraseCode = "pk_common", CategoryGuid = Common, Topics = [shop, birds] };
        var own = new CoreDataCategory { CategoryGuid = Own, Topics = [hotel, shop, new Topic { ActivityType = "vpa", TopicCode = "hotel" }] };
        return new GetCoreDataAndTopicsResponse
        {
            Timestamp = new DateTime(2026, 2, 3, 0, 0, 0, DateTimeKind.Utc),
            Categories = new() { [0] = [common], [(long)German] = [own, common] },
            Languages = new()
            {
                [(long)German] = new() { EnabledTopics = [new("vpa", "hotel"), new("vpa", "shop")] },
                [(long)French] = new() { EnabledTopics = [new("va", "birds"), new("vpa", "shop"), new("vpa", "hotel")] },
                [999] = new(),
            },
        };
    }
}
