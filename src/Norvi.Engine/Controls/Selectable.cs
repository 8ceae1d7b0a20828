namespace Norvi.Engine;

/// <summary>How a control stands towards the learner; the first that holds, from the last to the first.</summary>
public enum ControlState
{
    Normal,
    Focused,
    Over,
    Pressed,
    Disabled,
}

/// <summary>Base of everything that can be pressed or get the focus. Looks follow <see cref="StateChanged"/>.</summary>
public abstract class Selectable : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IClickLost, ISelect, IDeselect
{
    private bool interactable = true;
    private (ControlState State, bool ShowsFocus) told;

    /// <summary>Whether the control can be used. One that can't still keeps the pointer from what lies beneath.</summary>
    public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable == value) return;
            interactable = value;
            if (!value) IsPressed = false;
            TellState();
        }
    }

    public bool IsOver { get; private set; }
    public bool IsPressed { get; private set; }
    public bool HasFocus { get; private set; }

    /// <summary>Whether a mark should say that the keys work here.</summary>
    public bool ShowsFocus => interactable && HasFocus && Focus.IsVisible;

    public ControlState State =>
        !interactable ? ControlState.Disabled
        : IsPressed ? ControlState.Pressed
        : IsOver ? ControlState.Over
        : ShowsFocus ? ControlState.Focused
        : ControlState.Normal;

    /// <summary>Whether Tab stops here.</summary>
    public virtual bool TakesTab => true;

    public virtual bool WantsFocus => interactable;

    /// <summary>The pointer's shape over the control.</summary>
    public virtual CursorShape Cursor => interactable ? CursorShape.Hand : CursorShape.Arrow;

    /// <summary>The control looks different now.</summary>
    public event Action? StateChanged;

    public virtual void OnPointerEnter(PointerEvent e)
    {
        IsOver = true;
        TellState();
    }

    public virtual void OnPointerExit(PointerEvent e)
    {
        IsOver = false;
        TellState();
    }

    public virtual void OnPointerDown(PointerEvent e)
    {
        if (!interactable || e.Button != PointerButton.Primary) return;
        IsPressed = true;
        TellState();
    }

    public virtual void OnPointerUp(PointerEvent e) => EndPress();

    /// <summary>The press has turned into a drag, most often of the list around.</summary>
    public virtual void OnClickLost(PointerEvent e) => EndPress();

    public virtual void OnSelect()
    {
        HasFocus = true;
        TellState();
    }

    public virtual void OnDeselect()
    {
        HasFocus = false;
        TellState();
    }

    protected override void OnDisable()
    {
        IsOver = IsPressed = HasFocus = false;
        Focus.Leave(Object);
        TellState();
    }

    private void EndPress()
    {
        IsPressed = false;
        TellState();
    }

    private void TellState()
    {
        if (told == (State, ShowsFocus)) return;
        told = (State, ShowsFocus);
        Guard.Tell(StateChanged, handler => handler(), nameof(StateChanged));
    }
}
