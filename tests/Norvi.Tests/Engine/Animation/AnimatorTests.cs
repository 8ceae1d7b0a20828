/*
 * Drives animators and clip players frame by frame through a TestRun, and compares the states,
 * property values and event names that come out. The animator tests share one sample state
 * machine, built by Card, whose clips write their events into one list. Scene and clock are
 * static, so that class runs in the shared test collection. The curves and easings at the end are
 * pure functions of time and are checked without a scene.
 */
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Engine;

[Collection(ApplicationTests.Name)]
public sealed class AnimatorTests : IDisposable
{
    private readonly TestRun run = new(320, 200);
    private readonly List<string> events = [];

    public void Dispose() => run.Dispose();

    /// <summary>A card that comes in, lies, can be turned, and speaks until it is told to stop.</summary>
    private Animator Card()
    {
        // Intro and Speak name no From, so they can be entered from any state, even Intro from
        // itself. Turn can be entered from Idle alone, which is why its trigger may have to wait.
        // Turn runs at double speed, so its 0.3 s clip takes 0.15 s. Its events are listed against
        // the order of their times on purpose: "half" at 0.15 must still come before "turned" at
        // 0.3.
        var machine = new StateMachine
        {
            States =
            [
                new("Idle", new AnimationClip { Tracks = [AnimationTrack.Scale("face", new Curve(new CurveKey(0, 1)))] }),
                new("Intro", new AnimationClip
                {
                    Tracks = [AnimationTrack.Scale("face", new Curve(new CurveKey(0, 0.6f), new CurveKey(0.3f, 1, Easing.Overshoot)))],
                    Events = [Note(0.3f, "in")],
                }),
                new("Turn", new AnimationClip
                {
                    Tracks = [AnimationTrack.ScaleX("face", new Curve(new CurveKey(0, 1), new CurveKey(0.15f, 0), new CurveKey(0.3f, 1)))],
                    Events = [Note(0.3f, "turned"), Note(0.15f, "half")],
                }) { Speed = 2 },
                new("Speak", new AnimationClip { Length = 0.9f, Loops = true, Events = [Note(0, "wave")] }),
            ],
            Transitions =
            [
                new("Intro") { Trigger = "intro" },
                new("Turn") { From = "Idle", Trigger = "turn" },
                new("Speak") { When = ("speaking", 1) },
                new("Idle") { From = "Speak", When = ("speaking", 0) },
                new("Idle") { From = "Intro", AtEnd = true },
                new("Idle") { From = "Turn", AtEnd = true },
            ],
        };
        var animator = new Animator { Machine = machine };
        var card = new SceneObject("card") { Components = { animator }, Children = { new SceneObject("face") { Components = { new CanvasGroup() } } } };
        // The object joins the scene last, with its components and the child "face", which the
        // tracks address by name, already in place.
        card.SetParent(Scene.Root);
        return animator;

        AnimationEvent Note(float time, string name) => new(time, _ => events.Add(name));
    }

    [Theory]
    [InlineData(1 / 240.0)]
    [InlineData(1 / 60.0)]
    [InlineData(0.1)]
    [InlineData(0.31)]
    [InlineData(5)]
    public void Events_come_once_and_in_order_whatever_the_length_of_frames(double frame)
    {
        var card = Card();
        run.NextFrame(frame);
        // "turn" waits for the state that knows it, and takes what is left of the frame in which the intro ends.
        card.SetTrigger("intro");
        card.SetTrigger("turn");
        // The trigger acts at once: before another frame has run, the state is Intro and the face
        // has the scale of its first key.
        Assert.Equal(("Intro", 0.6f), (card.State!.Name, card.Object.Children[0].Rect.Scale.X));
        // Intro takes 0.3 s and Turn 0.15 s, so both are over after 0.45 s, inside the 0.5 s
        // stepped through here. With a frame of 5 s, one step has to carry the card through both
        // states and raise all three events.
        for (var passed = 0.0; passed < 0.5; passed += frame) run.NextFrame(frame);
        Assert.Equal(["in", "half", "turned"], events);
        Assert.Equal(("Idle", 1f), (card.State.Name, card.Object.Children[0].Rect.Scale.X));

        card.Set("speaking", true);
        for (var passed = 0.0; passed < 4.9; passed += frame) run.NextFrame(frame);
        // Speak lasts 0.9 s and loops, so "wave" is due at 0, 0.9, 1.8, 2.7, 3.6 and 4.5 s. Every
        // frame length tried ends between 4.9 and 5 s, before the seventh at 5.4.
        Assert.Equal(6, events.Count(name => name == "wave"));
    }

    [Fact]
    public void What_was_due_before_a_change_of_state_still_comes()
    {
        var card = Card();
        card.SetTrigger("intro");
        run.NextFrame(0.2);
        // The coming frame is late, and sends the card away before its intro gets to move on.
        Scene.Root.Children.Add(new SceneObject { Components = { new Hasty(card) } });
        // This frame takes the intro from 0.2 to 0.4 s, past its event at 0.3. The event must come
        // although the state has changed by then, and the "wave" of Speak is not raised yet.
        run.NextFrame(0.2);
        Assert.Equal("Speak", card.State!.Name);
        Assert.Equal(["in"], events);
    }

    [Fact]
    public void An_interrupted_or_hidden_motion_raises_nothing_more_and_a_hidden_one_begins_anew()
    {
        var card = Card();
        card.SetTrigger("intro");
        run.NextFrame(0.2);
        // The second trigger starts the intro from 0 again, so after another 0.2 s it has not
        // reached its event at 0.3.
        card.SetTrigger("intro");
        run.NextFrame(0.2);
        Assert.Empty(events);

        card.Object.ActiveSelf = false;
        run.Pass(1);
        // A trigger set while the card is hidden must be gone after the reset. If it stayed, Idle
        // would take it when the card shows again, and "half" and "turned" would be noted.
        card.SetTrigger("turn");
        card.ResetTrigger("turn");
        card.Object.ActiveSelf = true;
        Assert.Equal("Idle", card.State!.Name);
        run.Pass(1);
        Assert.Empty(events);
    }

    [Fact]
    public void A_card_at_rest_is_not_drawn_again()
    {
        var card = Card();
        card.SetTrigger("intro");
        run.Pass(0.5);
        // The face moves for 0.3 s of the 0.5, which is 18 frames at 60 a second. The range leaves
        // room for a few more or less, and the second at rest must add none.
        var drawn = run.Host.DrawnFrames;
        Assert.InRange(drawn, 15, 25);
        run.Pass(1);
        Assert.Equal(drawn, run.Host.DrawnFrames);
    }

    [Fact]
    public void Clips_move_every_kind_of_property()
    {
        // The value equals the time in seconds, so after 0.25 s every property driven by this
        // curve must read 0.25.
        var line = new Curve(new CurveKey(0, 0), new CurveKey(1, 1));
        var image = new Image { Kind = ImageKind.Filled };
        // The track for "missing" finds no child of that name and must do no harm to the others.
        // The one with an empty path acts on the player's own object, and writes the value into
        // its name.
        var player = new ClipPlayer
        {
            Clip = new AnimationClip
            {
                Tracks =
                [
                    AnimationTrack.Alpha("group", line), AnimationTrack.Alpha("image", line), AnimationTrack.Fill("image", line),
                    AnimationTrack.X("group", line), AnimationTrack.Y("group", line), AnimationTrack.Rotation("group", line),
                    AnimationTrack.Tint("box", Color.Black, Color.White, line), AnimationTrack.Scale("missing", line),
                    new("", line, (item, value) => item.Name = $"{value:0.00}"),
                ],
                Events = [AnimationEvent.On<ClipPlayer>(1, self => events.Add(self.Object.Name))],
            },
        };
        var group = new CanvasGroup();
        var box = new Image();
        var item = new SceneObject
        {
            Components = { player },
            Children =
            {
                new SceneObject("group") { Components = { group } }, new SceneObject("image") { Components = { image } },
                new SceneObject("box") { Components = { box } },
            },
        };
        item.SetParent(Scene.Root);
        run.NextFrame();
        // A frame has passed and the clip still stands, so the player waits for Play.
        Assert.False(player.IsPlaying);
        player.Play();
        run.NextFrame(0.25);
        Assert.Equal((0.25f, 0.25f, 0.25f), (group.Alpha, image.Tint.A, image.FillAmount));
        Assert.Equal((0.25f, 0.25f, 0.25f), (group.Rect.Position.X, group.Rect.Position.Y, group.Rect.Rotation));
        Assert.Equal((new Color(0.25f, 0.25f, 0.25f), "0.25"), (box.Tint, item.Name));
        // The frame runs far past the end at 1 s. The event reads the name "1.00", so the tracks
        // must have their last values before the event is raised.
        run.NextFrame(3);
        Assert.False(player.IsPlaying);
        Assert.Equal(["1.00"], events);
    }

    private sealed class Hasty(Animator card) : Component
    {
        protected override void OnFixedStep() => card.Set("speaking", true);
    }
}

public sealed class CurveTests
{
    [Fact]
    public void A_curve_keeps_to_its_keys_and_bends_between_them()
    {
        // A key's easing shapes the way to that key from the one before. Hold therefore keeps 20
        // until time 3, where the second key of the same time takes over with 5. At 3.5 the last
        // stretch is half over, and Easing.Out gives 0.875 there, so the value is 5 + 0.875 =
        // 5.875. Outside the keys, the first and last values hold.
        var curve = new Curve(new CurveKey(1, 10), new CurveKey(2, 20), new CurveKey(3, 0, Easing.Hold), new CurveKey(3, 5), new CurveKey(4, 6, Easing.Out));
        (float Time, float Value)[] expected = [(0, 10), (1, 10), (1.5f, 15), (2, 20), (2.9f, 20), (3, 5), (3.5f, 5.875f), (4, 6), (9, 6)];
        Assert.Equal(expected, expected.Select(point => (point.Time, curve.At(point.Time))));
    }

    /// <summary>
    /// Each case gives the easing, its value at one half, and its highest value on the way.
    /// Overshoot alone goes beyond 1.
    /// </summary>
    public static TheoryData<Func<float, float>, float, float> Ways => new()
    {
        { Easing.Linear, 0.5f, 1 }, { Easing.In, 0.125f, 1 }, { Easing.Out, 0.875f, 1 }, { Easing.InOut, 0.5f, 1 },
        { Easing.Wave, 0.5f, 1 }, { Easing.Hold, 0, 1 }, { Easing.Overshoot, 1.025f, 1.053f },
    };

    /// <summary>
    /// The cases hold delegates, which xUnit can't serialise while discovering tests, so they are
    /// enumerated when the test runs.
    /// </summary>
    [Theory]
    [MemberData(nameof(Ways), DisableDiscoveryEnumeration = true)]
    public void Every_way_starts_at_0_ends_at_1_and_reaches_no_farther_than_it_should(Func<float, float> ease, float half, float highest)
    {
        Assert.Equal((0f, half, 1f), (MathF.Round(ease(0), 4), MathF.Round(ease(0.5f), 4), MathF.Round(ease(1), 4)));
        // 1001 samples, 0.001 apart, are close enough to find the peak of Overshoot within the
        // tolerance.
        Assert.Equal(highest, Enumerable.Range(0, 1001).Max(step => ease(step / 1000f)), 0.001f);
    }
}
