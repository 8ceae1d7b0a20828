namespace Norvi.Engine;

/// <summary>What a <see cref="ContentFitter"/> makes of one length.</summary>
public enum ContentFit
{
    Unconstrained,
    Min,
    Preferred,
}

/// <summary>Makes the object as large as its text, picture or group wants to be.</summary>
public sealed class ContentFitter : LayoutFitter
{
    private ContentFit width;
    private ContentFit height;

    public ContentFit Width { get => width; set => Set(ref width, value); }
    public ContentFit Height { get => height; set => Set(ref height, value); }

    public override float? LengthFor(int axis) => (axis == 0 ? width : height) switch
    {
        ContentFit.Min => Layout.Measure(Object, axis).Min,
        ContentFit.Preferred => Layout.Measure(Object, axis).Preferred,
        _ => null,
    };
}
