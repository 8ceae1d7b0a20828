/*
 * Shows single widgets of the game and score screens on the overlay of a running application,
 * without a game around them. Show creates a widget and lets one frame pass; the tests then move
 * time on with Pass and NextFrame and compare amounts, sizes and events with what is due at that
 * moment. Handlers are registered before the action that they count, so an event sent too early or
 * twice is noticed.
 */
using System.Numerics;
using Norvi.app.activities.browse;
using Norvi.app.audio;
using Norvi.app.events.game;
using Norvi.app.events.ui;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using CountdownEvent = Norvi.app.events.game.CountdownEvent;

namespace Norvi.Tests.Games;

[Collection(ApplicationTests.Name)]
public sealed class GameWidgetTests : IDisposable
{
    private readonly TestApp app = new();
    private readonly IDisposableEventRegister events;
    private readonly IGameObjectContext widgets;

    public GameWidgetTests()
    {
        // The core layout that Show attaches widgets to has to be there first.
        app.UntilShown<BrowseActivity>();
        events = EventQueue.CreateEventRegistry();
        widgets = GameObjectUtils.CreateContext();
    }

    public void Dispose()
    {
        events.Dispose();
        app.Dispose();
    }

    [Fact]
    public void A_countdown_ends_once_and_stands_still_while_it_is_paused()
    {
        var ends = 0;
        events.RegisterEventHandler<CountdownEvent>(_ => ends++);
        var footer = Show<FooterBar>(GameTemplates.FooterPath);
        footer.PlayCountdown(10);
        footer.AddCountdownTimer();
        app.Pass(4);
        footer.PauseCountdown(true);
        app.Pass(20);
        // Four of ten seconds have run, which leaves 0.6; the 20 paused seconds do not count.
        Assert.Equal(0.6f, footer.FillAmount, 0.01f);
        footer.PauseCountdown(false);
        // 4 + 5.9 = 9.9 seconds, just short of the end.
        app.Pass(5.9);
        Assert.Equal(0, ends);
        app.Pass(5);
        Assert.Equal(1, ends);

        // A countdown of zero seconds ends within the next frame and sends its own event, the
        // second in this test.
        footer.PlayCountdown(0);
        app.NextFrame();
        Assert.Equal((2, 0), (ends, footer.FillAmount));
    }

    [Fact]
    public void A_footer_that_goes_during_a_pause_lets_the_sounds_go_on()
    {
        var footer = Show<FooterBar>(GameTemplates.FooterPath);
        var sound = AudioManager.Instance.PlaybackController.PlayAudioFromResources(AudioPlaybackController.GameEnd);
        app.NextFrame();
        footer.PlayCountdown(10);
        footer.PauseCountdown(true);
        app.Pass(5);
        Assert.False(sound.IsCompleted);
        // Nobody lifts the pause, so the footer's destruction has to do it; otherwise the wait
        // below would fail.
        footer.Object.Destroy();
        app.Until(() => sound.IsCompleted);
    }

    [Fact]
    public void A_button_tells_once_that_it_has_stopped_playing()
    {
        var told = 0;
        events.RegisterEventHandler<PlayButtonAnimEvent>(_ => told++);
        var button = Show<IconButton>(ButtonTemplates.PlayPath);
        button.PlayAnimation(IconButton.BUTTON_ANIM_IN, false, true);
        app.Pass(1);
        Assert.Equal(0, told);
        // Only the way out tells; the way in above left the count at 0.
        button.PlayAnimation(IconButton.BUTTON_ANIM_OUT, false, true);
        app.Pass(1);
        Assert.Equal(1, told);
    }

    /// <summary>
    /// Exact halves go to the even percent: 12.5 becomes 12 and 37.5 becomes 38. Values outside 0
    /// to 1 are held at the limits, so 1.3 shows as 1 and -0.2 as 0.
    /// </summary>
    [Theory]
    [InlineData(0.876f, 0.5f, 0.88f, 0.5f)]
    [InlineData(0.125f, 0.375f, 0.12f, 0.38f)]
    [InlineData(1.3f, -0.2f, 1, 0)]
    public void The_dial_comes_to_rest_at_the_score_in_whole_percents(float score, float best, float shownScore, float shownBest)
    {
        var dial = Show<PercentageFillIcon>(ScoreTemplates.DialPath);
        var (stops, told) = (0, 0);
        dial.OnStopAnimating += () => stops++;
        events.RegisterEventHandler<ScoreScreenAnimEvent>(_ => told++);
        dial.SetValue(score, best);
        app.Pass(0.3);
        Assert.True(dial.m_PrimaryCurrentValue < shownScore);
        // One frame of five seconds leaps over the rest of the animation, which must stop at the
        // value and not beyond it.
        app.NextFrame(5);
        app.Pass(1);
        Assert.Equal((shownScore, shownBest), (dial.m_PrimaryCurrentValue, dial.m_SecondaryCurrentValue));
        Assert.Equal((1, 1), (stops, told));
    }

    [Fact]
    public void The_recap_goes_from_the_old_progress_to_the_new_one()
    {
        var recap = Show<GameEndRecapPanel>(ScoreTemplates.RecapPath);
        var footer = LayoutManager.CoreLayout!.GetParentForPanel(CorePanelLayout.ePanel.ActivityFooterBarLarge)!;
        footer.ActiveSelf = true;
        recap.PopulateLanguageAndTopic("French", null, 0.2f, 0.25f, "Food", null, false, 0.5f, 0.8f);
        app.Pass(0.9);
        // Neither ring has moved yet. The topic goes first, from 0.5 to 0.8, and the language
        // follows from 0.2 to 0.25.
        Assert.Equal((0.5f, 0.2f), Progress(recap));
        Assert.False(app.Shows("m_Topic_Tick_Pass"));

        // So long a frame passes the end of the topic's part.
        app.NextFrame(2.2);
        Assert.Equal(0.8f, Progress(recap).Topic);
        Assert.True(app.Shows("m_Topic_Tick_Pass"));
        // The footer with the buttons stays folded until the language has had its turn as well.
        Assert.Equal(0, footer.Rect.Height);
        app.Pass(3);
        Assert.Equal((0.8f, 0.25f), Progress(recap));
        Assert.Equal(FrameTemplates.LargeFooterHeight, footer.Rect.Height);
    }

    [Fact]
    public void Without_progress_the_recap_rests_and_offers_the_buttons_at_once()
    {
        var recap = Show<GameEndRecapPanel>(ScoreTemplates.RecapPath);
        var footer = LayoutManager.CoreLayout!.GetParentForPanel(CorePanelLayout.ePanel.ActivityFooterBarLarge)!;
        footer.ActiveSelf = true;
        // The topic starts and ends at 1, so there is nothing to animate for it. The language ring
        // keeps its old 0.2 even though 0.25 is given, and the footer is open after 0.7 seconds.
        recap.PopulateLanguageAndTopic("French", null, 0.2f, 0.25f, "Food", null, false, 1, 1);
        app.Pass(0.7);
        Assert.Equal(FrameTemplates.LargeFooterHeight, footer.Rect.Height);
        Assert.True(app.Shows("m_Topic_Tick_Complete"));
        Assert.Equal((1, 0.2f), Progress(recap));
    }

    [Fact]
    public void A_celebration_shakes_the_screen_and_leaves_it_at_rest()
    {
        var panel = Show<ScorePanel>(ScoreTemplates.PanelPath);
        var effects = Scene.FindSingle<ParticleSystemManager>()!;
        var screen = panel.Object.Find<CameraShakeEffects>()!.Rect;
        effects.TriggerConfetti();
        app.Pass(0.3);
        // At rest the anchors span from zero to one; a shake shows as an offset of the lower one.
        Assert.NotEqual(Vector2.Zero, screen.AnchorMin);
        app.Pass(9);
        Assert.Equal((Vector2.Zero, Vector2.One), (screen.AnchorMin, screen.AnchorMax));
        Assert.Equal(0, panel.Object.FindAll<Particles>().Sum(particles => particles.Count));

        effects.TriggerLongFireworks();
        app.Pass(1.9);
        effects.CancelAll();
        // Cancelling puts the screen back at once, with no frame in between. The ten seconds after
        // it would reveal a burst or shake that was still to come.
        Assert.Equal(Vector2.Zero, screen.AnchorMin);
        app.Pass(10);
        Assert.Equal((Vector2.Zero, 0), (screen.AnchorMin, panel.Object.FindAll<Particles>().Sum(particles => particles.Count)));
        Assert.Empty(app.Faults);
    }

    private static (float Topic, float Language) Progress(GameEndRecapPanel recap)
    {
        return (Amount("m_TopicProgressFill"), Amount("m_LanguageProgressFill"));

        float Amount(string ring) => recap.Object.FindChild(ring)!.Get<Ring>()!.Amount;
    }

    /// <summary>
    /// Creates the widget from its template and puts it on the overlay. The frame that passes lets
    /// it start up before a test uses it.
    /// </summary>
    private T Show<T>(string path) where T : Component
    {
        var widget = widgets.CreatePrefab<T>(path);
        LayoutManager.CoreLayout!.AttachGameObjectToPanel(CorePanelLayout.ePanel.OverlayLayer, widget.Object);
        app.NextFrame();
        return widget;
    }
}
