namespace Norvi.Engine;

/// <summary>Minimum, preferred and flexible length along one axis.</summary>
public readonly record struct LayoutLengths(float Min, float Preferred, float Flexible)
{
    public static readonly LayoutLengths None = new(0, 0, 0);
}

/// <summary>
/// A component that says how much room its object wants: a text, a picture, a layout group. Where an object has several,
/// the highest <see cref="LayoutPriority"/> wins for each value that it gives (not negative), and the largest among equals.
/// </summary>
public interface ILayoutElement
{
    int LayoutPriority { get; }

    /// <summary>Lengths along the axis (0 across, 1 upwards). Heights are asked after widths are set.</summary>
    LayoutLengths Measure(int axis);
}

/// <summary>A component that places its object's children along one axis, or sets its own object's length.</summary>
public interface ILayoutController
{
    void Arrange(int axis);
}
