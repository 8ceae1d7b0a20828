using System.Numerics;

namespace Norvi.app.ui;

/// <summary>
/// How picture cards move, and how long that takes. Games go on when a clip tells them to, so every clip is short and tells each
/// of its milestones once.
/// </summary>
public static class CardMotions
{
    public const string FlightTrigger = "TriggerAnimationCurve";

    /// <summary>The card lies there as if it had never moved.</summary>
    public const string Rest = "Rest";

    private const float IntroTime = .30f;
    private const float ExitTime = .22f;
    private const float TurnTime = .15f;
    private const float WaveTime = .9f;
    private const float SettleTime = .2f;
    private const float HopTime = .3f;
    private const float ShakeTime = .3f;
    private const float BadgeTime = .25f;
    private const float ShuffleTime = .45f;

    private const string Card = "m_CardParent";
    private const string Speaking = "speaking";
    private const string TiltToLeft = "TiltToLeft";
    private const string TiltToRight = "TiltToRight";
    private const string ChosenIntro = "ChosenIntro";

    /// <summary>The states that a trigger of their name leads to, from wherever the card is.</summary>
    private static readonly string[] Triggers =
    [
        Rest, ImageBox.ANIM_SOLO_INTRO, ImageBox.ANIM_INTRO, ImageBox.ANIM_DISMISS, ImageBox.ANIM_PLAY_AUDIO,
        ImageBox.ANIM_STOP_AUDIO, ImageBox.ANIM_FLIP_IN, ImageBox.ANIM_FLIP_OUT, ImageBox.ANIM_HIGHLIGHT,
    ];

    /// <summary>What a card does.</summary>
    public static StateMachine Cards { get; } = new()
    {
        States =
        [
            new AnimationState(Rest, LieStill()),
            new AnimationState(ImageBox.ANIM_SOLO_INTRO, Intro(0)),
            new AnimationState(ImageBox.ANIM_INTRO) { Hooks = [new AnimSelectionScript(3, ChosenIntro)] },
            new AnimationState(TiltToLeft, Intro(9)),
            new AnimationState(TiltToRight, Intro(-9)),
            new AnimationState(ImageBox.ANIM_DISMISS, Exit()),
            new AnimationState(ImageBox.ANIM_PLAY_AUDIO, Speak()),
            new AnimationState(ImageBox.ANIM_STOP_AUDIO, FallSilent()),
            new AnimationState(ImageBox.ANIM_FLIP_IN, Turn(handler => handler.FlipCardDown(), handler => handler.CardFlippedDown())),
            new AnimationState(ImageBox.ANIM_FLIP_OUT, Turn(handler => handler.FlipCardUp(), handler => handler.CardFlippedUp())),
            new AnimationState(ImageBox.ANIM_HIGHLIGHT, Hop()),
        ],
        Transitions =
        [
            .. Triggers.Select(state => new Transition(state) { Trigger = state }),
            new Transition(ImageBox.ANIM_SOLO_INTRO) { From = ImageBox.ANIM_INTRO, When = (ChosenIntro, 0) },
            new Transition(TiltToLeft) { From = ImageBox.ANIM_INTRO, When = (ChosenIntro, 1) },
            new Transition(TiltToRight) { From = ImageBox.ANIM_INTRO, When = (ChosenIntro, 2) },
        ],
    };

    /// <summary>The way that a card flies, as shares across and upwards.</summary>
    public static StateMachine Flight { get; } = Once(FlightTrigger, new AnimationClip
    {
        Tracks = [AnimationTrack.Value("X", new Curve(Easing.InOut)), AnimationTrack.Value("Y", new Curve(Easing.Out))],
    });

    /// <summary>A pack of three cards: the outer ones change sides twice.</summary>
    public static StateMachine Shuffle { get; } = Once(ShuffleAnimator.ShuffleStartKey, new AnimationClip
    {
        Tracks = [.. Riffle("left", -1), .. Riffle("right", 1)],
        Events = [AnimationEvent.On<ShuffleAnimator>(ShuffleTime, pack => pack.TriggerDone())],
    });

    /// <summary>The card shakes its head.</summary>
    public static AnimationClip Wrong { get; } = new() { Tracks = [AnimationTrack.X("m_Button", Shake())] };

    /// <summary>A mark jumps onto the card.</summary>
    public static AnimationClip Badge { get; } = Pop("badge");

    /// <summary>The object itself is noticed for a moment.</summary>
    public static AnimationClip Swell { get; } =
        Sized("", Key(0, 1), Key(BadgeTime / 2, 1.15f, Easing.Out), Key(BadgeTime, 1, Easing.Wave));

    /// <summary>A part, or without a name the object itself, jumps out of nothing.</summary>
    public static AnimationClip Pop(string part) =>
        Sized(part, Key(0, 0), Key(BadgeTime * .6f, 1.15f, Easing.Out), Key(BadgeTime, 1, Easing.Wave));

    private static AnimationClip LieStill() => new()
    {
        Tracks =
        [
            AnimationTrack.Scale(Card, new Curve(Key(0, 1))),
            AnimationTrack.Alpha(Card, new Curve(Key(0, 1))),
            AnimationTrack.Rotation(Card, new Curve(Key(0, 0))),
            Silent(),
        ],
    };

    private static AnimationClip Intro(float tilt) => new()
    {
        Tracks =
        [
            AnimationTrack.Scale(Card, new Curve(Key(0, .6f), Key(IntroTime, 1, Easing.Overshoot))),
            AnimationTrack.Alpha(Card, new Curve(Key(0, 0), Key(IntroTime / 2, 1))),
            AnimationTrack.Rotation(Card, new Curve(Key(0, tilt), Key(IntroTime, 0, Easing.Out))),
            Silent(),
        ],
        Events = [Tell(IntroTime, handler => handler.IntroAnimFinished())],
    };

    private static AnimationClip Exit() => new()
    {
        Tracks =
        [
            AnimationTrack.Scale(Card, new Curve(Key(0, 1), Key(ExitTime, .7f, Easing.In))),
            AnimationTrack.Alpha(Card, new Curve(Key(0, 1), Key(ExitTime, 0))),
            Silent(),
        ],
        Events = [Tell(ExitTime, handler => handler.DismissAnimFinished())],
    };

    /// <summary>For as long as the phrase lasts, the card swells in waves.</summary>
    private static AnimationClip Speak() => new()
    {
        Loops = true,
        Tracks =
        [
            AnimationTrack.Scale(Card, new Curve(Key(0, 1), Key(WaveTime / 2, 1.04f, Easing.Wave), Key(WaveTime, 1, Easing.Wave))),
            AnimationTrack.Alpha(Speaking, new Curve(Key(0, 1))),
        ],
    };

    private static AnimationClip FallSilent() => new()
    {
        Tracks =
        [
            // From whatever size the wave has left behind.
            new AnimationTrack(
                Card,
                new Curve(Key(0, 0), Key(SettleTime, 1)),
                static (card, share) => card.Rect.Scale = Vector2.Lerp(card.Rect.Scale, Vector2.One, share)),
            AnimationTrack.Alpha(Speaking, new Curve(Key(0, 1), Key(SettleTime, 0))),
        ],
        Events = [Tell(SettleTime, handler => handler.AudioPlaybackAnimFinished())],
    };

    private static AnimationClip Turn(Action<ImageBoxAnimationHandler> halfway, Action<ImageBoxAnimationHandler> turned) => new()
    {
        Tracks =
        [
            AnimationTrack.ScaleX(Card, new Curve(Key(0, 1), Key(TurnTime, 0, Easing.In), Key(2 * TurnTime, 1, Easing.Out))),
            Silent(),
        ],
        Events = [Tell(TurnTime, halfway), Tell(2 * TurnTime, turned)],
    };

    private static AnimationClip Hop() => Sized(Card, Key(0, 1), Key(HopTime / 2, 1.06f, Easing.Out), Key(HopTime, 1, Easing.Wave));

    private static AnimationTrack Silent() => AnimationTrack.Alpha(Speaking, new Curve(Key(0, 0)));

    /// <summary>To the left and to the right three times, from rest to rest.</summary>
    private static Curve Shake()
    {
        const float reach = 8;
        const int swings = 6;
        return new Curve([.. Enumerable.Range(0, swings + 1).Select(KeyOf)]);

        static CurveKey KeyOf(int swing) =>
            Key(swing * ShakeTime / swings, swing is 0 or swings ? 0 : swing % 2 == 0 ? reach : -reach, Easing.Wave);
    }

    private static AnimationTrack[] Riffle(string card, float side)
    {
        return [AnimationTrack.X(card, Swing(70 * side)), AnimationTrack.Rotation(card, Swing(-10 * side))];

        static Curve Swing(float most) => new(
            Key(0, 0),
            Key(ShuffleTime / 4, most, Easing.Wave),
            Key(ShuffleTime * 3 / 4, -most, Easing.Wave),
            Key(ShuffleTime, 0, Easing.Wave));
    }

    /// <summary>A machine that waits, and plays the one clip at each trigger.</summary>
    private static StateMachine Once(string trigger, AnimationClip clip) => new()
    {
        States = [new AnimationState(Rest), new AnimationState(trigger, clip)],
        Transitions = [new Transition(trigger) { Trigger = trigger }],
    };

    private static AnimationClip Sized(string part, params CurveKey[] sizes) =>
        new() { Tracks = [AnimationTrack.Scale(part, new Curve(sizes))] };

    private static CurveKey Key(float time, float value, Func<float, float>? ease = null) => new(time, value, ease);

    private static AnimationEvent Tell(float time, Action<ImageBoxAnimationHandler> milestone) => AnimationEvent.On(time, milestone);
}
