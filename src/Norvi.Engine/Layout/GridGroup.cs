using System.Numerics;

namespace Norvi.Engine;

/// <summary>The corner that a grid is filled from.</summary>
public enum GridCorner
{
    UpperLeft,
    UpperRight,
    LowerLeft,
    LowerRight,
}

/// <summary>Puts the children into cells of one size, row by row or column by column.</summary>
public sealed class GridGroup : LayoutGroup
{
    private Vector2 cellSize = new(100, 100);
    private Vector2 spacing;
    private GridCorner startCorner;
    private bool columnsFirst;
    private int fixedColumns;
    private int fixedRows;

    public Vector2 CellSize { get => cellSize; set => Set(ref cellSize, value); }

    public Vector2 Spacing { get => spacing; set => Set(ref spacing, value); }

    public GridCorner StartCorner { get => startCorner; set => Set(ref startCorner, value); }

    /// <summary>Fills a column before it begins the next one; else rows.</summary>
    public bool ColumnsFirst { get => columnsFirst; set => Set(ref columnsFirst, value); }

    /// <summary>Number of columns, or 0 for as many as fit.</summary>
    public int FixedColumns { get => fixedColumns; set => Set(ref fixedColumns, value); }

    /// <summary>Number of rows, or 0 for as many as are needed. Counts only without <see cref="FixedColumns"/>.</summary>
    public int FixedRows { get => fixedRows; set => Set(ref fixedRows, value); }

    public override LayoutLengths Measure(int axis)
    {
        var count = FindMembers().Count;
        if (axis == 1)
        {
            var height = LengthOf(RowsFor(count, ColumnsFor(count)), 1);
            return new LayoutLengths(height, height, -1);
        }
        if (fixedColumns > 0 || fixedRows > 0)
        {
            var width = LengthOf(ColumnsFor(count), 0);
            return new LayoutLengths(width, width, -1);
        }
        // Free to wrap: one column will do, a square is best.
        return new LayoutLengths(LengthOf(Math.Min(1, count), 0), LengthOf((int)MathF.Ceiling(MathF.Sqrt(count)), 0), -1);
    }

    public override void Arrange(int axis)
    {
        var children = FindMembers();
        if (children.Count == 0) return;
        var columns = ColumnsFor(children.Count);
        var rows = RowsFor(children.Count, columns);
        var usedColumns = Math.Min(columns, children.Count);
        var cells = axis == 0 ? usedColumns : rows;
        var spare = RoomAlong(axis) + PaddingAlong(axis) - LengthOf(cells, axis);
        var start = PaddingBefore(axis) + spare * AlignmentAlong(axis);
        var fromEnd = axis == 0
            ? startCorner is GridCorner.UpperRight or GridCorner.LowerRight
            : startCorner is GridCorner.LowerLeft or GridCorner.LowerRight;
        for (var index = 0; index < children.Count; index++)
        {
            var (column, row) = columnsFirst ? (index / rows, index % rows) : (index % columns, index / columns);
            var cell = axis == 0 ? column : row;
            if (fromEnd) cell = cells - 1 - cell;
            children[index].Rect.SetInset(axis, start + cell * (Along(cellSize, axis) + Along(spacing, axis)), Along(cellSize, axis));
        }
    }

    internal override bool Controls(int axis) => true;

    private static float Along(Vector2 vector, int axis) => axis == 0 ? vector.X : vector.Y;

    /// <summary>Length of so many cells with what lies between and around them.</summary>
    private float LengthOf(int cells, int axis) =>
        PaddingAlong(axis) + cells * Along(cellSize, axis) + Math.Max(0, cells - 1) * Along(spacing, axis);

    private int ColumnsFor(int count)
    {
        if (fixedColumns > 0) return fixedColumns;
        if (fixedRows > 0) return Math.Max(1, (count + fixedRows - 1) / fixedRows);
        var step = cellSize.X + spacing.X;
        // A width computed as so many cells must hold them in spite of rounding.
        return step > 0 ? (int)Math.Clamp((RoomAlong(0) + spacing.X + 0.001f) / step, 1, Math.Max(1, count)) : Math.Max(1, count);
    }

    private int RowsFor(int count, int columns) => (count + columns - 1) / columns;
}
