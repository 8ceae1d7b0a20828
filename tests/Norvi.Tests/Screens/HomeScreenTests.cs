/*
 * Drives the browsing screens of a running test application and checks what a learner would find
 * on them. The constructor waits for the browse page; a test then moves on by clicks, keys or
 * events put into the queue, and reads the result from the scene or from the current layout. Pages
 * and dialogs take time to build, so a step that opens one is followed by a wait (UntilReady or
 * UntilGamesShow) before its contents are used. Scores are written straight into the user's store,
 * and a page built before that has to be replaced to show them.
 */
using System.Numerics;
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.activities.splash;
using Norvi.app.events.api;
using Norvi.app.events.browse;
using Norvi.app.events.ui;
using Norvi.app.topics;
using Norvi.app.ui;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using ActivityKey = Norvi.app.assetmanagement.ActivityKey;
using Topic = Norvi.app.topics.Topic;

namespace Norvi.Tests.Screens;

/// <summary>
/// xUnit runs the tests of one collection one after another. They need that, because the scene
/// root, the event queue, the current activity and the clock are reached through static members.
/// </summary>
[Collection(ApplicationTests.Name)]
public sealed class HomeScreenTests : IDisposable
{
    /// <summary>
    /// Serves both as the key of a scripted answer and as the path to look for among the requests
    /// that were made.
    /// </summary>
    private const string ConnectionTest = "connectionTest/test_connection";

    /// <summary>
    /// Handed to the application in the constructor, yet a test can still set an answer afterwards,
    /// as long as it does so before the request is made.
    /// </summary>
    private readonly ScriptedService service = new();
    private readonly TestApp app;

    public HomeScreenTests()
    {
        // Positions in the tests count on this size of window: the middle of the page is taken to
        // be at x = 640.
        app = new TestApp(service: service, height: 1000);
        app.UntilShown<BrowseActivity>();
    }

    /// <summary>
    /// Looked up anew at each use, so it follows a layout that is replaced on the way. It can be
    /// used just while a browse page is current, since the cast fails for another type of layout.
    /// </summary>
    private static BrowseLayout Layout => (BrowseLayout)ActivityManager.CurrentLayout!;

    /// <summary>A topic that is neither shipped nor downloaded.</summary>
    private static Topic Distant => new(99, "greetings", eActivityType.va);

    /// <summary>
    /// xUnit creates an instance of the class for each test case, so this ends the application of
    /// one case before the next is built.
    /// </summary>
    public void Dispose() => app.Dispose();

    /// <summary>
    /// Plays a game from either kind of page and comes back without naming a layout, so language,
    /// page and open games have to be restored from what was remembered.
    /// </summary>
    [Theory]
    [InlineData("topic-animals-va", BrowseActivity.eBrowseState.LanguageSelected)]
    [InlineData("topic-starterwords-va", BrowseActivity.eBrowseState.LessonPlan)]
    public void The_way_to_a_game_is_found_again_after_it(string topic, BrowseActivity.eBrowseState state)
    {
        Open("language-3");
        if (state == BrowseActivity.eBrowseState.LessonPlan) OpenPath();
        app.Click(topic);
        UntilGamesShow();
        app.Click("game-EasyGame");
        app.UntilShown<EasyGameActivity>();
        // As the score screen does.
        app.Await(ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>());
        UntilGamesShow();
        Assert.Equal((Language.French, state), (Layout.SelectedLanguage, Layout.BrowseState));

        // With the games open, Escape closes them and leaves the page below as it was; it takes
        // another Escape to leave that page.
        app.Press(Key.Escape);
        app.Pass(1);
        Assert.False(app.Shows("game-EasyGame"));
        Assert.Equal(state, Layout.BrowseState);
        app.Click(topic);
        UntilGamesShow();
        app.Click("m_DismissButton");
        Assert.False(app.Shows("game-EasyGame"));
        // Counts down through the enum values, so neighbouring values must be neighbouring pages:
        // each Escape has to lead to the value one lower, until the list of languages is reached.
        for (var page = state; page > BrowseActivity.eBrowseState.BrowseLanguages; page--)
        {
            Assert.Equal(page, Layout.BrowseState);
            app.Press(Key.Escape);
            UntilReady();
        }
        Assert.True(app.Shows("language-3"));
        // The list of languages is the first page, so a further Escape has nowhere to go and must
        // leave it standing.
        app.Press(Key.Escape);
        Assert.True(app.Shows("language-3"));
        // Faults that mention an AggregateException are tolerated here; one of another kind fails
        // the test.
        Assert.DoesNotContain(app.Faults, fault => !fault.Contains("AggregateException"));
    }

    [Fact]
    public void Long_names_of_games_take_two_lines_in_the_size_of_text_that_was_chosen()
    {
        // Chosen before the page is opened, so the icons are built with the large text.
        UserDataManager.SetUIFontSize(UserProfileData.FontSizeSetting.xLarge);
        Open("language-3");
        app.Click("topic-animals-va");
        UntilGamesShow();
        var name = app["game-EasyGame"].Find<Label>()!;
        name.Text = "Video Dialogue Practice";
        // With automatic sizing left on, the text could shrink to fit on one line and the
        // measurement would prove nothing.
        name.AutoSize = false;
        // The height of the text when wrapped at the label's width must be at least two lines of
        // the chosen size, and must still fit into the label.
        Assert.InRange(name.Measure(name.Rect.Width).Y, 2 * name.Size, name.Rect.Height);
    }

    [Fact]
    public void The_learner_sees_what_was_played_and_what_comes_next()
    {
        // The order of these calls is what the test checks: the latest play comes first. Italian
        // is played after French, and starterwords after animals, so they must stand further to
        // the left.
        Play(Language.French, "animals", GameType.EasyGame, .5f);
        Play(Language.French, "starterwords", GameType.MemoryGame, 1);
        // A full score in each game that has a reward completes the topic, which moves the Italian
        // path on to its second topic.
        foreach (var game in GameScoreUtility.Rewards[eActivityType.va].Keys) Play(Language.Italian, "starterwords", game, 1);
        // A new layout is passed because the page on show was built before these scores were
        // written.
        app.Await(ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>(new BrowseLayout(), null));
        UntilReady();
        Assert.True(app["recent-language-6"].Rect.WorldRect.X < app["recent-language-3"].Rect.WorldRect.X);
        // An icon in the row of recent ones takes the place of the ordinary one, so the same
        // language must not appear under both names.
        Assert.False(app.Shows("language-3") || app.Shows("language-6"));

        Open("recent-language-3");
        Assert.True(app.Sees("115/ "));
        Assert.True(app["recent-topic-starterwords-va"].Rect.WorldRect.X < app["recent-topic-animals-va"].Rect.WorldRect.X);
        Assert.False(app.Shows("topic-starterwords-va") || app.Shows("topic-animals-va"));
        Assert.True(app.Shows("topic-fooddrink-va"));

        app.Press(Key.Escape);
        UntilReady();
        Open("recent-language-6");
        OpenPath();
        app.Pass(10);
        // The first topic is done with: the second one stands in the middle.
        Assert.Equal(640, app["topic-fooddrink-va"].Rect.WorldRect.Center.X, 5f);
        Assert.True(app["topic-starterwords-va"].FindChild("m_TickGraphic")!.ActiveInHierarchy);
        // Moves the path to another level, which must carry the active topic more than 50 away
        // from the middle. The button clicked afterwards has to find its way back to that topic.
        app.Click("m_Level2Button");
        app.Pass(1);
        Assert.NotEqual(640, app["topic-fooddrink-va"].Rect.WorldRect.Center.X, 50f);
        app.Click("activeTopicButton");
        UntilGamesShow();
        Assert.Equal("fooddrink", Layout.SelectedTopic?.TopicCode);
    }

    /// <summary>
    /// Once all topics of a path are complete there is no next one, so the button falls back to the
    /// last, here clothes.
    /// </summary>
    [Fact]
    public void A_path_that_is_done_with_offers_its_last_topic_once_more()
    {
        foreach (var topic in new[] { "home", "clothes" })
            foreach (var game in GameScoreUtility.Rewards[eActivityType.va].Keys) Play(Language.French, topic, game, 1);
        Open("language-3");
        // The second category found is the one whose path holds home and clothes; OpenPath would
        // take the first.
        Open(Scene.Root.FindAll<CategoryIcon>().ElementAt(1).Object);
        app.Pass(10);
        // An alpha of 1 means that the pictures of both completed topics are shown at full
        // strength.
        foreach (var topic in new[] { "topic-home-va", "topic-clothes-va" }) Assert.Equal(1, app[topic].FindChild("m_PhotoGraphic")!.Get<Image>()!.Color.A);
        app.Click("activeTopicButton");
        UntilGamesShow();
        Assert.Equal("clothes", Layout.SelectedTopic?.TopicCode);
    }

    [Fact]
    public void A_catalogue_without_levels_is_shown_as_far_as_it_can_be()
    {
        string[] codes = [.. "animals clothes fooddrink home places starterwords transport body colours family fruit nameless".Split(' ')];
        // Select passes the index along with the code, so the place of a code in the list becomes
        // its sort order.
        var topics = codes.Select(TopicOf).ToList();
        var category = new CoreDataCategory { CategoryPhraseCode = "pk_cat_business", CategoryGuid = Guid.NewGuid(), Topics = topics };
        var language = new CoreDataLanguage { EnabledTopics = [.. topics.Select(Norvi.shared.models.TopicKey.ForTopic)] };
        app.Await(CatalogueFiles.Save(
            new CoreDataStoredData
            {
                Timestamp = new DateTime(2100, 1, 1),
                Categories = new() { [0] = [category] },
                // There is no picture of the second one.
                Languages = new() { [3] = language, [9999] = language },
            },
            Guid.Empty));
        // Plays the first nine of the twelve topics, from animals to colours, so colours is the
        // latest. Family, fruit and nameless remain unplayed.
        foreach (var code in codes.Take(9)) Play(Language.French, code, GameType.EasyGame, 1);
        // Takes up the catalogue that was just saved, so the saving must be finished before this
        // call.
        app.Await(TopicManager.LoadCoreData(forceReload: false));
        UntilReady();
        // Language 9999 has the same topics as French, but without a picture it is left out of the
        // list and does no harm to the rest.
        Assert.Equal(["recent-language-3"], LanguagesInOrder());

        Open("recent-language-3");
        Assert.False(app.Sees("Category"));
        // As many as fit stand in the row of the latest ones, and all others below.
        Assert.Equal("colours body transport starterwords places home", Shown("recent-topic-"));
        // Nine topics were played and six fit into the row. The three oldest, animals, clothes and
        // fooddrink, move down to join the two that were not played.
        Assert.Equal("animals clothes fooddrink family fruit", Shown("topic-"));
        // The topic without a name is left out of both rows and reported exactly once, however
        // often the page asks for it.
        Assert.Single(app.Entries, entry => entry.Message.StartsWith("missing topic name", StringComparison.Ordinal));

        // All topics but one share a phrase code, since the test tells them apart by topic code.
        // The code pk_nameless stands for a phrase that has no text.
        static Norvi.shared.models.Topic TopicOf(string code, int place) => new()
        {
            ActivityType = "va",
            TopicCode = code,
            PhraseCode = code == "nameless" ? "pk_nameless" : "pk_topic_animals",
            SortOrder = place,
        };

        // Cuts the prefix and the last three characters, so topic-animals-va becomes animals.
        // Names starting with recent-topic- do not match the prefix topic-, which keeps the two
        // rows apart.
        static string Shown(string prefix) => string.Join(' ', IconsInOrder<BrowserIconTopic>()
            .Where(icon => icon.StartsWith(prefix, StringComparison.Ordinal))
            .Select(icon => icon[prefix.Length..^3]));
    }

    [Fact]
    public void Searching_hides_orders_and_restores_icons_and_makes_none()
    {
        Play(Language.French, "animals", GameType.EasyGame, .5f);
        app.Await(ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>(new BrowseLayout(), null));
        UntilReady();
        var all = LanguagesInOrder();
        // Inactive icons are counted too, so the comparison at the end shows whether searching
        // created or destroyed any instead of hiding them.
        var icons = Icons();
        Assert.Equal("recent-language-3", all[0]);
        // The recent language is counted once, as its recent icon replaces the ordinary one.
        Assert.Equal(TopicManager.allLanguages.Count, all.Length);

        app.Click("m_SearchArea");
        app.Type("ta");
        // Within a name (Britain, Italian) comes before the beginning of one (Taiwan).
        Assert.Equal(["language-92", "language-2", "language-6", "language-7", "language-19"], LanguagesInOrder());
        // The digit is not taken up, so the field now holds "taly", which leaves a single match.
        app.Type("7ly");
        Assert.Equal(["language-6"], LanguagesInOrder());
        Assert.False(app.Sees("Recently Played"));
        app.Type("x");
        Assert.Empty(LanguagesInOrder());
        Assert.True(app.Sees("No Results Found"));
        // Six characters were typed but the 7 was dropped, so five presses empty "talyx" and the
        // full list must return in its old order.
        for (var letter = 0; letter < 5; letter++) app.Press(Key.Backspace);
        Assert.Equal(all, LanguagesInOrder());
        Assert.False(app.Sees("No Results Found"));
        // A recent icon has to be found by its name as well, while the heading of the other, now
        // empty, group disappears.
        app.Type("fran");
        Assert.Equal(["recent-language-3"], LanguagesInOrder());
        Assert.False(app.Sees("Your Languages"));
        Assert.Equal(icons, Icons());
    }

    /// <summary>
    /// Counts the events that tell of a newly played topic, which stand for games started: three
    /// requests in a row must yield one.
    /// </summary>
    [Fact]
    public void Two_quick_presses_start_one_game()
    {
        var games = 0;
        var events = EventQueue.CreateEventRegistry();
        events.RegisterEventHandler<LastPlayedTopicUpdatedEvent>(_ => games++);
        Open("language-3");
        app.Click("topic-animals-va");
        UntilGamesShow();
        // The object is kept so that the second click goes to the very same icon without looking
        // it up again.
        var icon = app["game-EasyGame"];
        app.Click(icon);
        app.Click(icon);
        // Nor does one that another way leads to.
        EventQueue.SendEvent(new BrowseActivityButtonEvent(GameType.EasyGame));
        app.UntilShown<EasyGameActivity>();
        // Leaves time for a second start that is merely late, which would otherwise escape the
        // count.
        app.Pass(2);
        Assert.Equal(1, games);
        // The queue is static, so the handler has to be taken off it by hand.
        events.Dispose();
    }

    /// <summary>
    /// The second press of a double click lands on whatever now covers the opener, and must not
    /// count as a press beside the games that closes them.
    /// </summary>
    [Theory]
    [InlineData("topic-animals-va")]
    [InlineData("topic-starterwords-va")]
    [InlineData("activeTopicButton")]
    public void A_double_click_leaves_the_games_open(string opener)
    {
        Open("language-3");
        if (opener == "activeTopicButton") OpenPath();
        // Taken before the first click, because the opener may move or be covered after it, while
        // a double click hits the same point twice.
        var point = app[opener].Rect.WorldRect.Center;
        app.Click(opener);
        app.Pass(.3);
        PressAt(point);
        app.Pass(3);
        Assert.True(app.Shows("game-EasyGame"));

        // This point lies beside the dialog. A later, separate press there must still close the
        // games, so the protection against double clicks has to run out.
        PressAt(new Vector2(20));
        Assert.False(app.Shows("game-EasyGame"));
    }

    [Fact]
    public void The_keys_go_into_the_games_round_them_and_back_to_the_topic()
    {
        Open("language-3");
        // The button itself is kept, since the test ends by asking whether the focus is back on
        // this same object.
        var tile = app["topic-fooddrink-va"].Find<Button>()!.Object;
        app.TabTo(tile);
        app.Press(Key.Return);
        UntilGamesShow();
        Assert.True(Focus.Current!.IsBelow(app["game-PhrasePractice"]));
        // Tab must keep the focus inside the dialog for all seven steps, and not let it slip to
        // the page below.
        for (var stop = 0; stop < 7; stop++)
        {
            app.Press(Key.Tab);
            Assert.True(Focus.Current!.IsBelow(app["m_ModalContainer"]));
        }
        app.Press(Key.Escape);
        // The focus is checked a frame after the Escape, once the closing has been worked through.
        app.NextFrame();
        Assert.Same(tile, Focus.Current);
    }

    [Theory]
    [InlineData("its button")]
    [InlineData("a press beside it")]
    public void A_topic_that_cannot_be_had_leaves_the_page_usable(string way)
    {
        Open("language-3");
        // There is no icon for this topic on the page, so the request is sent as an event, the way
        // a click on an icon would ask for it.
        EventQueue.SendEvent(new BrowseActivityButtonEvent(Distant));
        app.Until(() => app.Sees("Not available offline"));
        Assert.False(Layout.ShowGameLaunchModal);
        // The second half of a double click.
        PressAt(new Vector2(20));
        app.Pass(1);
        Assert.True(app.Sees("Not available offline"));
        // After a second the dialog accepts either way out, whereas the same press beside it was
        // ignored right after it opened.
        if (way == "its button") app.Click("m_ButtonA");
        else PressAt(new Vector2(20));
        app.NextFrame();
        // A topic that opens now proves that neither the dialog nor the loading state still blocks
        // the page.
        app.Click("topic-animals-va");
        UntilGamesShow();
    }

    [Theory]
    [InlineData(null)]
    [InlineData("m_HomeButton")]
    [InlineData("topic-animals-va")]
    public void A_slow_connection_test_is_seen_and_opens_nothing_once_the_learner_has_gone_on(string? next)
    {
        // The failure is held back for five seconds, which leaves time to go elsewhere while the
        // test of the connection is still running.
        service.Answers[ConnectionTest] = () => WebAnswer.NoConnection with { AfterSeconds = 5 };
        Open("language-3");
        EventQueue.SendEvent(new BrowseActivityButtonEvent(Distant));
        app.Frames(3);
        Assert.True(LayoutManager.IsLoading);
        app.Pass(1);
        // After about one second the request is out but unanswered, so whatever follows happens in
        // the middle of the wait.
        Assert.Contains(ConnectionTest, service.Paths);
        // A link or a new catalogue may lead on meanwhile.
        if (next == "m_HomeButton") EventQueue.SendEvent(new ToolBarButtonEvent(ToolBarButtonEvent.eButtonID.GoToLanguages));
        if (next == "topic-animals-va") EventQueue.SendEvent(new BrowseActivityButtonEvent(TopicManager.GetTopic("animals", eActivityType.va)!));
        // Ten seconds reach well past the delayed answer, so a message that wrongly came up late
        // would be seen below.
        app.Pass(10);
        // The message belongs to a learner who stayed. With null it must appear; after going to
        // the languages or to another topic it must not.
        Assert.Equal(next is null, app.Sees("Not available offline"));
        Assert.Equal(next == "topic-animals-va", app.Shows("game-EasyGame"));
        Assert.False(LayoutManager.IsLoading);
        Assert.True(app.Shows(next == "m_HomeButton" ? "language-3" : "topic-animals-va"));
    }

    [Fact]
    public void A_topic_that_is_opened_while_the_path_moves_stays_open()
    {
        Open("language-3");
        OpenPath();
        app.Pass(10);
        app.Click("m_Level2Button");
        // The path is still on its way to level 2 when the next two requests arrive: one for the
        // active topic, one straight for fooddrink.
        app.Pass(1);
        app.Click("activeTopicButton");
        EventQueue.SendEvent(new BrowseActivityButtonEvent(TopicManager.GetTopic("fooddrink", eActivityType.va)!));
        UntilGamesShow();
        // Gives the interrupted movement time to end. If it still opened its own topic then,
        // fooddrink would be replaced.
        app.Pass(2);
        Assert.Equal("fooddrink", Layout.SelectedTopic?.TopicCode);
    }

    [Fact]
    public void A_page_that_is_built_anew_below_its_dialog_is_usable()
    {
        Open("language-3");
        EventQueue.SendEvent(new BrowseActivityButtonEvent(Distant));
        app.Until(() => app.Sees("Not available offline"));
        // Changing to an upright window makes the page build itself anew, which takes the dialog
        // away and must not leave its block on input behind.
        app.Resize(800, 1200);
        UntilReady();
        Assert.False(app.Sees("Not available offline"));
        app.Click("topic-animals-va");
        UntilGamesShow();
    }

    [Theory]
    [InlineData(BrowseActivity.eBrowseState.LanguageSelected)]
    [InlineData(BrowseActivity.eBrowseState.LessonPlan)]
    public void A_catalogue_that_comes_late_leaves_the_learner_where_they_were(BrowseActivity.eBrowseState state)
    {
        Open("language-3");
        // Takes the second category on purpose: a reload that fell back to the first one would go
        // unnoticed if the first had been chosen.
        if (state == BrowseActivity.eBrowseState.LessonPlan) Open(Scene.Root.FindAll<CategoryIcon>().ElementAt(1).Object);
        var category = Layout.SelectedCategory;
        app.Click(Scene.Root.FindAll<BrowserIconTopic>().First(icon => icon.Object.ActiveInHierarchy).Object);
        UntilGamesShow();
        EventQueue.SendEvent(new CoreTopicDataErrorEvent(networkError: true));
        app.Until(() => app.Sees("Network unavailable"));
        app.Pass(1);
        // Answering the message loads the catalogue again, and the games that were open before
        // must be open after it.
        app.Click("m_ButtonA");
        app.Pass(5);
        UntilGamesShow();
        // Compared by Guid, because a reloaded catalogue may bring new category objects for the
        // same category.
        Assert.Equal((state, category?.Guid), (Layout.BrowseState, Layout.SelectedCategory?.Guid));
        app.Click("game-EasyGame");
        app.UntilShown<EasyGameActivity>();
    }

    [Theory]
    [InlineData(BrowseActivity.eBrowseState.LanguageSelected)]
    [InlineData(BrowseActivity.eBrowseState.LessonPlan)]
    public void A_language_that_the_catalogue_no_longer_has_gives_way_to_the_list(BrowseActivity.eBrowseState state)
    {
        Open("language-3");
        if (state == BrowseActivity.eBrowseState.LessonPlan) OpenPath();
        // The new catalogue holds language 6 alone and no topics, so the French page that is open
        // loses its ground.
        app.Await(CatalogueFiles.Save(
            new CoreDataStoredData { Timestamp = new DateTime(2100, 1, 1), Categories = new() { [0] = [] }, Languages = new() { [6] = new() { EnabledTopics = [] } } },
            Guid.Empty));
        app.Await(TopicManager.LoadCoreData(forceReload: false));
        UntilReady();
        Assert.Equal(["language-6"], LanguagesInOrder());
    }

    [Fact]
    public void Without_a_catalogue_each_answer_tries_once_more()
    {
        var loads = 0;
        var events = EventQueue.CreateEventRegistry();
        events.RegisterEventHandler<CoreTopicDataReceivedEvent>(_ => loads++);
        // Two rounds show that a second failure brings the message back and that its answer again
        // leads to one load, not to several.
        for (var failure = 1; failure <= 2; failure++)
        {
            EventQueue.SendEvent(new CoreTopicDataErrorEvent(networkError: true));
            app.Until(() => app.Sees("Network unavailable"));
            app.Pass(1);
            // The message by itself loads nothing; the count goes up just after the button is
            // pressed.
            Assert.Equal(failure - 1, loads);
            app.Click("m_ButtonA");
            app.Pass(3);
            Assert.Equal(failure, loads);
            Assert.True(app.Shows("language-3"));
        }
        events.Dispose();
    }

    [Fact]
    public void Coming_and_going_leaves_nothing_behind()
    {
        Open("language-3");
        app.Click("topic-animals-va");
        UntilGamesShow();
        var counts = new List<(int Objects, int Registries, int Databases)>();
        var games = new List<WeakReference>();
        for (var round = 0; round < 20; round++)
        {
            app.Click("game-EasyGame");
            // The activity goes straight into a weak reference, so the test does not keep alive
            // what it wants to see collected.
            games.Add(new WeakReference(app.UntilShown<EasyGameActivity>()));
            app.Await(ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>());
            UntilGamesShow();
            app.Pass(1);
            counts.Add((CountBelow(Scene.Root), EventQueue.RegistryCount, OpenDatabases()));
        }
        // Starts from the second round, since the first may create things that are kept for good.
        // From there on, objects, registries and open databases must not grow.
        Assert.Equal(counts[1], counts[^1]);
        // A game has its topic loader with it. The last one may still be at hand.
        GC.Collect();
        Assert.InRange(games.Count(game => game.IsAlive), 0, 2);

        // Counts all descendants but not the item itself: two children, one of which has a child
        // of its own, make 3.
        static int CountBelow(SceneObject item) => item.Children.Sum(child => 1 + CountBelow(child));

        // On Linux the open files of the process are links in this directory, so those ending in
        // .sqlite can be counted. Elsewhere the value is 0 and this part of the comparison has no
        // effect.
        static int OpenDatabases() => !OperatingSystem.IsLinux() ? 0 : new DirectoryInfo("/proc/self/fd").GetFiles()
            .Count(file => file.LinkTarget?.EndsWith(".sqlite", StringComparison.Ordinal) == true);
    }

    [Fact]
    public void No_icon_is_lost_when_a_page_is_left_or_resized_while_it_is_built()
    {
        var icons = Icons();
        // Leaves the page after 0 to 11 frames to hit different moments of its building; rounds 0,
        // 3, 6 and 9 also resize the window in between.
        for (var moment = 0; moment < 12; moment++)
        {
            EventQueue.SendEvent(new BrowseActivityButtonEvent(Language.French));
            app.Frames(moment);
            if (moment % 3 == 0) app.Resize(800, 1200);
            ActivityManager.CurrentActivity!.GoBack();
            app.Frames(moment);
            if (moment % 3 == 0) app.Resize(1280, 1000);
            // The next round may start once the rebuilding has completed and the loading state is
            // gone, or the rounds would run into each other.
            app.Until(() => ActivityManager.CurrentActivity is { Refresh.IsCompleted: true } && !LayoutManager.IsLoading);
            app.Pass(1);
        }
        Assert.Equal(icons, Icons());
        Assert.True(app.Shows("language-3"));
        Assert.DoesNotContain(app.Faults, fault => !fault.Contains("AggregateException"));
    }

    /// <summary>
    /// Disposing the context that the page takes its objects from makes the next build fail. The
    /// learner must then get a message whose button leads back to a browse page that works.
    /// </summary>
    [Fact]
    public void A_page_that_cannot_be_built_gives_way_to_a_message()
    {
        ((BrowseActivity)ActivityManager.CurrentActivity!).ActivityUIContext.GameObjectContext.Dispose();
        EventQueue.SendEvent(new BrowseActivityButtonEvent(Language.French));
        app.UntilShown<SplashActivity>();
        Assert.True(app.Sees("Loading Error"));
        app.Click("Button");
        app.UntilShown<BrowseActivity>();
        Open("language-3");
        Assert.True(app.Shows("topic-animals-va"));
    }

    [Fact]
    public void Every_page_comes_to_rest()
    {
        Assert.Equal(0, FramesAtRest());
        Open("language-3");
        Assert.Equal(0, FramesAtRest());
        OpenPath();
        Assert.Equal(0, FramesAtRest());
        app.Click("activeTopicButton");
        UntilGamesShow();
        Assert.Equal(0, FramesAtRest());

        // Gives animations 20 seconds to end, then counts the frames drawn during one more second.
        // A result of 0 means that nothing on the page keeps asking to be redrawn.
        int FramesAtRest()
        {
            app.Pass(20);
            var drawn = app.Host.DrawnFrames;
            app.Pass(1);
            return app.Host.DrawnFrames - drawn;
        }
    }

    /// <summary>
    /// Works on a layout that is not on show, to check how its selection, category and state are
    /// kept in line with each other.
    /// </summary>
    [Fact]
    public void The_state_is_one_that_can_be_shown()
    {
        var layout = new BrowseLayout(Language.German);
        Assert.Equal(layout.Categories.First(), layout.SelectedCategory);
        Assert.Equal(layout.Categories.DistinctBy(category => category.Guid), layout.Categories);
        Assert.True(layout.UseLessonPlans);
        layout.BrowseState = BrowseActivity.eBrowseState.Loading;
        // Giving up loading picks the page that suits the selection: the lesson plan for German
        // here, and the list of languages below, where no language is left.
        layout.CancelLoadingState();
        Assert.Equal(BrowseActivity.eBrowseState.LessonPlan, layout.BrowseState);

        layout.SelectedLanguage = Language.Dutch;
        // Refresh drops this language, and with it the category and the lesson plans, so no half
        // of the old selection remains.
        layout.Refresh();
        Assert.Equal((Language.Unknown, null, false), (layout.SelectedLanguage, layout.SelectedCategory, layout.UseLessonPlans));
        layout.BrowseState = BrowseActivity.eBrowseState.Loading;
        layout.CancelLoadingState();
        Assert.Equal(BrowseActivity.eBrowseState.BrowseLanguages, layout.BrowseState);

        layout.SelectedLanguage = Language.German;
        // With a language selected this leads to the page of that language and leaves the
        // registration dialog closed.
        layout.ShowNewRegistration();
        Assert.Equal((BrowseActivity.eBrowseState.LanguageSelected, false), (layout.BrowseState, layout.DisplayNewRegistrationModal));
    }

    /// <summary>
    /// Records a result as if the game had been played, without opening it. Pages already built do
    /// not show it until they are built again.
    /// </summary>
    private static void Play(Language language, string topic, GameType game, float score)
    {
        var store = UserDataManager.GetStore<UserScoreData>("scores.txt");
        store.Data.UpdateScore(ActivityKey.GetKey(language, eActivityType.va, topic), game, ScoreSheet.GetSheet(score));
        // Moves the time on so that two plays do not share a moment; the order of calls thus
        // becomes the order of the recent icons.
        Clock.Advance(1);
    }

    /// <summary>
    /// Includes hidden icons, so the number stays the same when icons are merely switched off.
    /// </summary>
    private static int Icons() => Scene.Root.FindAll<BrowserIcon>(inactiveToo: true).Count();

    private static string[] LanguagesInOrder() => IconsInOrder<BrowserIconLanguage>();

    /// <summary>Names of the icons on the page, as they are read.</summary>
    private static string[] IconsInOrder<T>() where T : BrowserIcon =>
    [
        .. Scene.Root.FindAll<T>()
            .Where(icon => icon.Object.ActiveInHierarchy && icon.Object.FindUp<BrowsePanel>() is not null)
            .OrderByDescending(icon => icon.Rect.WorldRect.Y)
            .ThenBy(icon => icon.Rect.WorldRect.X)
            .Select(icon => icon.Object.Name),
    ];

    private void Open(string icon)
    {
        app.Click(icon);
        UntilReady();
    }

    /// <summary>
    /// For icons that are found by type or position in the scene and not by a name.
    /// </summary>
    private void Open(SceneObject icon)
    {
        app.Click(icon);
        UntilReady();
    }

    /// <summary>
    /// A drag that ends where it began is a plain press at that point, whatever lies there, which a
    /// click on a named object could not test.
    /// </summary>
    private void PressAt(Vector2 point) => app.Drag(point, point, steps: 1);

    /// <summary>
    /// Needs the page of a language to be open, and takes the first category found on it.
    /// </summary>
    private void OpenPath()
    {
        app.Click(Scene.Root.Find<CategoryIcon>()!.Object);
        UntilReady();
        Assert.True(app.Shows("LessonPath"));
    }

    private void UntilReady() => app.Settle(seconds: 1);

    /// <summary>
    /// The icon of one game stands for the whole dialog. The extra second lets what follows its
    /// opening run out before the test acts on it.
    /// </summary>
    private void UntilGamesShow()
    {
        app.Until(() => app.Shows("game-EasyGame") && !LayoutManager.IsLoading);
        app.Pass(1);
    }
}
