/*
 * Puts four cards on a table above the home page and checks their motions, shuffling, presses and
 * flights without a game around them. The constructor waits for the home page, registers lists for
 * the events of cards and table, and then builds the panel and lays the cards. Tests start a
 * motion, let time pass and compare what the lists have gathered with where the cards lie. The
 * lists keep growing, so a test clears them before the part that it wants to see alone.
 */
using System.Numerics;
using Norvi.app.activities.browse;
using Norvi.app.events.game;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using static Norvi.app.events.game.ImageBoxAnimEvent.eAnimEventID;

namespace Norvi.Tests.Games;

[Collection(ApplicationTests.Name)]
public sealed class CardTableTests : IDisposable
{
    /// <summary>
    /// The tests press cards up to index 3 and animate card 2, so there can't be fewer than four.
    /// </summary>
    private const int CardCount = 4;

    private readonly TestApp app = new();
    private readonly IDisposableEventRegister events;
    private readonly List<ImageBoxAnimEvent> milestones = [];
    private readonly List<int> presses = [];
    private readonly List<ImageBoxPanelEvent> tableEvents = [];
    private readonly IGameObjectContext widgets;
    private readonly ImageBoxPanel table;

    public CardTableTests()
    {
        // The panel is attached to the core layout, so the application has to show a page first.
        app.UntilShown<BrowseActivity>();
        events = EventQueue.CreateEventRegistry();
        events.RegisterEventHandler<ImageBoxAnimEvent>(milestones.Add);
        events.RegisterEventHandler<ImageBoxEvent>(press => presses.Add(press.ButtonIndex));
        events.RegisterEventHandler<ImageBoxPanelEvent>(tableEvents.Add);
        widgets = GameObjectUtils.CreateContext();
        var panel = widgets.CreatePrefab<GamePanel>(CardTemplates.GamePanelPath);
        table = widgets.CreatePrefab<ImageBoxPanel>(CardTemplates.GridPath);
        table.Object.Add<DynamicEasyGameGrid>().SetChildCount(CardCount);
        LayoutManager.CoreLayout!.AttachGameObjectToPanel(CorePanelLayout.ePanel.OverlayLayer, panel.Object);
        LayoutManager.CoreLayout.AttachGameObjectToParent(panel.ActivityArea, table.Object);
        // Comes last, since cards can be laid only on a table that has its grid and its parent.
        LayCards();
    }

    public void Dispose()
    {
        events.Dispose();
        app.Dispose();
    }

    /// <summary>
    /// At 0.7 seconds a frame, three frames cover the whole motion, so several milestones may fall
    /// into one frame. They must still be told once each and in order.
    /// </summary>
    [Theory]
    [InlineData(1 / 60.0)]
    [InlineData(0.7)]
    public void Each_motion_tells_its_milestones_once_however_slow_the_frames_are(double frame)
    {
        (string Trigger, ImageBoxAnimEvent.eAnimEventID[] Told)[] motions =
        [
            (ImageBox.ANIM_INTRO, [IntroAnimationCompleted]),
            (ImageBox.ANIM_SOLO_INTRO, [IntroAnimationCompleted]),
            (ImageBox.ANIM_PLAY_AUDIO, []),
            (ImageBox.ANIM_STOP_AUDIO, [AudioPlaybackAnimCompleted]),
            (ImageBox.ANIM_FLIP_IN, [FlipCardDown, CardFlippedDown]),
            (ImageBox.ANIM_FLIP_OUT, [FlipCardUp, CardFlippedUp]),
            (ImageBox.ANIM_DISMISS, [ExitAnimationCompleted]),
        ];
        foreach (var (trigger, told) in motions)
        {
            milestones.Clear();
            table.PlayAnimation(trigger, 2);
            for (var passed = 0.0; passed < 1.5; passed += frame) app.NextFrame(frame);
            Assert.Equal(told, milestones.Select(milestone => milestone.ButtonID));
            // The end of an intro is told with index 0 although card 2 is moved. The other
            // milestones bear the index of the card.
            Assert.All(milestones, milestone => Assert.Equal(milestone.ButtonID == IntroAnimationCompleted ? 0 : 2, milestone.ButtonIndex));
        }
    }

    [Fact]
    public void A_card_that_lies_as_asked_does_not_turn()
    {
        // The cards already lie this way after they are laid, so no flip begins and no milestone
        // is told.
        table.FlipCard(true, 0);
        app.Pass(0.5);
        Assert.Empty(milestones);
    }

    [Fact]
    public void After_a_shuffle_the_cards_lie_in_the_order_that_is_told()
    {
        // With a fixed seed the order is the same in each run. Otherwise one shuffle in 24 could
        // leave the cards as they were and fail the check below.
        Dice.Seed(3);
        table.ShuffleCards(null);
        app.Pass(0.45);
        // At this moment of the shuffle all the cards are hidden.
        Assert.DoesNotContain(Cards(), card => card.ActiveInHierarchy);

        app.Until(() => tableEvents.Count > 0, withinSeconds: 2);
        // One more frame lets the cards take their new places before their positions are read.
        app.NextFrame();
        var order = tableEvents.Single().ButtonOrder!;
        Assert.Equal(Enumerable.Range(0, CardCount), order.Order());
        Assert.NotEqual(Enumerable.Range(0, CardCount), order);
        // Y grows upwards, so this reads the cards row by row from the top and from left to right.
        // The first index in the told order belongs to the card at the top left.
        var byPlace = Cards().OrderByDescending(card => card.Rect.WorldPosition.Y).ThenBy(card => card.Rect.WorldPosition.X);
        Assert.Equal(order, byPlace.Select(card => card.FindUp<ImageBox>()!.ButtonIndex));

        milestones.Clear();
        // Dismissed as shuffled, the cards leave in the order of their places, not of their
        // indices.
        table.DismissCurrentCards(shuffled: true);
        app.Pass(1);
        Assert.Equal(order, milestones.Select(milestone => milestone.ButtonIndex));
    }

    [Fact]
    public void New_cards_inherit_nothing_of_what_the_old_ones_were_doing()
    {
        // Three motions are begun on the old cards and are still on their way when the new ones
        // are laid.
        table.LayoutImageButtons();
        table.DismissCurrentCards(shuffled: false);
        table.ShuffleCards(null);
        app.Pass(0.5);
        LayCards();
        milestones.Clear();
        tableEvents.Clear();
        // Longer than a whole shuffle may take, so anything left over from the old cards would
        // show up by now.
        app.Pass(3);
        Assert.Empty(milestones);
        Assert.Empty(tableEvents);
        // Four different positions mean that no card lies on another.
        Assert.Equal(CardCount, Cards().Select(card => card.Rect.WorldPosition).Distinct().Count());
    }

    [Fact]
    public void Of_two_quick_presses_one_counts()
    {
        app.Click(Cards()[1]);
        app.Pass(0.3);
        app.Click(Cards()[2]);
        app.Pass(0.3);
        app.Click(Cards()[3]);
        // The second press comes 0.3 seconds after the first and is dropped. The third comes 0.6
        // seconds after the first and counts, so a dropped press does not prolong the wait.
        Assert.Equal([1, 3], presses);
    }

    [Fact]
    public void A_card_flies_to_a_place_and_the_same_way_back()
    {
        var card = widgets.CreatePrefab<ImageBox>(ImageBoxPanel.CardPath);
        LayoutManager.CoreLayout!.AttachGameObjectToPanel(CorePanelLayout.ePanel.OverlayLayer, card.Object);
        card.SetCardActive(false);
        var (start, end) = (new Vector2(200, 300), new Vector2(700, 500));
        var arrivals = new List<(bool AnimateIn, int Index)>();
        foreach (var (animateIn, place, size) in new[] { (true, end, 240f), (false, start, 100f) })
        {
            // Start, end and sizes are the same both times, and animateIn alone decides which way
            // the card goes: to the end at size 240, or back to the start at size 100.
            card.AnimateCard(7, start, end, 100, 240, animateIn, (isIn, index) => arrivals.Add((isIn, index)));
            app.Pass(0.25);
            // After a quarter of a second the card must be between the ends, at X from 250 to 650,
            // so it can't have jumped.
            Assert.InRange(card.GetCardPosition().X, start.X + 50, end.X - 50);
            app.Pass(0.35);
            Assert.True(Vector2.Distance(place, card.GetCardPosition()) < 0.1f);
            Assert.Equal(size, card.GetCardSize(), 0.01f);
        }
        // Each flight reports its arrival once, with the index that was passed in.
        Assert.Equal([(true, 7), (false, 7)], arrivals);
    }

    /// <summary>Puts new cards on the table, all of them visible.</summary>
    private void LayCards()
    {
        table.LoadImageBoxPrefabs(CardCount, widgets);
        table.SetButtonsParents();
        table.ActivateAllImageBoxes(true);
        app.Pass(0.1);
    }

    /// <summary>
    /// Gives the child that moves and takes presses, not the ImageBox itself. Hidden cards are
    /// included, or the check in the middle of a shuffle would have nothing to look at.
    /// </summary>
    private SceneObject[] Cards() => [.. table.Object.FindAll<ImageBox>(inactiveToo: true).Select(card => card.Object.FindChild("m_CardParent")!)];
}
