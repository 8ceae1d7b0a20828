/*
 * Keeps what the pointer is doing between host events: where it is, which object it hovers and one
 * Press for each held button. Handle brings the position up to date first, so that drags and hover
 * have caught up before a press, release or wheel step is dealt with. Press settles who hears of
 * the button, Drag and BeginDrag may turn it into a drag, and Release ends it with a click or the
 * end of the drag. Routing finds the handlers and tells them, and while an active object is being
 * dragged the hover stays as it is.
 */
using System.Numerics;

namespace Norvi.Engine;

/// <summary>Turns the pointer's moves and buttons into the events that components handle.</summary>
internal sealed class PointerRouter
{
    /// <summary>Pixels, on a display of ordinary density, that make a press a drag.</summary>
    private const float DragDistance = 10;
    private const double SuccessionTime = 0.4;

    private readonly Dictionary<PointerButton, Press> presses = [];
    private SceneObject? hovered;
    private bool inside;
    private CursorShape cursor;
    private (double Time, Vector2 Position, PointerButton Button, int Count) lastPress;

    public Vector2 Position { get; private set; }
    /// <summary>
    /// Each read tests the scene anew, so methods that need one answer throughout keep it in a
    /// local.
    /// </summary>
    public SceneObject? Hit => inside ? Routing.HitTest(Position) : null;
    public bool IsDown => presses.Count > 0;

    public void Handle(HostEvent hostEvent)
    {
        switch (hostEvent)
        {
            case PointerMoved moved:
                MoveTo(moved.Position);
                break;
            case PointerPressed { Down: true } press:
                MoveTo(press.Position);
                Press(press.Button);
                break;
            case PointerPressed release:
                MoveTo(release.Position);
                Release(release.Button, mayClick: true);
                break;
            case PointerScrolled scrolled:
                MoveTo(scrolled.Position);
                Scroll(scrolled.Steps);
                break;
            case PointerLeft:
                inside = false;
                Hover(null);
                break;
            case FocusChanged { Focused: false }:
                // A button let go over another window may never be told.
                foreach (var button in presses.Keys.ToArray()) Release(button, mayClick: false);
                break;
        }
    }

    public void LookAgain()
    {
        if (inside) Hover(Hit);
    }

    private void MoveTo(Vector2 position)
    {
        // Any event with a position counts as the pointer being inside, even one that comes after
        // PointerLeft.
        inside = true;
        if (position != Position)
        {
            Position = position;
            // Drags go before the hover, so that a drag begun by this move already holds the hover
            // still. The copy lets handlers cause presses to be added or removed during the loop.
            foreach (var press in presses.Values.ToArray()) Drag(press);
        }
        Hover(Hit);
    }

    private void Hover(SceneObject? hit)
    {
        // What is dragged keeps the pointer: things passed on the way don't light up.
        if (presses.Values.Any(press => press.DragOwner is { ActiveInHierarchy: true })) return;
        ShowCursor(hit);
        var next = Routing.FindHandler<Component>(hit, component => component is IPointerEnter or IPointerExit);
        if (next == hovered) return;
        var left = hovered;
        // Stored before anyone is told, so that a handler that leads back here is compared with
        // the new object, not the old one.
        hovered = next;
        var e = new PointerEvent { Position = Position, PressPosition = Position, Hit = hit };
        Routing.Tell<IPointerExit>(left, handler => handler.OnPointerExit(e));
        Routing.Tell<IPointerEnter>(next, handler => handler.OnPointerEnter(e));
    }

    private void ShowCursor(SceneObject? hit)
    {
        var shape = Routing.FindHandler<Selectable>(hit)?.Get<Selectable>()?.Cursor ?? CursorShape.Arrow;
        if (shape == cursor) return;
        cursor = shape;
        App.Host.SetCursor(shape);
    }

    private void Press(PointerButton button)
    {
        // A second press without a release between: the release got lost.
        if (presses.ContainsKey(button)) Release(button, mayClick: false);

        var hit = Hit;
        // Each press is compared with the one just before it, so a third quick press counts 3. The
        // very first press counts 1 either way, because lastPress starts with a count of 0.
        var follows = lastPress.Button == button && Clock.FrameTime - lastPress.Time <= SuccessionTime && !IsFar(lastPress.Position, Position);
        lastPress = (Clock.FrameTime, Position, button, follows ? lastPress.Count + 1 : 1);
        var press = new Press(button, Position, lastPress.Count)
        {
            Taker = Routing.FindHandler<IPointerDown>(hit) ?? Routing.FindHandler<IPointerUp>(hit),
            ClickTaker = Routing.FindHandler<IPointerClick>(hit),
            Hit = hit,
        };
        // Entered before any handler runs, so IsDown is already true for them.
        presses[button] = press;
        var e = press.Event(Position, hit);
        if (button == PointerButton.Primary) Focus.TakePress(hit);
        Routing.Tell<IPointerDown>(press.Taker, handler => handler.OnPointerDown(e));
        if (button == PointerButton.Primary) Routing.Tell<IDragPossible>(Routing.FindHandler<IDragPossible>(hit), handler => handler.OnDragPossible(e));
    }

    private void Drag(Press press)
    {
        // Moved is never reset: a press that strays too far and comes back still gives no click.
        if (!press.Moved && IsFar(press.Start, Position))
        {
            press.Moved = true;
            var e = press.Event(Position, press.Hit);
            Routing.Tell<IClickLost>(press.ClickTaker, handler => handler.OnClickLost(e));
        }
        if (press.DragOwner is null && !BeginDrag(press)) return;
        // Last begins at the start of the press, so the first step covers the whole way since
        // then, including what was moved before the drag began.
        var step = press.Event(Position, press.Hit) with { Delta = Position - press.Last };
        press.Last = Position;
        Routing.Tell<IDrag>(press.DragOwner, handler => handler.OnDrag(step));
    }

    /// <summary>
    /// Asks from the pressed object upwards who wants the drag, and answers whether somebody took
    /// it.
    /// </summary>
    private bool BeginDrag(Press press)
    {
        if (press.DragDecided || press.Button != PointerButton.Primary || press.Hit is not { ActiveInHierarchy: true }) return false;
        var e = press.Event(Position, press.Hit) with { Delta = Position - press.Start };
        IDrag? taker = null;
        var owner = Routing.FindHandler<IDrag>(press.Hit, handler =>
        {
            taker = handler;
            return handler.WantsDrag(e);
        });
        // Short of the drag distance only a handler with DragsAtOnce may begin. Otherwise nothing
        // is decided and the next move asks again; once the press has moved far enough, the answer
        // is final, even if it is nobody.
        if (!press.Moved && (owner is null || !taker!.DragsAtOnce)) return false;
        press.DragDecided = true;
        press.DragOwner = owner;
        Routing.Tell<IBeginDrag>(owner, handler => handler.OnBeginDrag(e));
        return owner is not null;
    }

    private void Release(PointerButton button, bool mayClick)
    {
        // Removed first, so that this press no longer counts as held or blocks the hover while its
        // handlers run.
        if (!presses.Remove(button, out var press)) return;
        var hit = Hit;
        var e = press.Event(Position, hit);
        Routing.Tell<IPointerUp>(press.Taker, handler => handler.OnPointerUp(e));
        // The click handler's object is compared, not the topmost hit: going down on one child of
        // a button and up on another still clicks the button.
        if (mayClick && !press.Moved && Routing.FindHandler<IPointerClick>(hit) == press.ClickTaker)
        {
            Routing.Tell<IPointerClick>(press.ClickTaker, handler => handler.OnPointerClick(e));
        }
        Routing.Tell<IEndDrag>(press.DragOwner, handler => handler.OnEndDrag(e));
        // The hover stood still during a drag, so it is brought up to date now.
        LookAgain();
    }

    private void Scroll(Vector2 steps)
    {
        var hit = Hit;
        var e = new PointerEvent { Position = Position, PressPosition = Position, Steps = steps, Hit = hit };
        Routing.Tell<IScroll>(Routing.FindHandler<IScroll>(hit, handler => handler.WantsScroll(e)), handler => handler.OnScroll(e));
    }

    /// <summary>
    /// The distance grows with the display: 10 pixels at 96 dpi, 20 at 192. Exactly that far
    /// already counts as far.
    /// </summary>
    private static bool IsFar(Vector2 from, Vector2 to) => Vector2.Distance(from, to) >= DragDistance * App.Host.Dpi / 96;
}

/// <summary>A held button, and who has to do with it.</summary>
internal sealed class Press(PointerButton button, Vector2 start, int count)
{
    public PointerButton Button { get; } = button;
    public Vector2 Start { get; } = start;
    public SceneObject? Hit { get; init; }
    public SceneObject? Taker { get; init; }
    public SceneObject? ClickTaker { get; init; }
    public SceneObject? DragOwner { get; set; }

    /// <summary>Went too far for a click.</summary>
    public bool Moved { get; set; }

    /// <summary>Somebody took the drag, or nobody wanted it.</summary>
    public bool DragDecided { get; set; }

    /// <summary>Where the last drag event left off.</summary>
    public Vector2 Last { get; set; } = start;

    /// <summary>
    /// Delta stays zero here; drag events add theirs to a copy.
    /// </summary>
    public PointerEvent Event(Vector2 position, SceneObject? hit) =>
        new() { Position = position, PressPosition = Start, Button = Button, Presses = count, Hit = hit };
}
