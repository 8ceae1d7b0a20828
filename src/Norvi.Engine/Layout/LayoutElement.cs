namespace Norvi.Engine;

/// <summary>Lengths that an object wants, given by hand; they win over those of its text, picture or group. Negative ones are not given.</summary>
public sealed class LayoutElement : LayoutBehaviour, ILayoutElement
{
    private float minWidth = -1;
    private float minHeight = -1;
    private float preferredWidth = -1;
    private float preferredHeight = -1;
    private float flexibleWidth = -1;
    private float flexibleHeight = -1;
    private bool ignore;
    private int layoutPriority = 1;

    public float MinWidth { get => minWidth; set => Set(ref minWidth, value); }
    public float MinHeight { get => minHeight; set => Set(ref minHeight, value); }
    public float PreferredWidth { get => preferredWidth; set => Set(ref preferredWidth, value); }
    public float PreferredHeight { get => preferredHeight; set => Set(ref preferredHeight, value); }

    /// <summary>The object's share of the room that is left once everybody has the preferred length.</summary>
    public float FlexibleWidth { get => flexibleWidth; set => Set(ref flexibleWidth, value); }
    public float FlexibleHeight { get => flexibleHeight; set => Set(ref flexibleHeight, value); }

    /// <summary>Groups neither place the object nor keep room for it.</summary>
    public bool Ignore { get => ignore; set => Set(ref ignore, value); }

    public int LayoutPriority { get => layoutPriority; set => Set(ref layoutPriority, value); }

    public LayoutLengths Measure(int axis) => axis == 0
        ? new LayoutLengths(minWidth, preferredWidth, flexibleWidth)
        : new LayoutLengths(minHeight, preferredHeight, flexibleHeight);
}
