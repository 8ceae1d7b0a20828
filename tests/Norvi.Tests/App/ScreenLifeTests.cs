/*
 * Exercises the work that a screen starts, namely routines, tasks, refreshes and page changes, and
 * checks that it ends with the screen. The constructor runs the simulated app until the home
 * screen is shown, so each test begins there, and Dispose ends that app. Show switches to a trial
 * screen and hands back the live instance. Time passes only while a test calls Frames, Until or
 * Await, and the layout records the steps it was taken through.
 */
using System.Collections;
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;

namespace Norvi.Tests.Application;

[Collection(ApplicationTests.Name)]
public sealed class ScreenLifeTests : IDisposable
{
    private readonly TestApp app = new();

    public ScreenLifeTests() => app.UntilShown<BrowseActivity>();

    public void Dispose() => app.Dispose();

    [Fact]
    public void Work_of_a_screen_ends_alone_or_with_the_screen()
    {
        var screen = Show<TrialScreen>(new TrialLayout());
        // One counter for each routine: 0 is stopped halfway, 1 runs until the screen goes, and 2
        // is begun after that and has to stay at zero.
        var steps = new int[3];
        var stopped = screen.RunRoutine(Count(0));
        var running = screen.RunRoutine(Count(1));
        var waiting = screen.RunTask(token => Task.Delay(Timeout.Infinite, token));
        // The exception must not reach the caller: the task ends successfully and the message is
        // found in the log instead.
        var failing = screen.RunTask(_ => throw new InvalidDataException("broken work"));
        app.Frames(5);
        Assert.True(failing.IsCompletedSuccessfully);
        Assert.Contains(app.Faults, fault => fault.StartsWith("Activity routine failed, with exception: ") && fault.Contains("broken work"));

        screen.StopTaskRoutine(stopped);
        // A task that the screen did not start is ignored, so the other routine and the waiting
        // task still run afterwards.
        screen.StopTaskRoutine(Task.CompletedTask);
        app.Frames(5);
        Assert.Equal((true, false, false), (stopped.IsCompletedSuccessfully, running.IsCompleted, waiting.IsCompleted));

        GoHome();
        app.Frames(2);
        Assert.True(running.IsCompletedSuccessfully && waiting.IsCompletedSuccessfully);
        Assert.True(steps[1] > steps[0], $"{steps[1]} steps in the whole life of the screen, {steps[0]} in half of it");
        // Too late: the screen has gone.
        Assert.True(screen.RunRoutine(Count(2)).IsCompletedSuccessfully);
        app.Frames(2);
        Assert.Equal(0, steps[2]);

        IEnumerator Count(int index)
        {
            while (true)
            {
                steps[index]++;
                yield return null;
            }
        }
    }

    [Fact]
    public void Refreshes_follow_each_other_also_when_one_fails()
    {
        var layout = new TrialLayout { FramesPerStep = 2 };
        var screen = Show<TrialScreen>(layout);
        // Showing the screen has already recorded steps, and the list compared below may hold only
        // those of the refreshes.
        layout.Steps.Clear();
        layout.FailsIn = TrialStep.LoadAllPrefabs;
        Task[] refreshes = [screen.RefreshComponentsAsync(true), screen.RefreshComponentsAsync(false), screen.RefreshComponentsAsync(false)];
        Assert.Same(refreshes[2], screen.Refresh);
        app.Until(() => refreshes.All(refresh => refresh.IsCompleted));
        Assert.Equal([true, false, false], refreshes.Select(refresh => refresh.IsFaulted));
        // The full refresh records its load and fails there, before any layout. The two others
        // skip the load, so the failure set for it cannot touch them and each adds one
        // LayoutPrefabs.
        Assert.Equal(["LoadAllPrefabs", "LayoutPrefabs", "LayoutPrefabs"], layout.Steps);
    }

    [Fact]
    public void A_screen_that_is_left_too_early_leaves_nothing_behind()
    {
        var registries = EventQueue.RegistryCount;
        var screen = new TrialScreen();
        var initialised = screen.Initialise(new TrialLayout { FramesPerStep = 3 }, null);
        // Initialise is not awaited yet: with three frames for each step the screen is removed in
        // the middle of being built.
        screen.Remove();
        app.Await(initialised);
        app.Await(screen.ReInitOnLayoutChange(initial: true));
        Assert.Equal((registries, null), (EventQueue.RegistryCount, screen.Refresh));
    }

    [Fact]
    public void Only_pages_of_the_screen_are_turned_to()
    {
        var layout = new TrialLayout();
        var screen = Show<TrialPages>(layout);
        layout.Steps.Clear();
        // LoginEmail is not among the legal pages, so the task completes without a single step of
        // the layout.
        app.Await(screen.TurnTo(ActivityPage.ePage.LoginEmail));
        Assert.Empty(layout.Steps);
        app.Await(screen.TurnTo(ActivityPage.ePage.SettingsAbout));
        Assert.Equal((ActivityPage.ePage.SettingsAbout, ActivityPage.ePage.SettingsAbout), (layout.Page, screen.Page));
        Assert.Equal(["LoadAllPrefabs", "LayoutPrefabs"], layout.Steps);
    }

    private void GoHome() => app.Await(ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>());

    private T Show<T>(TrialLayout layout) where T : class, IActivityLoader<TrialLayout>, new()
    {
        app.Await(ActivityManager.SwitchToActivity<T, TrialLayout>(layout, null));
        return (T)ActivityManager.CurrentActivity!;
    }

    private sealed class TrialPages : MultiPageActivity<TrialLayout, TrialUI>
    {
        public ActivityPage.ePage Page => currentPage;

        /// <summary>
        /// The page to start from and the layout are set before the base method runs. The layout
        /// may not be null here, unlike in the signature.
        /// </summary>
        public override Task Initialise(TrialLayout? layout)
        {
            (ActivityUI, ActivityLayout, currentPage) = (new TrialUI(), layout!, ActivityPage.ePage.SettingsMain);
            return base.Initialise(layout);
        }

        public override void GoBack() { }

        public Task TurnTo(ActivityPage.ePage page) => ChangePageAsync(page);

        protected override IEnumerable<ActivityPage.ePage> GetLegalPages() => [ActivityPage.ePage.SettingsMain, ActivityPage.ePage.SettingsAbout];
    }
}
