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
public sealed class AspectFitter : LayoutFitter
{
    private AspectMode mode;
    private float ratio = 1;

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

    public override void Arrange(int axis)
    {
        base.Arrange(axis);
        // Where heights decide, the width comes out only now; the layout does the contents again if it is another one.
        if (axis == 1 && mode != AspectMode.WidthControlsHeight) base.Arrange(0);
    }

    private Vector2 SizeInParent()
    {
        var room = Object.Parent?.Rect.Size ?? Vector2.Zero;
        var widthDecides = room.X < room.Y * ratio == (mode == AspectMode.FitInParent);
        return widthDecides ? new Vector2(room.X, room.X / ratio) : new Vector2(room.Y * ratio, room.Y);
    }
}
