/*
 * Drives the settings screen inside a running test application and checks what a learner then
 * sees, hears about in a dialog, or finds stored. A test usually starts a TestApp, opens the
 * screen with OpenSettings, presses controls by name through Use, which scrolls, clicks and
 * settles, and compares a tuple so that one failure shows several values together. Scripted
 * answers, a prepared folder or FailingQueue set up the conditions that a plain start does not
 * give, and they must be in place before the step that is meant to meet them. Much of the state is
 * static, such as GUILang, UserDataManager, TopicManager and RootServices.
 */
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.settings;
using Norvi.app.assetmanagement;
using Norvi.app.assetmanagement.caches;
using Norvi.app.events.login;
using Norvi.app.events.settings;
using Norvi.app.system;
using Norvi.app.topics;
using Norvi.app.ui;
using Norvi.app.ui.localization;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.core;
using Norvi.shared.models;
using Norvi.Tests.Games;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using Norvi.util.tasks;
using static Norvi.app.activities.ActivityPage;
using static Norvi.Tests.Settings.SettingsUse;

namespace Norvi.Tests.Settings;

/// <summary>
/// xUnit does not run classes of one collection in parallel. These tests set and read static state
/// such as OpenUrl.Opener and RootServices.BackgroundActions, which two applications running
/// together would share.
/// </summary>
[Collection(ApplicationTests.Name)]
public sealed class SettingsScreenTests
{
    private const string Languages = "chooseSourceLanguageButton";
    private const string ClearContent = "clearInstalledContentButton";
    private const string WordsCall = "user/get_seed_phrase_from_token";

    /// <summary>
    /// The cast puts the number of the enum member into the control's name, not the word German, so
    /// the name follows the enum if its values change.
    /// </summary>
    private static readonly string German = $"language-{(int)Language.German}";

    [Fact]
    public void The_flags_are_in_memory_only_while_their_page_shows_also_in_a_window_of_a_new_shape()
    {
        using var app = new TestApp();
        app.OpenSettings();
        app.Use(Languages);
        app.Resize(800, 1200);
        app.Pass(2);
        // The sprite carries the number of its language as its name, and Single fails if the row
        // shows none or two of them. The reference is taken while the page is open, because the
        // row cannot be relied on once the page has been left.
        var flag = app[German].FindAll<Image>().Select(image => image.Sprite).Single(sprite => sprite?.Name == $"{(int)Language.German}")!;
        Assert.NotNull(flag.Picture);

        // Leaving the page need not release the picture at once, so the test waits for it instead
        // of asserting directly.
        app.Use("m_BackButton");
        app.Until(() => flag.Picture is null, what: "The release of the flags");
    }

    [Fact]
    public void What_a_guest_has_set_holds_after_a_restart()
    {
        // Declared outside both blocks so that the folder outlives the first application and hands
        // its stored settings to the second one.
        using var folder = new TemporaryFolder();
        // The platform is set before the start because the test presses autoUpdateToggleButton, a
        // row that the application does not offer under the ordinary test conditions.
        using (var app = new TestApp(folder.Path, beforeStart: () => Device.Facts = Device.Facts with { Platform = DevicePlatform.MacOS }))
        {
            app.OpenSettings();
            app.Use("selectLargerFontSizeButton", "UISoundsToggle", "transliterationToggle", "autoUpdateToggleButton", Languages, German);
            // Choosing German only marks it: the page keeps its English heading, and the texts
            // change when the page is left. The empty Dialog in the next check means that the
            // change raised no message.
            Assert.True(app.Sees("Select Application Language"));
            app.Use("m_BackButton");
            Assert.Equal((true, ""), (app.Sees("Einstellungen"), Dialog));
            Assert.Empty(app.Faults);
        }
        using (var app = new TestApp(folder.Path))
        {
            app.OpenSettings();
            Assert.True(app.Sees("Einstellungen"));
            // One press each in the first run turned both toggles off, so reading them as off here
            // shows a stored value and not the starting one.
            Assert.Equal((false, false), (app["UISoundsToggle"].Get<Toggle>()!.IsOn, app["transliterationToggle"].Get<Toggle>()!.IsOn));
            // Exactly one highlight in the font size block may be active, and its parent's name
            // tells which size is chosen.
            Assert.Equal(
                (false, "selectLargerFontSizeButton"),
                (app.Shows("m_CheckBox"), app["horizontalButtonBlock"].Descendants("m_Highlight").Single(mark => mark.ActiveSelf).Parent!.Name));
        }
    }

    [Fact]
    public void Back_leads_to_the_page_of_the_home_screen_that_was_left()
    {
        using var app = new TestApp();
        app.UntilShown<BrowseActivity>();
        app.Use("language-3");
        app.OpenSettings();
        // The first press of back returns from the about page to the main settings page, and the
        // second leaves the screen. The language chosen on the home screen beforehand must still
        // be selected there.
        app.Use("aboutButton", "m_BackButton", "m_BackButton");
        Assert.Equal(Language.French, app.UntilShown<BrowseActivity>().ActivityLayout.SelectedLanguage);
    }

    /// <param name="issuer">Null for a guest, empty for an account with a password.</param>
    [Theory]
    [InlineData(null, false, "", null)]
    [InlineData("", false, "editAccountDetailsButton signOutButton", "changePasswordButton")]
    [InlineData("library", false, "editAccountDetailsButton connectBbButton signOutButton", "")]
    [InlineData("library", true, "editAccountDetailsButton signOutButton", "")]
    [InlineData(Norvi.app.accounts.FacebookUtilities.ENTITY_ID, false, "editAccountDetailsButton connectBbButton signOutButton", "accountConnectedToFacebookLabel")]
    public void The_rows_of_the_account_follow_the_way_of_signing_in(string? issuer, bool disablesBlackboard, string rows, string? details)
    {
        // A guest starts from an empty folder, while the other cases start from a folder in which
        // a learner is already stored.
        using var folder = issuer is null ? new TemporaryFolder() : StoredLearner.Leave();
        using var app = new TestApp(folder.Path);
        app.UntilShown<BrowseActivity>();
        // Null and the empty issuer both skip this block. For the rest, the stored learner's own
        // token, identifier and expiry are sent again as a login response, now with an identity
        // provider, so the learner counts as signed in through that issuer without a real login.
        if (issuer is { Length: > 0 })
        {
            EventQueue.SendEvent(new LoginResponseEvent(new AuthenticateExternalResponse
            {
                Token = UserDataManager.GetToken(),
                Identifier = UserDataManager.GetIdentifier(),
                ExpiryTime = UserDataManager.GetExpiry(),
            }, new IdentityProvider { EntityID = issuer, Features = new() { DisableBlackboard = disablesBlackboard } }));
        }
        app.OpenSettings();
        // What is not set up is not offered, and nothing updates the program here.
        Assert.Equal(rows, Shown(
            "editAccountDetailsButton", "mFacebookLoginButton", "connectBbButton", "signOutButton", "rateAppButton", "autoUpdateToggleButton"));
        // A guest has no row that leads to account details, so there is nothing further to open.
        if (details is null) return;
        app.Use("editAccountDetailsButton");
        // An empty expectation means that none of the three controls is shown, which differs from
        // null, where the page is not opened.
        Assert.Equal(details, Shown("accountConnectedToFacebookLabel", "changePasswordButton", "deleteAccountButton"));

        // Names come out in the order of the arguments, not of the screen, so the expected strings
        // must list them in that same order.
        string Shown(params string[] names) => string.Join(' ', names.Where(app.Shows));
    }

    [Fact]
    public void A_search_leaves_the_matching_languages_also_in_a_window_of_another_shape()
    {
        using var app = new TestApp();
        app.OpenSettings();
        app.Use(Languages);
        string[] all = ["English", "Deutsch", "Español", "Français", "العربية"];
        // Sorting both sides checks which languages are offered without fixing their order. The
        // order really shown is kept in a variable and compared once the search is emptied.
        Assert.Equal(all.Order(), Offered().Order());
        var order = Offered();

        // The digit is dropped by the field: "de1u" becomes "deu", as the check of the text below
        // shows, and that still finds Deutsch.
        app.Fill("browseSearchField", "de1u");
        app.Settle();
        Assert.Equal(["Deutsch"], Offered());
        app.Use(German);
        // The new shape must keep the search text, the filtered list and the mark on the chosen
        // row. That row can no longer be pressed, since its language is already chosen.
        app.Resize(800, 1200);
        app.Pass(2);
        Assert.Equal(["Deutsch"], Offered());
        Assert.Equal(("deu", true, false), (app.Field("browseSearchField").Text, app.Shows("m_CheckBox"), app.CanPress(German)));

        app.Fill("browseSearchField", "");
        app.Settle();
        Assert.Equal(order, Offered());

        string[] Offered() => [.. app["languageList"].FindAll<ScrollListSelectButton>().Select(row => row.m_ButtonText!.text.Text)];
    }

    [Fact]
    public void The_page_of_languages_waits_for_a_catalogue_that_is_on_its_way()
    {
        var service = new ScriptedService();
        using var app = new TestApp(null, service);
        app.OpenSettings();
        // The slow answer is set after the screen has opened, so it delays only the reload started
        // on the next line and not the start of the application.
        service.Answers["topic/get_core_data_and_topics"] = () => ScriptedService.ShippedCatalogue() with { AfterSeconds = 2 };
        // Not awaited, so that the press below falls into the time in which the catalogue is still
        // loading.
        TopicManager.LoadCoreData(forceReload: true).RunWithoutAwait();
        // Click is used because Use would also settle, and the state in between could then not be
        // observed.
        app.Click(Languages);
        app.Pass(1);
        Assert.Equal((true, false), (LayoutManager.IsLoading, app.Shows(German)));
        app.Until(() => app.Shows(German) && !LayoutManager.IsLoading);
    }

    [Fact]
    public void Texts_that_a_profile_brings_are_not_overwritten_by_the_marked_language()
    {
        using var app = new TestApp();
        app.OpenSettings();
        app.Use(Languages, German);
        // German is marked but not yet applied at this point. The profile then brings French, and
        // leaving the page afterwards must not put the older mark over it, neither in the texts
        // shown nor in the profile.
        UserDataManager.UserProfileData.SetLanguageEnum((long)Language.French);
        GUILang.LoadLanguage(Language.French);
        app.Settle();
        app.Use(Languages, "m_BackButton");
        Assert.Equal((Language.French, Language.French), (GUILang.CurrentLanguage, (Language)UserDataManager.UserProfileData.LanguageEnum));
    }

    [Fact]
    public void Texts_that_cannot_be_read_leave_the_language_of_before_and_the_learner_is_told()
    {
        using var app = new TestApp();
        app.OpenSettings();
        app.Use(Languages, German);
        var copy = new EmbeddedPhraseDBAssets().GetPath(GUILang.LocalizationDbAssetName);
        // The file keeps its place and length but holds only zeros, so the failure comes from
        // reading its content and not from a missing file.
        File.WriteAllBytes(copy, new byte[new FileInfo(copy).Length]);
        app.Use("m_BackButton");
        // The change fails while the page is being left, yet the main page is reached and its
        // texts are still the English ones. The profile must not name German either, or the stored
        // choice and the shown texts would differ.
        Assert.Equal((Language.British_English, ePage.SettingsMain, true), (GUILang.CurrentLanguage, ShownPage, app.Sees("Application Language")));
        Assert.NotEqual((long)Language.German, UserDataManager.UserProfileData.LanguageEnum);
        // The dialog has to be closed before the about page can be used.
        app.Use("m_ButtonA");
        app.Use("aboutButton");
        // A visible "{0" would be a placeholder that was never filled in.
        Assert.True(app.Sees("Norvi version") && !app.Sees("{0"));
    }

    [Fact]
    public void Installed_content_is_cleared_only_on_request_and_shipped_topics_stay()
    {
        using var app = WithContent(megabytes: 3);
        app.OpenSettings();
        app.Use(ClearContent);
        // The dialog gives the size with one decimal and the row gives whole megabytes, so the
        // pattern leaves the decimal open.
        Assert.Matches(@"content: 3\.\d MB", Dialog);
        // Declining must leave the content as it was. Only m_ButtonA, pressed below, carries the
        // deletion out.
        app.Use("m_ButtonB");
        Assert.True(app.Sees("(3 MB)"));

        app.Use(ClearContent, "m_ButtonA");
        Assert.Equal((true, 0, ""), (app.Sees("(0 MB)"), SettingsActivity.GetInstalledContentSize(), Dialog));
        // With the cache measured at zero, a topic that still counts as downloaded must come with
        // the program itself.
        Assert.True(TopicManager.IsTopicDownloaded(Language.French, TopicManager.GetTopic("animals", eActivityType.va)!));
        Assert.Empty(app.Faults);
    }

    [Fact]
    public void What_was_unpacked_before_the_clearing_is_unpacked_again()
    {
        using var run = new GameRun();
        // The first round gets the game's content unpacked. After the clearing and a change of
        // language, the same round must work again, which it cannot if the program still relies on
        // files that are gone.
        Play();
        run.App.OpenSettings();
        run.App.Use(ClearContent, "m_ButtonA", Languages, German, "m_BackButton");
        Assert.True(run.App.Sees("Einstellungen"));
        Play();

        void Play()
        {
            run.Enter(GameType.EasyGame);
            run.PickRight();
            ToolBarDestinations.OpenHome!();
        }
    }

    [Fact]
    public void A_deletion_that_fails_ends_with_a_dialog_and_without_the_overlay()
    {
        using var app = WithContent(megabytes: 3);
        app.OpenSettings();
        app.Use(ClearContent);
        // Installed only after the question is on screen, so the one failure hits the deletion and
        // not work done earlier.
        FailingQueue.Install();
        app.Use("m_ButtonA");
        Assert.Contains("encountered an error", Dialog);
        // Besides the dialog, the overlay must be gone, the size unchanged, and TopicManager back
        // in its initialized state, so that the application stays usable.
        Assert.Equal((false, true, TopicManagerStatus.Initialized), (LayoutManager.CoreLayout!.IsLoading, app.Sees("(3 MB)"), TopicManager.Status));
    }

    [Fact]
    public void The_screen_opens_although_nothing_could_be_measured()
    {
        using var app = new TestApp();
        app.UntilShown<BrowseActivity>();
        // Background work of the home screen has to finish first, or it would use up the single
        // failure meant for the measuring.
        app.Settle();
        FailingQueue.Install();
        app.Await(SettingsActivity.Open());
        // A dash stands for a size that is not known, and clearing is then not offered.
        Assert.Equal((true, false), (app.Sees("(- MB)"), app.CanPress(ClearContent)));
        app.Use("aboutButton");
        Assert.False(app.Sees("User Data"));
    }

    [Theory]
    [InlineData(2, true)]
    [InlineData(25, false)]
    public void The_about_page_waits_five_seconds_at_most_for_the_words(double answersAfter, bool showsWords)
    {
        var service = new ScriptedService();
        service.Answers[WordsCall] = () => WebAnswer.Json("""{"ErrorCode":0,"Phrases":["<b>river</b>","lamp"]}""") with { AfterSeconds = answersAfter };
        using var app = new TestApp(service: service);
        app.OpenSettings();
        // Click returns without settling, so the time limit below covers the whole wait for the
        // page. The 5.2 seconds are the five of the rule and a small margin: an answer after 2
        // arrives in time, one after 25 does not.
        app.Click("aboutButton");
        app.Until(() => app.Shows("aboutText") && !LayoutManager.IsLoading, withinSeconds: 5.2);
        // The tags inside a word must appear as plain characters and not act as formatting. The
        // second value is true in both cases, because the rest of the page appears with or without
        // the words.
        Assert.Equal((showsWords, true), (app.Sees("User Profile: <b>river</b>, lamp"), app.Sees("2026")));
    }

    [Fact]
    public void A_form_that_is_higher_than_the_window_begins_at_its_top_and_scrolls_to_its_end()
    {
        var service = new ScriptedService();
        // Thirty entries make the form higher than the window, without which there would be
        // nothing to scroll.
        var institutions = string.Join(',', Enumerable.Repeat("\"A College\"", 30));
        service.Answers["blackboard/get_connections"] = () => WebAnswer.Json($$"""{"Status":0,"Institutions":[{{institutions}}]}""");
        using var app = new TestApp(service: service);
        app.OpenSettings();
        app.Use(SettingsActivityButtonEvent.eButtonID.ConnectBbAccount);
        Assert.Equal((true, false), (IsInSight("connectBbDescription"), IsInSight("connectBbCode")));
        // Moving the focus by keyboard must bring the focused field into sight, which pushes the
        // description at the top out of it.
        app.Press(Key.Tab);
        app.Settle();
        Assert.Equal((false, true), (IsInSight("connectBbDescription"), IsInSight("connectBbCode")));

        // A control counts as in sight when its centre lies within the panel, so one that is cut
        // at the edge may still pass.
        bool IsInSight(string name) => app["m_ActivityPanel"].Rect.WorldRect.Contains(app[name].Rect.WorldRect.Center);
    }

    [Theory]
    [InlineData("NorviSupportWebsiteButton", "https://norvi.example/support")]
    [InlineData("rateAppButton", "https://store.example/")]
    [InlineData("mHyperLinkTop", "https://norvi.example/terms")]
    [InlineData("mHyperLinkBottom", "https://norvi.example/privacy")]
    public void A_link_opens_its_page_or_says_that_it_could_not(string link, string address)
    {
        using var folder = new TemporaryFolder();
        // The rating row needs a store host, and it is not offered without one. The file must
        // exist before the application starts.
        File.WriteAllText(folder["service.json"], """{ "StoreHost": "store.example" }""");
        using var app = new TestApp(folder.Path);
        app.OpenSettings();
        if (!app.Shows(link)) app.Use("aboutButton");
        List<Uri> asked = [];
        // The first request succeeds and later ones report failure, so pressing the same link
        // twice covers both outcomes.
        OpenUrl.Opener = page =>
        {
            asked.Add(page);
            return asked.Count == 1;
        };
        app.Use(link);
        Assert.StartsWith(address, Assert.Single(asked).AbsoluteUri);
        Assert.Empty(Dialog);
        app.Use(link);
        Assert.Contains("encountered an error", Dialog);
    }

    /// <summary>
    /// The file is written after the start, into the cache folder that the settings screen
    /// measures. The shift turns megabytes into bytes: 3 &lt;&lt; 20 is 3,145,728. The caller must
    /// dispose the application.
    /// </summary>
    private static TestApp WithContent(int megabytes)
    {
        var app = new TestApp();
        Directory.CreateDirectory(CacheManager.CacheRoot);
        File.WriteAllBytes(Path.Combine(CacheManager.CacheRoot, "topic"), new byte[megabytes << 20]);
        return app;
    }

    /// <summary>Fails the next piece of background work, and no other.</summary>
    private sealed class FailingQueue(IBackgroundQueue real) : IBackgroundQueue
    {
        /// <summary>
        /// The current queue is captured before it is replaced, which lets the wrapper pass work on
        /// and put the real one back.
        /// </summary>
        public static void Install() => RootServices.BackgroundActions = new FailingQueue(RootServices.BackgroundActions);

        public bool IsIdle => real.IsIdle;

        /// <summary>
        /// The lambda returns the action instead of running it, so the call goes to the generic
        /// overload with T as Action and fails there like other work.
        /// </summary>
        public Task Add(Action action) => Add(() => action);

        public Task<T> Add<T>(Func<T> function)
        {
            // The real queue is put back before the failure is queued, so work added later through
            // RootServices succeeds. The exception is thrown inside the real queue, and the caller
            // meets it through the returned task, as with a disk that really fails.
            RootServices.BackgroundActions = real;
            return real.Add<T>(() => throw new IOException("The disk has gone."));
        }

        public void Destroy() => real.Destroy();
    }
}
