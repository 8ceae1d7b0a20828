using System.Numerics;

namespace Norvi.Engine;

/// <summary>
/// Place and size of an object in its parent, y upwards: anchors are fractions of the parent, offsets are units from them.
/// An object's own space has its origin in its lower left corner; world space is window pixels.
/// </summary>
public sealed class RectTransform
{
    private readonly SceneObject owner;
    private Vector2 anchorMin = new(0.5f, 0.5f);
    private Vector2 anchorMax = new(0.5f, 0.5f);
    private Vector2 offsetMin = new(-50, -50);

    /// <summary>Kept in place of the upper right offset, so that moving an object never changes its size by a rounding error.</summary>
    private Vector2 sizeDelta = new(100, 100);
    private Vector2 pivot = new(0.5f, 0.5f);
    private Vector2 scale = Vector2.One;
    private float rotation;
    private Vector2 size;
    private Matrix3x2 toParent;
    private Matrix3x2 toWorld;

    /// <summary>A known size has known sizes above as far as it depends on them, so that invalidating may stop at the first unknown one.</summary>
    private bool sizeKnown;

    /// <summary>The same for the matrices, which also need the own size.</summary>
    private bool placeKnown;

    internal RectTransform(SceneObject owner) => this.owner = owner;

    public SceneObject Object => owner;

    public Vector2 AnchorMin { get => anchorMin; set => Change(value, anchorMax, offsetMin, sizeDelta); }
    public Vector2 AnchorMax { get => anchorMax; set => Change(anchorMin, value, offsetMin, sizeDelta); }
    public Vector2 OffsetMin { get => offsetMin; set => Change(anchorMin, anchorMax, value, OffsetMax - value); }
    public Vector2 OffsetMax { get => offsetMin + sizeDelta; set => Change(anchorMin, anchorMax, offsetMin, value - offsetMin); }

    /// <summary>The point of the object, as a fraction of its size, that it scales and turns about, and that <see cref="Position"/> places.</summary>
    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }

    public Vector2 Scale { get => scale; set => Set(ref scale, value); }

    internal LayoutNode Node { get; } = new();

    /// <summary>Degrees, anticlockwise.</summary>
    public float Rotation
    {
        get => rotation;
        set
        {
            if (rotation == value) return;
            rotation = value;
            Repaint();
            ForgetPlace();
        }
    }

    /// <summary>Both anchors at once, for an object of fixed size. Keeps the offsets.</summary>
    public Vector2 Anchor
    {
        set => Change(value, value, offsetMin, sizeDelta);
    }

    /// <summary>Where the pivot lies, seen from the same point between the anchors.</summary>
    public Vector2 Position
    {
        get => offsetMin + pivot * sizeDelta;
        set => Change(anchorMin, anchorMax, value - pivot * sizeDelta, sizeDelta);
    }

    /// <summary>What the object is larger than the room between its anchors; its size when both anchors are one point. Keeps the pivot in place.</summary>
    public Vector2 SizeDelta
    {
        get => sizeDelta;
        set => Change(anchorMin, anchorMax, offsetMin - (value - sizeDelta) * pivot, value);
    }

    /// <summary>The size in units, as it is now.</summary>
    public Vector2 Size
    {
        get
        {
            KnowSize();
            return size;
        }
    }

    public float Width => Size.X;
    public float Height => Size.Y;

    /// <summary>The object's rectangle in the space of its parent, before scale and rotation.</summary>
    public Rect InParent
    {
        get
        {
            KnowSize();
            return new Rect(ParentSize * anchorMin + offsetMin, size);
        }
    }

    /// <summary>From the object's own space to its parent's.</summary>
    public Matrix3x2 ToParent
    {
        get
        {
            KnowPlace();
            return toParent;
        }
    }

    /// <summary>From the object's own space to window pixels.</summary>
    public Matrix3x2 ToWorld
    {
        get
        {
            KnowPlace();
            return toWorld;
        }
    }

    /// <summary>Where the pivot lies, in window pixels. Setting it moves the object there, whatever its parents do to it.</summary>
    public Vector2 WorldPosition
    {
        get => Vector2.Transform(pivot * Size, ToWorld);
        set
        {
            // Below a parent that is scaled to nothing, every place is the same.
            if (owner.Parent is not { } parent || !Matrix3x2.Invert(parent.Rect.ToWorld, out var toParentSpace)) return;
            Position += Vector2.Transform(value, toParentSpace) - Vector2.Transform(pivot * Size, ToParent);
        }
    }

    /// <summary>The upright rectangle around the object, in window pixels.</summary>
    public Rect WorldRect
    {
        get
        {
            KnowPlace();
            var a = Vector2.Transform(Vector2.Zero, toWorld);
            var b = Vector2.Transform(new Vector2(size.X, 0), toWorld);
            var c = Vector2.Transform(new Vector2(0, size.Y), toWorld);
            var d = Vector2.Transform(size, toWorld);
            var low = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d));
            return new Rect(low, Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)) - low);
        }
    }

    private Vector2 ParentSize => owner.Parent is { } parent ? parent.Rect.Size : Vector2.Zero;

    /// <summary>Fills the parent, less the given margins.</summary>
    public void Stretch(float left = 0, float right = 0, float top = 0, float bottom = 0)
    {
        Change(Vector2.Zero, Vector2.One, new Vector2(left, bottom), new Vector2(-right - left, -top - bottom));
    }

    /// <summary>Gives the object a fixed size at a point of its parent; the same point of the object lies there, moved by <paramref name="position"/>.</summary>
    public void Place(Vector2 anchor, Vector2 newSize, Vector2 position = default)
    {
        Pivot = anchor;
        Change(anchor, anchor, position - newSize * anchor, newSize);
    }

    /// <summary>Places one axis (0 across, 1 upwards) of the rectangle from the parent's left or top edge, as layout groups do.</summary>
    public void SetInset(int axis, float fromStart, float length)
    {
        var edge = axis == 0 ? 0f : 1f;
        var min = axis == 0 ? fromStart : -fromStart - length;
        Change(With(anchorMin, axis, edge), With(anchorMax, axis, edge), With(offsetMin, axis, min), With(sizeDelta, axis, length));
    }

    /// <summary>Sets the length along one axis and keeps anchors and pivot where they are.</summary>
    public void SetLength(int axis, float length)
    {
        var room = axis == 0 ? ParentSize.X * (anchorMax.X - anchorMin.X) : ParentSize.Y * (anchorMax.Y - anchorMin.Y);
        SizeDelta = With(SizeDelta, axis, length - room);
    }

    /// <summary>A point in window pixels, seen from the object's own lower left corner.</summary>
    public Vector2 FromWorld(Vector2 point) =>
        Matrix3x2.Invert(ToWorld, out var inverse) ? Vector2.Transform(point, inverse) : new Vector2(float.NaN);

    /// <summary>Whether the point, in window pixels, lies on the object.</summary>
    public bool ContainsWorld(Vector2 point)
    {
        var local = FromWorld(point);
        return new Rect(Vector2.Zero, size).Contains(local);
    }

    internal void SetRoot(Vector2 units, float pixelsPerUnit)
    {
        Pivot = Vector2.Zero;
        Scale = new Vector2(pixelsPerUnit);
        Change(Vector2.Zero, Vector2.Zero, Vector2.Zero, units);
    }

    /// <summary>The parent is another one, or the object becomes active: whatever was known of it may be wrong.</summary>
    internal void Reset()
    {
        Repaint();
        ForgetSize();
        ForgetPlace();
        if (owner.ActiveInHierarchy) Layout.NoteResized(this);
    }

    private void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        Repaint();
        ForgetPlace();
    }

    private void Change(Vector2 newAnchorMin, Vector2 newAnchorMax, Vector2 newOffsetMin, Vector2 newSizeDelta)
    {
        var resized = newSizeDelta != sizeDelta || newAnchorMax - newAnchorMin != anchorMax - anchorMin;
        if (!resized && newOffsetMin == offsetMin && newAnchorMin == anchorMin) return;
        anchorMin = newAnchorMin;
        anchorMax = newAnchorMax;
        offsetMin = newOffsetMin;
        sizeDelta = newSizeDelta;
        Repaint();
        if (resized) ForgetSize();
        ForgetPlace();
    }

    private void Repaint()
    {
        if (owner.ActiveInHierarchy) Scene.NoteChange();
    }

    /// <summary>Forgets the size, here and wherever below it depends on this one, and has the layout look whether it changed.</summary>
    private void ForgetSize()
    {
        if (!sizeKnown) return;
        sizeKnown = false;
        Layout.NoteResized(this);
        foreach (var child in owner.Children.Items)
        {
            if (child.Rect.anchorMin != child.Rect.anchorMax) child.Rect.ForgetSize();
        }
    }

    private void ForgetPlace()
    {
        if (!placeKnown) return;
        placeKnown = false;
        foreach (var child in owner.Children.Items) child.Rect.ForgetPlace();
    }

    private void KnowSize()
    {
        if (sizeKnown) return;
        size = sizeDelta;
        if (anchorMin != anchorMax) size += ParentSize * (anchorMax - anchorMin);
        sizeKnown = true;
    }

    private void KnowPlace()
    {
        if (placeKnown) return;
        KnowSize();
        var parent = owner.Parent?.Rect;
        parent?.KnowPlace();
        var pivotInParent = ParentSize * anchorMin + offsetMin + pivot * size;
        toParent = Matrix3x2.CreateTranslation(-pivot * size) * Matrix3x2.CreateScale(scale);
        if (rotation != 0) toParent *= Matrix3x2.CreateRotation(rotation * MathF.PI / 180);
        toParent *= Matrix3x2.CreateTranslation(pivotInParent);
        toWorld = parent is null ? toParent : toParent * parent.toWorld;
        placeKnown = true;
    }

    private static Vector2 With(Vector2 vector, int axis, float value) => axis == 0 ? vector with { X = value } : vector with { Y = value };
}
