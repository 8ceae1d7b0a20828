namespace Norvi.Engine;

// What components implement to hear of pointer and focus. Each kind of event looks upwards from the topmost object that was
// hit for the nearest one that handles this kind, and is told to all components there that do.

/// <summary>The pointer came over the object.</summary>
public interface IPointerEnter
{
    void OnPointerEnter(PointerEvent e);
}

/// <summary>The pointer left the object, or something else has come between.</summary>
public interface IPointerExit
{
    void OnPointerExit(PointerEvent e);
}

public interface IPointerDown
{
    void OnPointerDown(PointerEvent e);
}

/// <summary>The button that went down is let go, wherever the pointer is by then. Told to the object that took the press.</summary>
public interface IPointerUp
{
    void OnPointerUp(PointerEvent e);
}

/// <summary>Down and up on the same object without a drag between.</summary>
public interface IPointerClick
{
    void OnPointerClick(PointerEvent e);
}

/// <summary>The press has become a drag, so that no click will follow.</summary>
public interface IClickLost
{
    void OnClickLost(PointerEvent e);
}

/// <summary>A press that may become a drag of this object.</summary>
public interface IDragPossible
{
    void OnDragPossible(PointerEvent e);
}

/// <summary>Follows the pointer. The object that takes a drag is told of its beginning and end too.</summary>
public interface IDrag
{
    /// <summary>False leaves the drag to an object further up.</summary>
    bool WantsDrag(PointerEvent e) => true;

    /// <summary>Whether the first pixel counts: for handles, which a small move should move too.</summary>
    bool DragsAtOnce => false;

    void OnDrag(PointerEvent e);
}

public interface IBeginDrag
{
    void OnBeginDrag(PointerEvent e);
}

public interface IEndDrag
{
    void OnEndDrag(PointerEvent e);
}

/// <summary>The wheel was turned over the object.</summary>
public interface IScroll
{
    /// <summary>False leaves the wheel to an object further up.</summary>
    bool WantsScroll(PointerEvent e) => true;

    void OnScroll(PointerEvent e);
}

/// <summary>Return or Space was pressed while the object had the focus.</summary>
public interface ISubmit
{
    /// <summary>Whether the key has done its work with that, as a click has. Else the application still sees it.</summary>
    bool UsesKey => true;

    void OnSubmit();
}

/// <summary>The object got the focus.</summary>
public interface ISelect
{
    /// <summary>Whether a press on the object brings the focus here. If not, the focus stays where it is.</summary>
    bool WantsFocus => true;

    void OnSelect();
}

/// <summary>The object lost the focus.</summary>
public interface IDeselect
{
    void OnDeselect();
}

/// <summary>Gets the keys while its object, or one below, has the focus; one that it takes does nothing else.</summary>
public interface IKeyTaker
{
    bool TakeKey(KeyPressed key);
}

/// <summary>Gets typed and composed text while its object has the focus.</summary>
public interface ITextTaker
{
    void OnTyped(string text);
    void OnComposed(TextComposed composition);
}
