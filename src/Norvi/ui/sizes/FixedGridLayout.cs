/*
 * Recomputes the spacing, padding and cell size of the GridGroup on its object at each update, so
 * the cells follow the rect when its size changes. SetGridLayout only stores the two counts, and
 * until it has been given counts other than zero, the update does nothing.
 */
using System.Numerics;

namespace Norvi.app.ui;

/// <summary>Fills its object with a fixed number of cells, the longer way along the longer side.</summary>
public sealed class FixedGridLayout : Component
{
    private int mLarger;
    private int mSmaller;

    public float mSpacingFactor { get; set; } = 1;
    public float mPaddingFactor { get; set; } = 1;

    public void SetGridLayout(int zColumns, int zRows) => (mLarger, mSmaller) = (Math.Max(zColumns, zRows), Math.Min(zColumns, zRows));

    /// <summary>
    /// Padding on both sides and the gaps between cells come off before dividing: a width of 320
    /// with 3 columns, spacing 10 and padding 15 leaves 270, so 90 for each cell.
    /// </summary>
    internal static Vector2 CellSize(Vector2 size, int columns, int rows, float spacing, float padding) => new(
        (size.X - (2 * padding + (columns - 1) * spacing)) / columns,
        (size.Y - (2 * padding + (rows - 1) * spacing)) / rows);

    protected override void OnUpdate()
    {
        if (mLarger == 0 || mSmaller == 0 || Get<GridGroup>() is not { } grid) return;
        var length = DynamicLayoutIntData.GetValue(DynamicLayoutIntData.Preset.Button_Layout_Spacing).GetValue();
        var spacing = MathF.Round(mSpacingFactor * length);
        var padding = MathF.Round(mPaddingFactor * length);
        (grid.Spacing, grid.Padding) = (new Vector2(spacing), new Padding(padding));
        var size = Rect.Size;
        if (size.X <= 0 || size.Y <= 0) return;
        // A square counts as not wider than high, so its larger count goes to the rows.
        var (columns, rows) = size.X > size.Y ? (mLarger, mSmaller) : (mSmaller, mLarger);
        // The cells fit exactly, whatever rounding makes of them.
        (grid.FixedColumns, grid.CellSize) = (columns, CellSize(size, columns, rows, spacing, padding));
    }
}
