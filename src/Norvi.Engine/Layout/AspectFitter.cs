using System.Numerics;

namespace Norvi.Engine;

/// <summary>What an <see cref="AspectFitter"/> goes by.</summary>
public enum AspectMode
{
    None,
    WidthControlsHeight,
    HeightControlsWidth,

    /// <summary>As large as the parent can hold.</summary>
    FitInParent,

    /// <summary>As small as covers the whole parent.</summary>
    EnvelopeParent,
}

/// <summary>Keeps the object's width a fixed multiple of its height.</summary>
public sealed class AspectFitter : LayoutFitter, ILayoutElement
{
    private AspectMode mode;
    private float ratio = 1;
    private float measuredHeight;

    public AspectMode Mode { get => mode; set => Set(ref mode, value); }

    /// <summary>Width divided by height.</summary>
    public float Ratio { get => ratio; set => Set(ref ratio, Math.Clamp(value, 0.001f, 1000)); }

    public override float? LengthFor(int axis) => mode switch
    {
        AspectMode.WidthControlsHeight when axis == 1 => Rect.Width / ratio,
        AspectMode.HeightControlsWidth when axis == 0 => Rect.Height * ratio,
        AspectMode.FitInParent or AspectMode.EnvelopeParent => axis == 0 ? SizeInParent().X : SizeInParent().Y,
        _ => null,
    };

    public int LayoutPriority => 1;

    /// <summary>What a group that sets the object's length is told.</summary>
    public LayoutLengths Measure(int axis)
    {
        if (axis == 0) measuredHeight = Rect.Height;
        var follows = axis == 0 ? mode == AspectMode.HeightControlsWidth : mode == AspectMode.WidthControlsHeight;
        return new LayoutLengths(-1, follows ? LengthFor(axis) ?? -1 : -1, -1);
    }

    public override void Arrange(int axis)
    {
        base.Arrange(axis);
        if (axis == 0 || mode == AspectMode.WidthControlsHeight) return;
        // Where heights decide, the right width is known only now: what follows from it is done in another round.
        base.Arrange(0);
        if (mode == AspectMode.HeightControlsWidth && measuredHeight != Rect.Height && IsSetByParent(0)) Layout.MarkDirty(Object);
    }

    private Vector2 SizeInParent()
    {
        var room = Object.Parent?.Rect.Size ?? Vector2.Zero;
        var widthDecides = room.X < room.Y * ratio == (mode == AspectMode.FitInParent);
        return widthDecides ? new Vector2(room.X, room.X / ratio) : new Vector2(room.Y * ratio, room.Y);
    }
}
