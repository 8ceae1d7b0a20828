using System.Numerics;
using Preset = Norvi.app.ui.DynamicLayoutIntData.Preset;

namespace Norvi.app.ui;

/// <summary>Shares the width of the grid on its object out among as many columns as fit.</summary>
public sealed class DynamicGridLayout : DynamicUIElement
{
    private const float MostSpacing = 500;

    /// <summary>Room that a child takes, in lengths of the preset.</summary>
    public float minSpacing { get; set; } = 1.7f;

    /// <summary>Shows the children of the first row only.</summary>
    public bool fitOneRow { get; set; }

    /// <summary>Columns that there are even for fewer children, as long as they fit.</summary>
    public int fewestColumns { get; set; } = 1;

    public int ColumnCount { get; private set; }

    public void SetPreset(Preset preset) => m_Preset = preset;

    protected override void UpdateUI()
    {
        if (Get<GridGroup>() is not { } grid) return;
        var width = Rect.Width;
        if (!float.IsFinite(width))
        {
            (grid.Spacing, grid.Padding, grid.CellSize) = (default, default, default);
            foreach (var child in Object.Children) child.ActiveSelf = false;
            return;
        }

        var cellHeight = 5 * DynamicTextStyleData.GetModifier() + minSpacing * GetDynamicValue();
        var children = Object.Children.Count(child => fitOneRow || child.ActiveSelf);
        ColumnCount = ColumnsFor(width, cellHeight, children == 0 ? 0 : Math.Max(children, fewestColumns));
        var cellWidth = ColumnCount == 0 ? 0 : width / ColumnCount;
        var spacing = Math.Clamp(MathF.Round((width - cellWidth * ColumnCount) / (ColumnCount + 1)), 0, MostSpacing);
        (grid.Spacing, grid.Padding, grid.CellSize) = (new Vector2(spacing), new Padding(spacing), new Vector2(cellWidth, cellHeight));
        if (!fitOneRow) return;
        for (var index = 0; index < Object.Children.Count; index++) Object.Children[index].ActiveSelf = index < ColumnCount;
    }

    internal static int ColumnsFor(float width, float cell, int children) =>
        children == 0 ? 0 : Math.Clamp((int)MathF.Round(width / cell), 1, children);
}
