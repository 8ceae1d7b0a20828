namespace Norvi.app.ui;

/// <summary>Keeps the children of the group on its object in the middle: what is wider than the column becomes their margin.</summary>
public sealed class CentredColumn : Component
{
    public float Width { get; init; } = 600;

    /// <summary>On each side, however narrow the object is.</summary>
    public float LeastMargin { get; init; } = 28;

    protected override void OnEnable() => OnRectChanged();

    protected override void OnRectChanged()
    {
        if (Get<LayoutGroup>() is not { } group) return;
        var margin = Math.Max(LeastMargin, (Rect.Width - Width) / 2);
        group.Padding = group.Padding with { Left = margin, Right = margin };
    }
}
