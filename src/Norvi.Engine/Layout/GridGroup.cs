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

    /// <summary>A last row or column that is not full stands in the middle of the others.</summary>
    public bool CentresLastLine { get; init; }

    public override LayoutLengths Measure(int axis)
    {
        var count = FindMembers().Count;
        if (axis == 1)
        {
            var height = LengthOf(fixedColumns == 0 && fixedRows > 0 ? fixedRows : Fill(count).Rows, 1);
            return new LayoutLengths(height, height, -1);
        }
        if (fixedColumns > 0 || fixedRows > 0)
        {
            var width = LengthOf(fixedColumns > 0 ? fixedColumns : Fill(count).Columns, 0);
            return new LayoutLengths(width, width, -1);
        }
        // Free to wrap: one column will do, a square is best.
        return new LayoutLengths(LengthOf(Math.Min(1, count), 0), LengthOf((int)MathF.Ceiling(MathF.Sqrt(count)), 0), -1);
    }

    public override void Arrange(int axis)
    {
        var children = FindMembers();
        var filled = Fill(children.Count);
        var cells = axis == 0 ? filled.Columns : filled.Rows;
        var spare = RoomAlong(axis) + PaddingAlong(axis) - LengthOf(cells, axis);
        var start = PaddingBefore(axis) + spare * AlignmentAlong(axis);
        var fromEnd = axis == 0
            ? startCorner is GridCorner.UpperRight or GridCorner.LowerRight
            : startCorner is GridCorner.LowerLeft or GridCorner.LowerRight;
        var (length, gap) = axis == 0 ? (cellSize.X, spacing.X) : (cellSize.Y, spacing.Y);
        for (var index = 0; index < children.Count; index++)
        {
            var (outer, inner) = Math.DivRem(index, filled.InLine);
            var isAcrossLines = axis == 0 == columnsFirst;
            float cell = isAcrossLines ? outer : inner;
            if (CentresLastLine && !isAcrossLines) cell += Math.Max(0, cells - (children.Count - outer * filled.InLine)) / 2f;
            if (fromEnd) cell = cells - 1 - cell;
            children[index].Rect.SetInset(axis, start + cell * (length + gap), length);
        }
    }

    internal override bool Controls(int axis) => true;

    /// <summary>Length of so many cells with what lies between and around them.</summary>
    private float LengthOf(int cells, int axis)
    {
        var (length, gap) = axis == 0 ? (cellSize.X, spacing.X) : (cellSize.Y, spacing.Y);
        return PaddingAlong(axis) + cells * length + Math.Max(0, cells - 1) * gap;
    }

    /// <summary>The columns and rows that so many children take up, and how many cells are filled before the next line begins.</summary>
    private (int Columns, int Rows, int InLine) Fill(int count)
    {
        if (count == 0) return (0, 0, 1);
        var columns = fixedColumns > 0 ? fixedColumns : fixedRows > 0 ? Lines(count, fixedRows) : ColumnsThatFit(count);
        if (!columnsFirst) return (Math.Min(columns, count), Lines(count, columns), columns);
        var rows = fixedColumns == 0 && fixedRows > 0 ? fixedRows : Lines(count, columns);
        return (Lines(count, rows), Math.Min(rows, count), rows);
    }

    private int ColumnsThatFit(int count)
    {
        var step = cellSize.X + spacing.X;
        // A width that was computed from a number of cells must hold them in spite of rounding.
        return step > 0 ? (int)Math.Clamp((RoomAlong(0) + spacing.X) / step + 0.001f, 1, count) : count;
    }

    private static int Lines(int count, int inLine) => (count + inLine - 1) / inLine;
}
