/*
 * Interrupts switches between screens at many moments and checks that the app is still usable
 * afterwards. Each test begins at the home screen that the constructor waits for, starts a switch
 * through ActivityManager, often without awaiting it, and then resizes the window, switches again
 * or presses a key. Trial layouts set how many frames a step takes and record the steps, which
 * makes the moment of the interruption exact. Leaks show in the count of event registries, and
 * exceptions in the log are read through Exceptions.
 */
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.activities.splash;
using Norvi.app.events.ui;
using Norvi.app.topics;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;

namespace Norvi.Tests.Application;

[Collection(ApplicationTests.Name)]
public sealed class ScreenSwitchTests : IDisposable
{
    private readonly TestApp app = new();

    public ScreenSwitchTests() => app.UntilShown<BrowseActivity>();

    public void Dispose() => app.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Home_is_reached_from_every_moment_of_a_game(bool slowly)
    {
        // Both counts are taken at home and compared at home again, so whatever a left game still
        // holds shows as a difference.
        var registries = EventQueue.RegistryCount;
        var attachedNowhere = GameObjectUtils.TopLevel.Children.Count;
        // Each pass goes home one frame later, from 0 to 59 frames after the game was asked for.
        // This covers the time before, during and after its building.
        for (var moment = 0; moment < 60; moment++)
        {
            var game = slowly
                ? ActivityManager.SwitchToActivity<TrialGame, TrialLayout>(new TrialLayout { FramesPerStep = 9 }, null)
                : GameUtility.SwitchToGame(GameType.EasyGame, new TopicContext(eActivityType.va, "animals", Language.French));
            app.Frames(moment);
            var home = ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>();
            // The game's switch is overtaken in many passes, yet its task has to complete as well,
            // or whoever awaits it would hang.
            app.Until(() => game.IsCompleted && home.IsCompleted);
            app.UntilShown<BrowseActivity>();
            // The moment stands on both sides only so that a failing comparison prints it.
            Assert.Equal((moment, registries), (moment, EventQueue.RegistryCount));
        }
        Assert.Equal(attachedNowhere, GameObjectUtils.TopLevel.Children.Count);
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void A_window_that_changes_its_class_at_any_moment_leaves_the_screen_in_use()
    {
        var builds = 0;
        ActivityManager.OnActivityChangeComplete += () => builds++;
        for (var moment = 0; moment < 60; moment++)
        {
            var layout = new TrialLayout { FramesPerStep = 9 };
            // The handler counts for the whole test, so the counter goes back to zero before each
            // switch.
            builds = 0;
            var shown = ActivityManager.SwitchToActivity<TrialScreen, TrialLayout>(layout, null);
            app.Frames(moment);
            // Two changes within the building of one screen: it is built once more, not twice.
            app.Resize(420, 800);
            // Even moments end at 800 by 1200 and odd ones at 1280 by 800, so the second change
            // leads to either shape.
            app.Resize(moment % 2 == 0 ? 800 : 1280, moment % 2 == 0 ? 1200 : 800);
            app.Until(() => shown.IsCompleted);
            app.UntilShown<TrialScreen>();
            // A rebuild takes nine frames for each step, and these frames let one that is still
            // running come to its end before the checks.
            app.Frames(80);
            Assert.False(LayoutManager.IsLoading, $"Loading for ever after a change in frame {moment}");
            Assert.InRange(builds, 2, 3);
        }
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void A_window_that_changes_its_class_while_home_opens_leaves_it_in_use()
    {
        for (var moment = 0; moment < 60; moment++)
        {
            // Leaves home first, so that the switch below really opens it anew in each pass.
            Show<TrialScreen>();
            var home = ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>(new BrowseLayout(), null);
            app.Frames(moment);
            app.Resize(moment % 2 == 0 ? 800 : 1280, moment % 2 == 0 ? 1200 : 800);
            app.Until(() => home.IsCompleted);
            ExpectLanguages();
        }
        Assert.Empty(Exceptions);
    }

    [Fact]
    public void A_window_that_changes_its_class_while_a_missing_catalogue_is_fetched_shows_it()
    {
        var shipped = Resources.Folder;
        // The data folder holds no shipped catalogue, so the forced reload has to fail and home
        // opens without its list.
        Resources.Folder = app.DataFolder;
        app.Await(TopicManager.LoadCoreData(forceReload: true));
        Assert.Equal(TopicManagerStatus.Failed, TopicManager.Status);
        app.Await(ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>(new BrowseLayout(), null));
        // The catalogue can be found again before the button is clicked, and the window changes
        // directly after the click, while the fetch is under way.
        Resources.Folder = shipped;
        app.Pass(1);
        app.Click("m_ButtonA");
        app.Resize(800, 1200);
        ExpectLanguages();
    }

    [Fact]
    public void A_screen_that_cannot_be_built_anew_is_not_loading_for_ever()
    {
        var layout = new TrialLayout();
        Show<TrialScreen>(layout);
        (layout.FailsIn, layout.FramesPerStep) = (TrialStep.LoadAllPrefabs, 3);
        app.Resize(800, 1200);
        // Loading has to be seen to begin first. Otherwise the next wait could pass at once,
        // before the rebuild has started.
        app.Until(() => LayoutManager.IsLoading, withinSeconds: 1);
        app.Until(() => !LayoutManager.IsLoading, withinSeconds: 1);
        Assert.Contains(app.Faults, fault => fault.Contains("fails in LoadAllPrefabs"));
    }

    [Fact]
    public void A_screen_comes_back_as_it_was_left_but_a_game_begins_anew()
    {
        var (screen, game) = (new TrialLayout(), new TrialLayout());
        Show<TrialScreen>(screen);
        Show<TrialGame>(game);
        // The game's own state is not kept, so this is the screen's.
        Assert.Same(screen, Show<TrialScreen>().ActivityLayout);
        // Going home keeps the layout of the screen; only clearing the cache makes the next Show,
        // which passes no layout, come up with another instance.
        app.Await(ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>());
        ActivityManager.ClearCachedLayouts();
        Assert.NotSame(screen, Show<TrialScreen>().ActivityLayout);
    }

    [Fact]
    public void The_last_of_several_switches_wins()
    {
        var (first, second) = (new TrialLayout { FramesPerStep = 3 }, new TrialLayout { FramesPerStep = 1 });
        // None is awaited before the next one starts, so the later switches overtake the earlier
        // ones while these are unfinished.
        Task[] switches =
        [
            ActivityManager.SwitchToActivity<TrialScreen, TrialLayout>(first, null),
            ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>(),
            ActivityManager.SwitchToActivity<TrialScreen, TrialLayout>(second, null),
        ];
        app.Await(Task.WhenAll(switches));
        Assert.Same(second, ActivityManager.CurrentLayout);
        // The first layout may have got through some steps, but it must never be told that its
        // screen is loaded.
        Assert.DoesNotContain(nameof(TrialStep.OnActivityLoaded), first.Steps);
        Assert.Equal(["Initialise", "LoadAllPrefabs", "LayoutPrefabs", "OnActivityLoaded"], second.Steps);
    }

    [Fact]
    public void A_screen_that_never_gets_ready_does_not_keep_the_next_one_from_following_the_window()
    {
        // With int.MaxValue frames for each step this screen is never ready, so its task is
        // deliberately not awaited.
        ActivityManager.SwitchToActivity<TrialScreen, TrialLayout>(new TrialLayout { FramesPerStep = int.MaxValue }, null);
        app.Frames(5);
        var layout = new TrialLayout { FramesPerStep = 5 };
        var shown = ActivityManager.SwitchToActivity<TrialScreen, TrialLayout>(layout, null);
        // Seven frames at five for each step put the first change inside the building; the second
        // comes after the screen is shown.
        app.Frames(7);
        app.Resize(800, 1200);
        app.Await(shown);
        app.Resize(1280, 800);
        app.Pass(1);
        // The three loads are the first build, the one for the change during it and the one for
        // the change after it.
        Assert.Equal(3, layout.Steps.Count(step => step == nameof(TrialStep.LoadAllPrefabs)));
        Assert.False(LayoutManager.IsLoading);
    }

    [Fact]
    public void A_screen_that_leads_on_while_it_is_removed_leaves_nothing_behind()
    {
        var registries = EventQueue.RegistryCount;
        var next = new TrialLayout();
        Show<TrialScreen>().RunTask(token =>
        {
            // Removing the screen cancels the token, so this callback asks for another screen in
            // the middle of the switch home. As the later request it wins.
            token.Register(() => ActivityManager.SwitchToActivity<TrialScreen, TrialLayout>(next, null));
            return Task.Delay(Timeout.Infinite, token);
        });
        app.Await(ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>());
        app.Until(() => next.Steps.Contains(nameof(TrialStep.OnActivityLoaded)));
        Assert.Same(next, ActivityManager.CurrentLayout);
        // The count was taken at home, so it can only be compared there.
        app.Await(ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>());
        Assert.Equal(registries, EventQueue.RegistryCount);
    }

    [Fact]
    public void A_refresh_that_never_ends_does_not_keep_the_learner()
    {
        var layout = new TrialLayout();
        var screen = Show<TrialScreen>(layout);
        // Slowed down only after the screen is shown, so that just the refresh hangs and not the
        // opening.
        layout.FramesPerStep = int.MaxValue;
        screen.RefreshComponentsAsync(fullLoad: false);
        // The refresh cannot end by itself, so the switch has to go on without it within this
        // limit.
        app.Await(ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>(), withinSeconds: 11);
        app.UntilShown<BrowseActivity>();
    }

    [Fact]
    public void Back_reaches_the_screen_by_key_and_by_button()
    {
        var screen = Show<TrialScreen>();
        app.Press(Key.Escape);
        app.NextFrame();
        var (back, home) = (new ToolBarButtonEvent(ToolBarButtonEvent.eButtonID.Back), new ToolBarButtonEvent(ToolBarButtonEvent.eButtonID.Home));
        EventQueue.SendEvent(back);
        EventQueue.SendEvent(home);
        // One press comes from the key and one from the toolbar event. The screen claims Back by
        // preventing its default, but leaves Home to others.
        Assert.Equal((2, true, false), (screen.BackPresses, back.DefaultPrevented, home.DefaultPrevented));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_back_key_only_tries_to_close_the_dialog_that_is_open(bool canBeClosed)
    {
        var screen = Show<TrialScreen>();
        app.Await(ModalManager.SendNotificationModalRequest("Title", "Text", false, null, null, null, eModalIcon.Book));
        if (canBeClosed) Scene.Root.Find<ModalPanel>()!.EnableCloseButton(true, cross: true, back: false);
        app.Pass(1);
        app.Press(Key.Escape);
        app.Pass(1);
        // The screen hears nothing in either case: a dialog that cannot be closed stays open and
        // still swallows the key.
        Assert.Equal((0, !canBeClosed), (screen.BackPresses, ModalManager.IsDisplayingModal));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_back_key_closes_a_panel_that_a_screen_has_put_above_itself(bool canBeClosed)
    {
        var screen = Show<TrialScreen>();
        // The panel is made from the template and attached to the modal layer directly, so
        // ModalManager does not know of it.
        var panel = screen.ActivityUIContext.GameObjectContext.CreatePrefab<ModalPanel>(DialogTemplates.StandardPath);
        LayoutManager.CoreLayout!.AttachGameObjectToPanel(CorePanelLayout.ePanel.ModalLayer, panel.Object);
        app.Await(panel.UpdateWithData(new ModalDescription { Title = "Title", ShowCloseButton = canBeClosed }));
        app.Press(Key.Escape);
        app.Frames(2);
        Assert.Equal((0, !canBeClosed), (screen.BackPresses, app.Sees("Title")));
        app.Press(Key.Escape);
        app.Frames(2);
        // The second press reaches the screen only if the first one has closed the panel. One that
        // cannot be closed takes both presses, and the count stays 0.
        Assert.Equal(canBeClosed ? 1 : 0, screen.BackPresses);
    }

    /// <summary>The list of languages is there and leads to the page of one.</summary>
    private void ExpectLanguages()
    {
        // Clicking through to a topic proves that the list reacts, which its mere presence would
        // not.
        app.UntilShown<BrowseActivity>();
        app.Pass(1);
        Assert.False(LayoutManager.IsLoading);
        app.Click("language-3");
        app.Until(() => app.Shows("topic-animals-va") && !LayoutManager.IsLoading);
    }

    /// <summary>
    /// The query runs anew each time it is read, so an assertion at the end of a test sees all
    /// entries logged until then.
    /// </summary>
    private IEnumerable<string> Exceptions => app.Entries.Where(entry => entry.Kind == LogKind.Exception).Select(entry => $"{entry.Message}\n{entry}");

    /// <summary>
    /// Without a layout null is passed on, and ActivityManager then takes the one it has kept or a
    /// new one. The cast also proves that T is the screen in use.
    /// </summary>
    private T Show<T>(TrialLayout? layout = null) where T : TrialScreen, new()
    {
        app.Await(ActivityManager.SwitchToActivity<T, TrialLayout>(layout, null));
        return (T)ActivityManager.CurrentActivity!;
    }
}
