using System.Numerics;

namespace Norvi.Engine;

/// <summary>What the layout remembers of one object.</summary>
internal sealed class LayoutNode
{
    private MeasuredLengths width;
    private MeasuredLengths height;

    /// <summary>Waits in the queue because something about it has changed.</summary>
    public bool IsDirty { get; set; }

    /// <summary>Waits in the queue because its size may have changed.</summary>
    public bool IsResized { get; set; }

    /// <summary>The size that its contents were last arranged for.</summary>
    public Vector2 ArrangedSize { get; set; } = new(float.NaN);

    /// <summary>The size that its components last heard of.</summary>
    public Vector2 ToldSize { get; set; } = new(float.NaN);

    /// <summary>The passes in which its width and its height were arranged last.</summary>
    public int WidthPass { get; set; }
    public int HeightPass { get; set; }

    /// <summary>Lengths along one axis, good for one arrangement.</summary>
    public ref MeasuredLengths Measured(int axis) => ref axis == 0 ? ref width : ref height;

    internal struct MeasuredLengths
    {
        public int Measuring;
        public LayoutLengths Lengths;
    }
}
