using System.Numerics;

namespace Norvi.Engine;

/// <summary>Base of the controls with a handle that the pointer moves along a line. A press beside the handle brings it there.</summary>
public abstract class Track : Selectable, IPointerClick, IDrag
{
    /// <summary>From the pointer to the handle's middle, as a fraction of the line.</summary>
    private float grip;

    /// <summary>What is moved. Its parent is the line that it moves on.</summary>
    [Part(Optional = true)]
    public SceneObject? Handle { get; set; }

    /// <summary>Whether the line runs upwards, not to the right.</summary>
    public bool Upright { get; set; }

    public virtual bool DragsAtOnce => true;

    /// <summary>The handle's place: 0 at the left or bottom, 1 at the right or top.</summary>
    protected abstract float Place { get; }

    /// <summary>The part of the line that the handle covers.</summary>
    protected virtual float HandleShare => 0;

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        if (!IsPressed) return;
        var takesHandle = Handle is { Alive: true } && Handle.Rect.ContainsWorld(e.Position);
        grip = takesHandle ? Middle - FractionAt(e.Position) : 0;
        if (!takesHandle) Follow(e);
    }

    public virtual void OnDrag(PointerEvent e)
    {
        if (Interactable) Follow(e);
    }

    /// <summary>Using a control is no click on the card around it.</summary>
    public virtual void OnPointerClick(PointerEvent e) { }

    /// <summary>A drag is what the handle is for.</summary>
    public override void OnClickLost(PointerEvent e) { }

    /// <summary>The learner moves the handle here.</summary>
    protected abstract void MoveTo(float place);

    /// <summary>Puts the handle where it belongs.</summary>
    protected void ShowHandle()
    {
        if (Handle is not { Alive: true }) return;
        var start = Place * (1 - HandleShare);
        SetAnchors(Handle.Rect, start, start + HandleShare);
    }

    /// <summary>Stretches an object over a part of the line.</summary>
    protected void SetAnchors(RectTransform rect, float from, float to)
    {
        rect.AnchorMin = Upright ? rect.AnchorMin with { Y = from } : rect.AnchorMin with { X = from };
        rect.AnchorMax = Upright ? rect.AnchorMax with { Y = to } : rect.AnchorMax with { X = to };
    }

    private float Middle => Place * (1 - HandleShare) + HandleShare / 2;

    private void Follow(PointerEvent e)
    {
        if (HandleShare >= 1) return;
        MoveTo(Math.Clamp((FractionAt(e.Position) + grip - HandleShare / 2) / (1 - HandleShare), 0, 1));
    }

    private float FractionAt(Vector2 point)
    {
        var line = Handle?.Parent?.Rect ?? Rect;
        var local = line.FromWorld(point) / Vector2.Max(line.Size, Vector2.One);
        return Upright ? local.Y : local.X;
    }
}
