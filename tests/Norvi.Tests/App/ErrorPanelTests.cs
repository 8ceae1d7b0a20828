/*
 * Provokes failures while a screen loads, while it is left and while the application starts, and
 * checks that the learner gets a message with a button that leads on to the home screen. The
 * loading failures come from a trial layout that names the step to fail in; those at the start
 * come from a spoiled or blocked file in a temporary folder. The message appears on
 * SplashActivity, which the tests wait for before they look at the texts.
 */
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.splash;
using Norvi.app.assetmanagement;
using Norvi.app.ui;
using Norvi.app.ui.localization;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Application;

[Collection(ApplicationTests.Name)]
public sealed class ErrorPanelTests
{
    [Theory]
    [InlineData(TrialStep.Constructor)]
    [InlineData(TrialStep.Initialise)]
    [InlineData(TrialStep.LoadAllPrefabs)]
    [InlineData(TrialStep.LayoutPrefabs)]
    [InlineData(TrialStep.OnActivityLoaded)]
    public void A_screen_that_fails_gives_way_to_a_message_that_leads_home(TrialStep step)
    {
        using var app = new TestApp();
        app.UntilShown<BrowseActivity>();
        var layout = new TrialLayout { FailsIn = step };
        // The failing step is named in the layout, which a constructor without arguments cannot
        // see, so that case has a screen type of its own.
        app.Await(step == TrialStep.Constructor
            ? ActivityManager.SwitchToActivity<BrokenScreen, TrialLayout>(layout, null)
            : ActivityManager.SwitchToActivity<TrialScreen, TrialLayout>(layout, null));
        app.UntilShown<SplashActivity>();
        Assert.True(app.Sees("Loading Error"));
        app.Click("Button");
        app.UntilShown<BrowseActivity>();
        Assert.False(app.Sees("Loading Error"));
    }

    [Fact]
    public void A_screen_that_fails_while_it_is_left_is_left()
    {
        using var app = new TestApp();
        app.UntilShown<BrowseActivity>();
        // Opening succeeds here, as only Remove fails. The exception comes with the next switch,
        // which must still reach the home screen and leave the fault in the log.
        app.Await(ActivityManager.SwitchToActivity<TrialScreen, TrialLayout>(new TrialLayout { FailsIn = TrialStep.Remove }, null));
        app.Await(ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>());
        app.UntilShown<BrowseActivity>();
        Assert.Contains(app.Faults, fault => fault.Contains("fails in Remove"));
    }

    [Fact]
    public void Texts_that_cannot_be_read_are_fetched_again_on_request()
    {
        using var folder = new TemporaryFolder();
        string copy;
        // The first application runs only to put a copy of the text database into the folder. It
        // is disposed before the copy is overwritten, and the second one starts in the same
        // folder.
        using (var app = new TestApp(folder.Path))
        {
            app.UntilShown<BrowseActivity>();
            copy = new EmbeddedPhraseDBAssets().GetPath(GUILang.LocalizationDbAssetName);
        }
        File.WriteAllText(copy, "no database");

        using var next = new TestApp(folder.Path);
        next.UntilShown<SplashActivity>();
        Assert.True(next.Sees("Loading Error") && next.Sees("There was an error when trying to load the game.") && next.Sees("Try again"));
        // The spoiled copy would fail again, so reaching the home screen shows that the button had
        // the texts fetched anew.
        next.Click("Button");
        next.UntilShown<BrowseActivity>();
    }

    [Fact]
    public void A_first_start_that_can_write_nothing_names_the_storage_and_goes_on_once_it_can()
    {
        using var folder = new TemporaryFolder();
        // It fails as on a full disk, or in a folder that is not the learner's.
        File.WriteAllText(folder["cacheRoot"], "in the way");
        using var app = new TestApp(folder.Path);
        app.UntilShown<SplashActivity>();
        Assert.True(app.Sees("Storage Error") && app.Sees("enough free storage space") && app.Sees("Try again"));
        // With the file gone, a folder can be made under that name, and the same application goes
        // on without a restart.
        File.Delete(folder["cacheRoot"]);
        app.Click("Button");
        app.UntilShown<BrowseActivity>();
    }

    [Fact]
    public void A_failure_waits_for_no_call_and_its_button_works_at_once()
    {
        // The version check fails only after 5 seconds, so the limits of 1 second below hold only
        // if the message does not wait for it.
        var service = new ScriptedService { Answers = { ["versionCheck/check"] = () => WebAnswer.Json("", 500) with { AfterSeconds = 5 } } };
        using var app = new TestApp(service: service);
        app.UntilShown<BrowseActivity>();
        // Forgets the calls of the start, so that the single version check counted below is one
        // made after this point.
        service.Calls.Clear();

        var shown = ActivityManager.SwitchToActivity<SplashActivity, SplashLayout>(SplashLayout.Fail(GUIDictionaryKeys.PhraseKey_SessionEnded), null);
        app.Until(() => app.Sees("Your session has already ended.") && !LayoutManager.IsLoading, withinSeconds: 1);
        app.Await(shown, withinSeconds: 1);
        app.Click("Button");
        Assert.True(LayoutManager.IsLoading);
        app.UntilShown<BrowseActivity>();
        Assert.Single(service.Paths, "versionCheck/check");

        // The failed state is not what the next start begins with.
        ActivityManager.SwitchToActivity<SplashActivity, SplashLayout>();
        app.Pass(1);
        Assert.False(app.Sees("Your session has already ended."));
    }
}
