/*
 * Runs the program from its very start and checks where it arrives, with stored files, service
 * answers and clock readings of different kinds. Each test sets up its own run instead of sharing
 * one, because the state before the start is what it varies. Two runs over the same
 * TemporaryFolder stand for two starts on one device, and the first has to be disposed before the
 * second begins. A ScriptedService maps the path of a call to a function that makes its answer,
 * and answers can be added while the app runs.
 */
using System.Globalization;
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.score;
using Norvi.app.activities.splash;
using Norvi.app.system;
using Norvi.app.topics;
using Norvi.app.ui;
using Norvi.app.ui.localization;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Games;
using Norvi.Tests.Hosting;
using Norvi.util.json;
using Norvi.util.webapi.controllers;
using Norvi.util.webapi.core;

namespace Norvi.Tests.Application;

[Collection(ApplicationTests.Name)]
public sealed class StartupTests
{
    [Fact]
    public void An_empty_data_folder_without_a_service_leads_home_in_three_seconds()
    {
        using var app = new TestApp();
        // Without a service nothing may be waited for, so the limit is short.
        app.UntilShown<BrowseActivity>(withinSeconds: 3);
        Assert.DoesNotContain(app.Entries, entry => entry.Kind == LogKind.Exception);
        AssertNoCallIsOpen(app);
    }

    [Fact]
    public void A_second_start_shows_the_same_languages_and_leaves_the_profile_alone()
    {
        using var folder = new TemporaryFolder();
        var profile = Path.Combine(folder["localData"], UserDataManager.PROFILE_FILE);
        string[] states = ["", ""];
        for (var start = 0; start < 2; start++)
        {
            using (var app = new TestApp(folder.Path))
            {
                app.UntilShown<BrowseActivity>();
                app.Pass(1);
                Assert.Equal(TopicManagerStatus.Initialized, TopicManager.Status);
                // Only the first start stores the profile on request. A write in the second one
                // would be the program's own doing.
                if (start == 0) UserDataManager.StoreProfileLocally();
                Assert.Equal(8, Scene.Root.FindAll<BrowserIconLanguage>().Count(icon => app.Shows(icon.Object.Name)));
                app.Close();
            }
            // The time of the last write is compared along with the text, so even rewriting the
            // same content would fail. It is read after the app is disposed, when nothing writes
            // any more.
            states[start] = $"{File.GetLastWriteTimeUtc(profile):O} {File.ReadAllText(profile)}";
        }
        Assert.Equal(states[0], states[1]);
    }

    [Fact]
    public void A_device_whose_language_has_no_texts_starts_in_english_and_can_play()
    {
        // Has to be set before the run is created, because the start reads the language of the
        // device.
        CultureInfo.CurrentUICulture = new CultureInfo("sw-KE");
        using var run = new GameRun();
        // Only the interface falls back to British English; the profile keeps Swahili.
        Assert.Equal((Language.British_English, (long)Language.Swahili), (GUILang.CurrentLanguage, UserDataManager.UserProfileData.LanguageEnum));
        Assert.True(run.App.Sees("French"));
        run.Start();
        run.PressStart();
        run.PickRight();
        run.UntilAsked();
        Assert.True(Assert.Single(run.Answers).Correct);
        Assert.Empty(run.App.Faults);
    }

    [Fact]
    public void A_game_without_a_service_leaves_no_call_open()
    {
        using var run = new GameRun();
        run.Start();
        run.PressStart();
        // Ten right picks finish the game, and the score screen follows.
        for (var round = 0; round < 10; round++) run.PickRight();
        run.App.UntilShown<ScoreActivity>();
        AssertNoCallIsOpen(run.App);
        Assert.Empty(run.App.Faults);
    }

    [Fact]
    public void A_window_that_changes_its_class_during_the_start_shows_the_home_screen()
    {
        // A new app for each pass, with the window changed 0 to 11 frames after its creation.
        for (var moment = 0; moment < 12; moment++)
        {
            using var app = new TestApp();
            app.Frames(moment);
            app.Resize(800, 1200);
            app.UntilShown<BrowseActivity>(withinSeconds: 3);
            app.Pass(1);
            Assert.False(LayoutManager.IsLoading, $"Loading for ever after a change in frame {moment}");
            Assert.DoesNotContain(app.Entries, entry => entry.Kind == LogKind.Exception);
        }
    }

    [Fact]
    public void A_service_that_never_answers_only_delays_the_home_screen()
    {
        // An answer due after 1000 s lies far beyond the limit of the test, so these three calls
        // count as unanswered.
        var silence = () => new WebAnswer(200, []) { AfterSeconds = 1000 };
        var service = new ScriptedService
        {
            Answers = { ["versionCheck/check"] = silence, ["time/get_server_time"] = silence, ["topic/get_core_data_and_topics"] = silence },
        };
        using var app = new TestApp(service: service);
        // Nothing is asked before the server's clock is known, and that call ends after 30 s without a byte.
        app.UntilShown<BrowseActivity>(withinSeconds: 31);
    }

    [Fact]
    public void A_version_that_the_service_refuses_says_so_once_and_goes_no_further()
    {
        var service = new ScriptedService { Answers = { ["versionCheck/check"] = () => VersionReply(refused: true) } };
        using var app = new TestApp(service: service);
        app.UntilShown<VersionCheckActivity>();
        app.Pass(1);
        Assert.True(app.Sees("Unsupported Version") && app.Sees("Please install the latest version of Norvi to proceed"));
        // After the dialog is closed, a resize and the back key are tried in turn: neither may
        // bring the message back or lead past this screen.
        app.Click("m_ButtonA");
        app.Resize(800, 1200);
        app.Press(Key.Escape);
        app.Pass(5);
        Assert.False(app.Sees("Unsupported Version") || LayoutManager.IsLoading);
        Assert.IsType<VersionCheckActivity>(ActivityManager.CurrentActivity);
    }

    [Fact]
    public void A_version_that_the_service_knows_is_asked_for_once()
    {
        var service = new ScriptedService { Answers = { ["versionCheck/check"] = () => VersionReply(refused: false) } };
        using var app = new TestApp(service: service);
        app.UntilShown<BrowseActivity>();
        // The start has already asked and got an answer. This second check has to use that one, so
        // the path is still recorded only once.
        app.Await(SystemManager.Instance.VersionCheck());
        Assert.Single(service.Paths, "versionCheck/check");
    }

    [Fact]
    public void A_version_check_without_an_answer_is_made_again()
    {
        var service = new ScriptedService();
        using var app = new TestApp(service: service);
        app.UntilShown<BrowseActivity>();
        // The answer is added only after the start has gone by without one. The refusal can
        // therefore be known only if the second check really asks again.
        service.Answers["versionCheck/check"] = () => VersionReply(refused: true);
        app.Await(SystemManager.Instance.VersionCheck());
        Assert.True(SystemManager.Instance.UnsupportedVersion);
    }

    /// <summary>
    /// A verified learner who played animals in French three days ago lands at its games. Four
    /// days, no verification or language 10 lead to the list of languages, while a topic that is
    /// gone still opens the page of its language.
    /// </summary>
    [Theory]
    [InlineData(true, 3, "animals", 3, "games")]
    [InlineData(true, 4, "animals", 3, "languages")]
    [InlineData(false, 3, "animals", 3, "languages")]
    [InlineData(true, 3, "dropped", 3, "language")]
    [InlineData(true, 3, "animals", 10, "languages")]
    public void Home_opens_where_a_verified_learner_lately_left_off_as_far_as_that_is_still_there(
        bool verified, int daysAgo, string topic, int language, string opened)
    {
        using var folder = new TemporaryFolder();
        var learner = new LastLoggedInUserData { Token = Guid.NewGuid(), Identifier = Guid.NewGuid(), Verified = verified };
        var profile = new UserProfileData(Language.British_English) { LastPlayedLanguage = (Language)language };
        using (var app = new TestApp(folder.Path))
        {
            app.UntilShown<BrowseActivity>();
            // The time this run has used is taken off, so that the days count from the beginning
            // of its clock and three days do not become slightly less.
            profile.TimeLastPlayed = Clock.UtcNow.AddSeconds(-Clock.Elapsed).AddDays(-daysAgo);
            (profile.LastPlayedTopic, profile.LastPlayedActivityType) = (topic, eActivityType.va);
            // Somebody who is signed in has a catalogue of their own.
            app.Await(CatalogueFiles.Save(app.Await(CatalogueFiles.LoadShipped())!, learner.Identifier));
            // The user file tells the next start who is signed in, and the profile and the
            // catalogue are stored under that learner's identifier. All three have to be there
            // before the app is disposed.
            Assert.True(LocalDataHelper.StoreLocalDataEncrypted(UserDataManager.USER_FILE, learner, Guid.Empty, encrypt: true));
            Assert.True(LocalDataHelper.StoreLocalData(UserDataManager.PROFILE_FILE, profile, learner.Identifier));
        }

        using var next = new TestApp(folder.Path);
        var home = next.UntilShown<BrowseActivity>().ActivityLayout;
        // The language is taken over even where the list opens, as after four days. Only language
        // 10 leaves it Unknown.
        Assert.Equal(language == 3 ? Language.French : Language.Unknown, home.SelectedLanguage);
        // "games" expects the language page with the launch dialog and the topic, "language" the
        // same page without either, and "languages" the list.
        Assert.Equal(
            (opened == "languages" ? BrowseActivity.eBrowseState.BrowseLanguages : BrowseActivity.eBrowseState.LanguageSelected, opened == "games", opened == "games" ? topic : null),
            (home.BrowseState, home.ShowGameLaunchModal, home.SelectedTopic?.TopicCode));
        next.Settle();
        // For "language" neither is visible: the page is past the list, but no topic is opened.
        Assert.Equal((opened == "games", opened == "languages"), (next.Shows("game-EasyGame"), next.Shows("language-3")));
    }

    [Fact]
    public void Damaged_files_cost_a_line_in_the_log_each_and_not_the_start()
    {
        using var folder = new TemporaryFolder();
        Directory.CreateDirectory(folder["localData"]);
        string[] damaged = ["profile.txt", "scores.txt", "answers.txt"];
        // The text breaks off inside a property name, so it cannot be parsed as JSON.
        foreach (var name in damaged) File.WriteAllText(Path.Combine(folder["localData"], name), "{ \"broken");
        using var app = new TestApp(folder.Path);
        app.UntilShown<BrowseActivity>();
        // Exactly one fault has to name each file: none would hide the damage, and two would mean
        // that it was reported twice.
        Assert.All(damaged, name => Assert.Single(app.Faults, fault => fault.Contains(name)));
    }

    [Fact]
    public void A_start_without_any_screen_ends_the_program()
    {
        using var run = new TestRun();
        // The templates are missing: nothing can be shown.
        Scene.Root.Children.Add(new SceneObject("Norvi") { Components = { new SystemManager() } });
        // Nothing in the test closes the run, so it has to end by itself.
        run.Until(() => run.Ended, withinSeconds: 10);
        Assert.Contains(run.Faults, fault => fault.Contains("BaseLayoutTemplates/CORE_LAYOUT"));
    }

    /// <summary>
    /// A difference of exactly 60 s is still accepted; half a second more, forwards or backwards,
    /// costs one new measurement.
    /// </summary>
    [Theory]
    [InlineData(60, 0)]
    [InlineData(60.5, 1)]
    [InlineData(-60.5, 1)]
    public void A_clock_that_was_set_is_compared_with_the_server_again(double seconds, int measurements)
    {
        var service = new ScriptedService();
        using var app = new TestApp(service: service);
        app.UntilShown<BrowseActivity>();
        // A first difference to the server has to be known, or there would be nothing to compare
        // the changed clock with.
        app.Until(() => WebRequestController.TimeProvider.Delta is not null);
        app.Host.Send(new FocusChanged(false));
        app.NextFrame();
        // Calls of the start are dropped, so that only those made after the focus returns are
        // counted.
        service.Calls.Clear();

        // The elapsed time is taken off because UtcNow already contains it. With 60.5 and 100 s
        // elapsed, the clock is given a beginning 39.5 s before the present reading, which puts
        // the new reading 60.5 s ahead.
        Clock.UseVirtual(Clock.UtcNow.AddSeconds(seconds - Clock.Elapsed));
        app.Host.Send(new FocusChanged(true));
        app.Frames(10);
        Assert.Equal(measurements, service.Paths.Count(path => path == "time/get_server_time"));
    }

    [Fact]
    public void Work_of_the_last_frame_is_finished_before_the_end()
    {
        using var folder = new TemporaryFolder();
        var written = Enumerable.Range(0, 100_000).ToArray();
        using (var app = new TestApp(folder.Path))
        {
            app.UntilShown<BrowseActivity>();
            // Neither this pause nor the write below is awaited, so both can still be under way
            // when the app is closed.
            _ = RootServices.BackgroundActions.Add(() => Thread.Sleep(100));
            _ = LocalDataHelper.StoreLocalDataAsync("numbers.txt", written);
            app.Close();
        }
        using var next = new TestApp(folder.Path);
        Assert.True(LocalDataHelper.LoadLocalData<int[]>("numbers.txt", out var read));
        // A write that was cut short would fail to load or differ in the 100,000 numbers.
        Assert.Equal(written, read);
    }

    [Fact]
    public void Work_that_never_ends_keeps_the_program_for_five_seconds()
    {
        using var app = new TestApp();
        app.UntilShown<BrowseActivity>();
        // This handler reports unfinished work for ever, so only the time limit can end the
        // program.
        App.HasUnfinishedWork += () => true;
        var closed = Clock.Now;
        app.Close();
        Assert.InRange(Clock.Now - closed, 5, 5.1);
    }

    /// <summary>Nobody waits for an answer, be it from a service or from a file.</summary>
    private static void AssertNoCallIsOpen(TestApp app)
    {
        // Files may still be on their way to the disk.
        app.Until(() => !Clock.IsBusy, what: "The end of all work");
        // Taking from a queue yields null only when it is empty, so nothing waits to be sent or to
        // be handed back. Since an entry would be removed by this, the check belongs at the end of
        // a test. The last line looks at calls already on the wire.
        Assert.Null(WebRequestQueue.Instance.DequeueRequest());
        Assert.Null(WebRequestQueue.Instance.DequeueCallback());
        Assert.Empty(((ScriptedWeb)HttpTransfer.Web).Calls);
    }

    /// <summary>
    /// With two dollar signs single braces are plain JSON and double ones hold the value. The words
    /// are written out because C# would print True, which JSON does not accept. A refusal gives
    /// {"UnsupportedVersion":true,"UpdateAvailable":false}.
    /// </summary>
    private static WebAnswer VersionReply(bool refused) =>
        WebAnswer.Json($$"""{"UnsupportedVersion":{{(refused ? "true" : "false")}},"UpdateAvailable":false}""");
}
