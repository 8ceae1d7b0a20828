/*
 * Plays downloads of French topics against a scripted service, from the home page's button and
 * from a game's start. The constructor signs a learner in on a local network and opens the French
 * page, so a test that needs a mobile connection switches Network.IsLocal off before it presses
 * anything. Script sets the answers before the application starts, and tests then remove or
 * replace single ones to cause a failure. Most tests end in AssertAtRest, which demands that a
 * finished or refused download leaves nothing behind on the screen or the host.
 */
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.assetmanagement.caches;
using Norvi.app.system;
using Norvi.app.topics;
using Norvi.app.ui;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.Tests.Progress;
using Norvi.util.tasks;
using Topic = Norvi.shared.models.Topic;
using TopicKey = Norvi.shared.models.TopicKey;

namespace Norvi.Tests.Screens.Home;

/// <summary>Five topics that do not ship, each of which takes two seconds to arrive.</summary>
[Collection(ApplicationTests.Name)]
public sealed class DownloadTests : IDisposable
{
    private const string Connection = "connectionTest/test_connection";
    private const string List = "topic/get_topic_media_list";
    private const string Lists = "topic/get_topic_media_lists";
    private const string Problems = "Some topics did not download";
    private const string Offline = "Not available offline";

    /// <summary>
    /// The place in this array becomes the sort order, so "clothes" is the second topic. The batch
    /// test breaks that one, which is why one topic is already there when it fails.
    /// </summary>
    private static readonly string[] Topics = ["animals", "clothes", "fooddrink", "home", "places"];

    private readonly HomeRun run = new(Script, BareContent.Folder);

    public DownloadTests()
    {
        Network.IsLocal = true;
        run.SignIn(LearnerFiles.Anna);
        run.Open(Language.French);
    }

    private TestApp App => run.App;

    private static int Downloaded => TopicManager.Topics.Count(topic => TopicManager.IsTopicDownloaded(Language.French, topic));

    public void Dispose() => run.Dispose();

    [Theory]
    [InlineData("nothing", 5, null)]
    [InlineData("the network fails", 1, Problems)]
    [InlineData("the disk fails", 1, "Storage Error")]
    [InlineData("cancel", 2, null)]
    [InlineData("resize", 5, null)]
    [InlineData("leave", 5, null)]
    [InlineData("leave, and the network fails", 1, null)]
    public void A_batch_ends_cleanly_whatever_happens_at_its_second_topic(string what, int downloaded, string? dialog)
    {
        // EndsWith covers both network cases, the one that stays on the page and the one that
        // leaves it. Without an answer for this bundle the second topic can't arrive.
        if (what.EndsWith("the network fails")) run.Service.Answers.Remove(ShippedZip.Key("va-clothes-003-mp3") + ".zip");
        // A folder that stands where the zip should be cached makes writing the file fail.
        if (what == "the disk fails") Directory.CreateDirectory(CacheManager.GetCachePath(ShippedZip.Key("va-clothes-common") + ".zip"));
        App.Click("downloadButton");
        App.Until(() => App.Sees("(1/5)"));
        Assert.True(App.Host.KeepsAwake);
        if (what.StartsWith("leave")) App.Await(ActivityManager.SwitchToActivity<AchievementsActivity, AchievementsLayout>(new(Language.French), null));
        // Both cases act once the second step shows. Cancelling there keeps two topics, while a
        // resize lets all five come.
        if (what is "cancel" or "resize") App.Until(() => App.Sees("(2/5)"));
        if (what == "cancel") App.Click("m_ButtonB");
        if (what == "resize") App.Resize(800, 1200);
        App.Until(() => TopicBatch.Running is null);
        run.Settle();

        Assert.Equal(downloaded, Downloaded);
        if (dialog is not null) Dismiss(dialog);
        AssertAtRest();
        // The button stays only while topics are missing and the home page is still shown. After
        // "leave" the achievements page is open, which has no such button.
        Assert.Equal(downloaded < 5 && !what.StartsWith("leave"), App.Shows("downloadButton"));
    }

    [Theory]
    [InlineData(Connection, Offline)]
    [InlineData(Lists, Problems)]
    public void A_batch_that_can_t_begin_says_so(string unanswered, string dialog)
    {
        run.Service.Answers.Remove(unanswered);
        run.Press("downloadButton");
        Dismiss(dialog);
        AssertAtRest();
    }

    [Fact]
    public void The_button_shows_the_batch_that_is_under_way_and_starts_no_other()
    {
        run.Press("downloadButton");
        // The page is built anew while the batch runs. Its button must still answer a click, but
        // without a question or a second batch.
        run.Open(Language.French);
        AssertNoDialog();
        App.Click("downloadButton");
        App.Until(() => App.Sees("(4/5)"));
        App.Until(() => !App.Shows("downloadButton") && !LayoutManager.IsLoading);

        // A page that was built before the last topic came still has its button.
        BrowsePanel.DownloadLanguage();
        run.Settle();
        AssertAtRest();
        // The list of bundles was requested once, although the download was asked for three times:
        // by the press, by the click on the new page and by the direct call.
        Assert.Equal((1, 5), (run.Count(Lists), Downloaded));
    }

    [Fact]
    public void What_is_on_the_device_is_not_offered_again_however_long_the_look_at_it_takes()
    {
        run.Press("downloadButton");
        App.Until(() => Downloaded == 5);
        run.Settle();
        // As at a start, when nothing is known yet.
        TopicManager.ClearDownloadedTopics();
        using var isHeldUp = new ManualResetEventSlim();
        // This action blocks until the event is set, which keeps the look at the device from
        // finishing while the new page is already up.
        _ = RootServices.BackgroundActions.Add(isHeldUp.Wait);
        TopicManager.RefreshDownloadedTopicsForLanguage(Language.French).RunWithoutAwait();
        ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>().RunWithoutAwait();
        // The refresh and the switch of page aren't awaited, because they may not end before the
        // event is set. These frames let the page run without knowing what is downloaded.
        for (var frame = 0; frame < 200; frame++) App.NextFrame();
        isHeldUp.Set();
        run.Settle();
        Assert.Equal((5, false), (Downloaded, App.Shows("downloadButton")));
    }

    [Fact]
    public void The_search_for_languages_works_while_topics_arrive()
    {
        run.Press("downloadButton");
        run.Open();
        // Waiting for two topics puts the typing in the middle of the batch rather than before its
        // first arrival.
        App.Until(() => Downloaded > 1);
        App.Click("inputField");
        App.Type("germ");
        App.Until(() => App.Shows("language-4") && !App.Shows("language-3"));
    }

    [Fact]
    public void A_mobile_connection_is_used_only_with_the_learner_s_consent()
    {
        Network.IsLocal = false;
        run.Press("downloadButton");
        Assert.True(App.Sees("download 2.12 MB"));
        // Building the page anew closes the open question and counts as no consent: nothing may be
        // loading afterwards.
        run.Rebuild();
        AssertAtRest();

        run.Press("downloadButton");
        App.Click("m_Checkbox");
        run.Press("m_ButtonB");
        AssertAtRest();
        // A ticked box counts only together with a yes. After m_ButtonB the question stays
        // switched on, and only the later m_ButtonA turns DownloadConsentModal off.
        Assert.Equal((0, true), (Downloaded, UserDataManager.UserProfileData.DownloadConsentModal));

        run.Press("downloadButton");
        App.Click("m_Checkbox");
        App.Click("m_ButtonA");
        App.Until(() => Downloaded == 5);
        Assert.False(UserDataManager.UserProfileData.DownloadConsentModal);
    }

    [Fact]
    public void Question_and_progress_write_the_size_alike()
    {
        Network.IsLocal = false;
        // The language is changed before the page is opened. German writes a decimal comma, which
        // both the question and the progress text must use.
        run.Speak(Language.German);
        run.Open(Language.French);
        run.Press("downloadButton");
        Assert.True(App.Sees("2,12 MB"));
        App.Click("m_ButtonA");
        App.Until(() => App.Sees("(2/5)"));
        Assert.True(App.Sees("2,12 MB"));
    }

    [Fact]
    public void A_game_that_needs_a_mobile_connection_starts_only_after_a_yes()
    {
        Network.IsLocal = false;
        run.Press("topic-animals-va");
        run.Press("game-EasyGame");
        // Script leaves the list of a single topic unanswered, so the game can't find out what to
        // load and reports that instead of asking.
        Dismiss(Offline);

        run.Service.Answers[List] = () => HomeRun.Reply(BundlesOf("animals"));
        run.Press("topic-animals-va");
        run.Press("game-EasyGame");
        run.Press("m_ButtonB");
        run.Press("game-EasyGame");
        run.Rebuild();
        // Neither the refusal nor the question that vanished with the rebuilt page may have
        // requested a bundle.
        Assert.DoesNotContain(run.Service.Paths, path => path.EndsWith(".zip"));

        run.Press("game-EasyGame");
        App.Click("m_ButtonA");
        App.UntilShown<EasyGameActivity>();
    }

    private static void Script(ScriptedService service)
    {
        var topics = Topics.Select((code, place) => new Topic { TopicCode = code, ActivityType = "va", PhraseCode = "pk_topic_" + code, SortOrder = place });
        // French (3) and German (4) share this one record, so both offer the same five topics.
        var language = new CoreDataLanguage { EnabledTopics = [.. topics.Select(TopicKey.ForTopic)] };
        service.Answers[HomeRun.Catalogue] = () => HomeRun.Reply(new GetCoreDataAndTopicsResponse
        {
            Timestamp = Clock.UtcNow,
            Categories = { [0] = [new() { CategoryPhraseCode = "pk_cat_business", Topics = [.. topics] }] },
            Languages = { [3] = language, [4] = language },
        });
        service.Answers[Connection] = () => WebAnswer.Json("{}");
        ShippedBundles.Offer(service, secondsEach: 2);
        // Comes after Offer, so that no answer for a single topic's list remains. A test that
        // needs one sets it itself.
        service.Answers.Remove(List);
        var bundles = Topics.SelectMany(BundlesOf).ToList();
        // The size is in bytes: 2.125 times 1,048,576 is 2,228,224, which the screen shows as 2.12
        // MB.
        service.Answers[Lists] = () => HomeRun.Reply(new TopicsDownloadMediaListResponse { topic_responses = bundles, TotalFileSize = 2.125f * (1 << 20) });
    }

    private static List<TopicMediaListResponse> BundlesOf(string topic) => ShippedBundles.Of(topic, (long)Language.French);

    private static void AssertNoDialog() => Assert.Null(LayoutManager.CoreLayout!.GetModal());

    private void Dismiss(string dialog)
    {
        // Waits for the text, since a dialog may come only after a failed request. The text is
        // also passed as the name of what was awaited.
        App.Until(() => App.Sees(dialog), what: dialog);
        run.Settle();
        run.Press("m_ButtonA");
    }

    private void AssertAtRest()
    {
        AssertNoDialog();
        Assert.False(LayoutManager.IsLoading);
        // The host is kept awake during a batch, as the batch test checks at its first step, and
        // must be released at the end.
        Assert.False(App.Host.KeepsAwake);
    }
}
