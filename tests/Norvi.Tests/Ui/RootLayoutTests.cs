/*
 * Checks the root layout: its start under the loading overlay, how it adapts to window sizes, and
 * what becomes of objects attached to its layers. Tests of the whole screen drive a TestApp or
 * GameRun with events, resizes, keys and frames. Tests of the layout alone use a TestRun, where
 * Install registers the templates before it creates the layout. RefreshTests calls Install too.
 */
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.events.system;
using Norvi.app.events.browse;
using Norvi.app.events.ui;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Games;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using static Norvi.app.ui.CorePanelLayout;
using static Norvi.app.ui.ResolutionSettings;

namespace Norvi.Tests.Ui;

[Collection(ApplicationTests.Name)]
public sealed class RootLayoutTests
{
    [Fact]
    public void The_overlay_covers_the_start_and_fades_once_the_screen_is_laid_out()
    {
        using var app = new TestApp();
        var refreshed = 0;
        EventQueue.CreateEventRegistry().RegisterEventHandler<DynamicUIUpdatedEvent>(_ => refreshed++);
        app.Until(() => LayoutManager.BaseLayoutInstalled);
        // The overlay has to cover each frame up to the first DynamicUIUpdatedEvent. The count is
        // tested again after NextFrame because the event may arrive in that very frame, and from
        // then on the overlay is free to fade.
        while (refreshed == 0)
        {
            app.NextFrame();
            if (refreshed == 0) Assert.True(LayoutManager.IsLoading && app.Shows("m_Overlay"));
        }
        app.UntilShown<BrowseActivity>();
        app.Pass(0.45);

        Assert.All(["m_Overlay", "m_Logo", "m_Spinner"], part => Assert.False(app.Shows(part)));
        var device = DeviceClassManager.DeviceInterpolation!;
        Assert.Equal((DeviceClass.Medium_Landscape, DeviceClass.Small_Landscape), (device.Primary, device.Secondary));
        Assert.Equal(0.333, device.InterpolationValue, 0.001);
        Assert.Equal(new System.Numerics.Vector2(1300, 812.5f), LayoutManager.CoreLayout!.Rect.Size);
    }

    [Theory]
    [InlineData(700, 500)]
    [InlineData(1024, 600)]
    [InlineData(1920, 520)]
    [InlineData(700, 700)]
    public void The_path_and_the_games_of_a_topic_fit_into_a_small_window(int width, int height)
    {
        using var run = new GameRun(width: width, height: height);
        var app = run.App;
        EventQueue.SendEvent(new BrowseActivityButtonEvent(Language.French));
        run.Settle();
        EventQueue.SendEvent(new BrowseActivityButtonEvent(BrowseActivityButtonEvent.eButtonID.SwitchToLessonPlanView));
        run.Settle();
        ExpectOneBelowTheOther("ProgressBar", "lessonBannerImage", "m_LevelButtonPanel", "m_ActiveTopicOutline");
        app.Click("activeTopicButton");
        run.Settle();
        ExpectOneBelowTheOther("ToolBarPanel", "m_ModalContainer");

        void ExpectOneBelowTheOther(params string[] names)
        {
            // Lists the window's height, each part's top less 1 and its bottom, and finally 0.
            // This is in descending order if the parts lie inside the window one below the other,
            // with 1 unit of tolerance. A part from 300 to 480 in a window 500 high gives 500,
            // 479, 300; a next top at 300.5 gives 299.5 and passes, one at 302 gives 301 and
            // fails.
            float[] edges = [height, .. names.Select(name => app[name].Rect.WorldRect).SelectMany(place => new[] { place.Top - 1, place.Y }), 0];
            Assert.Equal(edges.OrderDescending(), edges);
        }
    }

    [Fact]
    public void Another_kind_of_window_lays_the_screen_out_again_once()
    {
        using var app = new TestApp();
        app.UntilShown<BrowseActivity>();
        app.Pass(1);
        var rebuilt = 0;
        ActivityManager.OnActivityChangeComplete += () => rebuilt++;

        app.Resize(1270, 790);
        app.Pass(1);
        Assert.Equal(0, rebuilt);
        // From 1270 by 790 to 800 by 1200 the device class changes, which rebuilds the activity
        // once. The small resize before stayed within its class and left the count at 0.
        app.Resize(800, 1200);
        app.Pass(1);
        Assert.Equal((DeviceClass.Medium_Portrait, 1), (DeviceClassManager.CurrentMode, rebuilt));
        Assert.False(LayoutManager.IsLoading);

        // No frame is requested between resize and check, so the error layer has to come and go
        // within the Resize call.
        app.Resize(299, 460);
        Assert.True(app.Shows("m_ScreenErrorLayer"));
        app.Resize(800, 1200);
        Assert.False(app.Shows("m_ScreenErrorLayer"));
    }

    [Fact]
    public void What_was_attached_goes_with_the_screen_except_what_was_taken_back()
    {
        using var run = new TestRun();
        var layout = Install(run);
        using var context = GameObjectUtils.CreateContext();
        Templates.Register("icon", () => new SceneObject("icon") { Components = { new Label() } });
        var pool = new ElementPool<Label>(context.CreatePrefab<Label>("icon"), "icons", 1.25f);
        var (kept, left) = (pool.Get(), pool.Get());
        var panel = context.CreatePrefab<SceneObject>("icon");
        layout.AttachGameObjectToPanel(ePanel.ActivityPanel, panel);
        // Attaching the same object twice must not leave anything behind in the layer when the
        // panels are removed.
        layout.AttachGameObjectToPanel(ePanel.ActivityPanel, panel);
        foreach (var icon in (Label[])[kept, left]) layout.AttachGameObjectToParent(panel, icon.Object);
        layout.AttachGameObjectToPanel(ePanel.OverlayLayer, context.CreatePrefab<SceneObject>("icon"), attachAsPrimary: true);
        var footer = layout.GetParentForPanel(ePanel.ActivityFooterBarSmall)!;
        footer.ActiveSelf = true;

        // Returning kept takes it out of the panel before the panel is destroyed, so it survives
        // and the pool hands it out again. The other icon, left, is still a child of the panel and
        // goes with it.
        pool.Return(kept);
        layout.RemoveAndDestroyInstalledPanels();

        Assert.All([ePanel.ActivityPanel, ePanel.OverlayLayer], layer => Assert.Empty(layout.GetParentForPanel(layer)!.Children));
        Assert.Equal((true, false, false), (kept.Alive, left.Alive, footer.ActiveSelf));
        Assert.Same(kept, pool.Get());
    }

    [Fact]
    public void A_layer_that_is_not_there_takes_nothing()
    {
        using var run = new TestRun();
        var layout = Install(run);
        layout.AttachGameObjectToPanel((ePanel)7, new SceneObject());
        layout.AttachGameObjectToPanel(ePanel.ModalLayer, null);
        // Two calls leave three entries: the unknown layer is reported and then yields no parent
        // to attach to, while the second call has no child. Neither call throws.
        Assert.Equal(["Requesting attachment to non-existant panel in BasePanelLayout", "Parent is null", "Child is null"], run.Faults);
    }

    [Fact]
    public void Without_its_template_the_application_says_so()
    {
        using var run = new TestRun();
        Assert.Contains(LayoutManager.CoreLayoutPath, Assert.Throws<KeyNotFoundException>(LayoutManager.InstallLayout).Message);
    }

    [Fact]
    public void A_back_key_counts_when_it_is_let_go_and_not_while_a_screen_loads()
    {
        using var app = new TestApp();
        app.UntilShown<BrowseActivity>();
        var backs = 0;
        EventQueue.CreateEventRegistry().RegisterEventHandler<SystemBackButtonEvent>(_ => backs++);
        app.Host.Send(new KeyPressed(Key.Escape, true));
        app.Frames(5);
        Assert.Equal(0, backs);
        app.Host.Send(new KeyPressed(Key.Escape, false));
        app.Frames(3);
        Assert.Equal(1, backs);

        app.Host.Send(new KeyPressed(Key.Escape, true));
        app.Frames(2);
        EventQueue.SendEvent(new DisplayLoadingEvent());
        app.Frames(2);
        // The key went down before loading began and is released during it. That release is
        // dropped, not kept for later: the count is still 1 after loading has ended.
        app.Host.Send(new KeyPressed(Key.Escape, false));
        app.Frames(2);
        EventQueue.SendEvent(new DisplayLoadingEvent(false));
        app.Frames(3);
        Assert.Equal(1, backs);
    }

    /// <summary>Installs the root layout and runs the frames in which it starts.</summary>
    internal static CorePanelLayout Install(TestRun run)
    {
        FrameTemplates.Register();
        LayoutManager.InstallLayout();
        run.Frames(2);
        return LayoutManager.CoreLayout!;
    }
}
