using Norvi.Engine;

namespace Norvi.Tests.Engine;

/// <summary>Takes the same area at every width, as a long text does, but to the unit.</summary>
internal sealed class WrappingText : Component, ILayoutElement
{
    public float Area { get; set; }

    /// <summary>How often the layout has asked.</summary>
    public int Asked { get; private set; }

    public int LayoutPriority => 0;

    public LayoutLengths Measure(int axis)
    {
        Asked++;
        return axis == 0 ? new(0, Area, -1) : new(0, Area / Rect.Width, -1);
    }
}
