using System.Numerics;

namespace Norvi.Engine;

public enum ScrollMovement
{
    /// <summary>The contents stop at their ends.</summary>
    Clamped,

    /// <summary>They can be pulled beyond their ends and spring back.</summary>
    Elastic,
}

/// <summary>
/// Shows a part of <see cref="Content"/>, which the pointer drags and the wheel turns. The content's parent is the window onto it;
/// a <see cref="Clip"/> there hides the rest. Scrolling moves the content and lays nothing out again.
/// </summary>
public class ScrollView : Component, IDragPossible, IBeginDrag, IDrag, IEndDrag, IScroll, IKeyTaker
{
    private readonly ScrollAxis across = new();
    private readonly ScrollAxis down = new() { Enabled = true };
    private readonly List<SizeWatch> watches = [];
    private bool barsFollow;

    /// <summary>What is scrolled. Where it is shorter than the view, its pivot says where it lies.</summary>
    [Part]
    public SceneObject? Content { get; set; }

    [Part(Optional = true)]
    public ScrollBar? HorizontalBar { get; set; }

    [Part(Optional = true)]
    public ScrollBar? VerticalBar { get; set; }

    public bool Horizontal { get => across.Enabled; set => across.Enabled = value; }
    public bool Vertical { get => down.Enabled; set => down.Enabled = value; }
    public ScrollMovement Movement { get; set; } = ScrollMovement.Elastic;

    /// <summary>Seconds, roughly, that the contents need to spring back.</summary>
    public float Elasticity { get; set; } = 0.1f;

    /// <summary>Whether the contents run on after a drag.</summary>
    public bool Inertia { get; set; } = true;

    /// <summary>The share of their speed that is left after a second.</summary>
    public float Deceleration { get; set; } = 0.135f;

    /// <summary>Units for one step of the wheel.</summary>
    public float WheelStep { get; set; } = 40;

    /// <summary>Whether a bar disappears while everything fits.</summary>
    public bool HidesBars { get; set; } = true;

    /// <summary>The place in the contents as fractions, 0 to 1: from the left, and from the bottom (1 is the top).</summary>
    public Vector2 Position
    {
        get
        {
            Measure();
            return new Vector2(FractionOf(across), 1 - FractionOf(down));
        }
        set
        {
            if (!Measure()) return;
            if (Horizontal) across.Set(float.Lerp(across.Low, across.High, value.X));
            if (Vertical) down.Set(float.Lerp(down.Low, down.High, 1 - value.Y));
            Place();
        }
    }

    /// <summary>Whether there is more than fits, across or down.</summary>
    public bool Overflows => Measure() && (across.High > across.Low || down.High > down.Low);

    /// <summary>Whether the contents are moving by themselves.</summary>
    public bool IsMoving => across.IsMoving || down.IsMoving;

    /// <summary>The contents were moved, to this <see cref="Position"/>.</summary>
    public event Action<Vector2>? Moved;

    /// <summary>Ends every movement where it is.</summary>
    public void StopMovement()
    {
        across.Stop();
        down.Stop();
    }

    /// <summary>Moves smoothly to a <see cref="Position"/>.</summary>
    public void GlideTo(Vector2 position)
    {
        if (!Measure()) return;
        if (Horizontal) across.GlideTo(float.Lerp(across.Low, across.High, position.X));
        if (Vertical) down.GlideTo(float.Lerp(down.Low, down.High, 1 - position.Y));
    }

    /// <summary>Scrolls no further than needed to show an object within the contents.</summary>
    public void Reveal(SceneObject item, bool atOnce = false)
    {
        if (Content is null || !item.IsBelow(Content) || !Measure()) return;
        var view = Content.Parent!.Rect;
        var rect = item.Rect.WorldRect;
        var (low, high) = (view.FromWorld(rect.Position), view.FromWorld(rect.Position + rect.Size));
        if (Horizontal) across.GlideTo(across.At + Missing(low.X, high.X, view.Width));
        if (Vertical) down.GlideTo(down.At + Missing(view.Height - high.Y, view.Height - low.Y, view.Height));
        if (atOnce)
        {
            across.Arrive();
            down.Arrive();
            Place();
        }

        static float Missing(float start, float end, float length) => start < 0 ? start : end > length ? Math.Min(end - length, start) : 0;
    }

    /// <summary>A press on anything inside stops what is running.</summary>
    public virtual void OnDragPossible(PointerEvent e) => StopMovement();

    /// <summary>Leaves drags across its own way to a scroll view around it that can follow them.</summary>
    public virtual bool WantsDrag(PointerEvent e)
    {
        var sideways = Math.Abs(e.Delta.X) > Math.Abs(e.Delta.Y);
        return Scrolls(sideways) || Outer is not { } outer || !outer.Scrolls(sideways);
    }

    public virtual void OnBeginDrag(PointerEvent e)
    {
        if (!Measure()) return;
        across.Hold();
        down.Hold();
    }

    public virtual void OnDrag(PointerEvent e)
    {
        if (!Measure() || !IsHeld) return;
        var window = Content!.Parent!.Rect;
        var way = window.FromWorld(e.Position) - window.FromWorld(e.Position - e.Delta);
        if (Horizontal) across.Pull(-way.X, Movement == ScrollMovement.Elastic);
        if (Vertical) down.Pull(way.Y, Movement == ScrollMovement.Elastic);
        Place();
    }

    public virtual void OnEndDrag(PointerEvent e)
    {
        across.LetGo(Inertia);
        down.LetGo(Inertia);
    }

    public virtual bool WantsScroll(PointerEvent e) => WheelWay(e) != Vector2.Zero;

    public virtual void OnScroll(PointerEvent e)
    {
        if (!Measure()) return;
        var way = WheelWay(e) * WheelStep;
        if (way.X != 0) across.Glide(way.X);
        if (way.Y != 0) down.Glide(way.Y);
    }

    /// <summary>Page Up and Page Down, for whatever has the focus inside.</summary>
    public virtual bool TakeKey(KeyPressed key)
    {
        if (key.Key is not (Key.PageUp or Key.PageDown) || !Vertical || !Measure() || down.High <= down.Low) return false;
        down.Glide(down.View * (key.Key == Key.PageDown ? 0.9f : -0.9f));
        return true;
    }

    protected override void OnCreate()
    {
        // Drags and wheel count between the rows too.
        if (Get<Graphic>() is null) Object.Add<HitArea>();
    }

    protected override void OnEnable()
    {
        if (Content?.Parent is { } window)
        {
            // Sizes change in the layout. The contents are put right there, before anybody sees them.
            watches.Add(SizeWatch.On(Content, Settle));
            watches.Add(SizeWatch.On(window, Settle));
        }
        if (HorizontalBar is not null) HorizontalBar.Changed += FollowBars;
        if (VerticalBar is not null) VerticalBar.Changed += FollowBars;
    }

    protected override void OnDisable()
    {
        foreach (var watch in watches) watch.Remove();
        watches.Clear();
        if (HorizontalBar is not null) HorizontalBar.Changed -= FollowBars;
        if (VerticalBar is not null) VerticalBar.Changed -= FollowBars;
        StopMovement();
        across.LetGo(inertia: false);
        down.LetGo(inertia: false);
    }

    protected override void OnLateUpdate()
    {
        if (IsHeld)
        {
            across.Track(Clock.Delta);
            down.Track(Clock.Delta);
        }
        else if (IsMoving && Measure())
        {
            var physics = new ScrollPhysics(Movement == ScrollMovement.Elastic, Elasticity, Deceleration);
            across.Step(Clock.Delta, physics);
            down.Step(Clock.Delta, physics);
            Place();
        }
    }

    private bool IsHeld => down.IsHeld;

    private ScrollView? Outer => Object.Parent?.FindUp<ScrollView>();

    private bool Scrolls(bool sideways) => sideways ? Horizontal : Vertical;

    private static float FractionOf(ScrollAxis axis) => axis.High > axis.Low ? (axis.At - axis.Low) / (axis.High - axis.Low) : 0;

    /// <summary>Where the wheel moves the view, in steps to the right and down. An upright wheel serves a view that only goes sideways too.</summary>
    private Vector2 WheelWay(PointerEvent e)
    {
        var steps = e.Steps;
        if (steps.X == 0 && (Input.Modifiers.HasFlag(KeyModifiers.Shift) || (!Vertical && Outer is not { Vertical: true }))) steps = new Vector2(-steps.Y, 0);
        return new Vector2(Horizontal ? steps.X : 0, Vertical ? -steps.Y : 0);
    }

    private bool Measure()
    {
        if (Content is not { Alive: true, Parent: { } window }) return false;
        var place = Content.Rect.InParent;
        var pivot = Content.Rect.Pivot;
        across.Measure(window.Rect.Width, place.Width, -place.X, pivot.X);
        down.Measure(window.Rect.Height, place.Height, place.Top - window.Rect.Height, 1 - pivot.Y);
        return true;
    }

    /// <summary>After a change of sizes, contents at rest may lie outside their range.</summary>
    private void Settle()
    {
        var wasMoving = IsMoving || IsHeld;
        if (!Measure()) return;
        if (!wasMoving)
        {
            across.Set(across.At);
            down.Set(down.At);
        }
        Place();
    }

    private void Place()
    {
        var place = Content!.Rect.InParent;
        var shift = new Vector2(-across.At - place.X, down.At - (place.Top - Content.Parent!.Rect.Height));
        var moves = shift.LengthSquared() > 0.001f * 0.001f;
        if (moves) Content.Rect.Position += shift;
        ShowOnBars();
        if (moves) Guard.Tell(Moved, handler => handler(Position), Origin(nameof(Moved)));
    }

    private void ShowOnBars()
    {
        if (barsFollow) return;
        Show(HorizontalBar, across, FractionOf(across));
        Show(VerticalBar, down, 1 - FractionOf(down));
    }

    private void Show(ScrollBar? bar, ScrollAxis axis, float value)
    {
        if (bar is not { Alive: true }) return;
        var range = axis.High - axis.Low;
        bar.Size = axis.View <= 0 ? 1 : axis.View / (axis.View + range);
        bar.SetSilently(value);
        if (HidesBars) bar.Object.ActiveSelf = range > 0;
    }

    private void FollowBars(float value)
    {
        barsFollow = true;
        Position = new Vector2(HorizontalBar?.Value ?? Position.X, VerticalBar?.Value ?? Position.Y);
        barsFollow = false;
    }
}
