using System.Numerics;
using static Norvi.app.ui.ResolutionSettings;

namespace Norvi.app.ui;

/// <summary>Makes the cards of a game as large as fit, in as many columns as suit their number and the screen.</summary>
public sealed class DynamicEasyGameGrid : Component
{
    /// <summary>The share of its room that the grid takes.</summary>
    private const float Filled = 0.8f;

    private int numberOfColumns = 1;
    private int numberOfRows = 1;
    private float numberOfChildren = 4;
    private bool autoSizeGrid = true;
    private float spacingValue = 0.1f;

    /// <summary>The room for the grid; the parent's unless another is set.</summary>
    public RectTransform? Room { get; set; }

    /// <summary>Height of the room that something below the grid needs.</summary>
    public float ReservedHeight { get; set; }

    public void SetChildCount(int count) => numberOfChildren = count;

    public void SetColumns(int columns) => numberOfColumns = columns;

    /// <summary>Whether the columns follow from the number of cards.</summary>
    public void SetAutoSize(bool autoSize) => autoSizeGrid = autoSize;

    /// <param name="proportion">Of a card's length.</param>
    public void SetSpacing(float proportion) => spacingValue = proportion;

    internal static (int Columns, int Rows) ShapeFor(int cards, SimpleOrientation orientation, int columns)
    {
        var (longer, shorter) = cards switch
        {
            1 => (1, 1),
            2 => (2, 1),
            3 when orientation == SimpleOrientation.Landscape => (3, 1),
            3 or 4 => (2, 2),
            5 or 6 => (3, 2),
            7 or 8 or 9 => (3, 3),
            10 or 11 => (4, 3),
            _ => (0, 0),
        };
        if (longer == 0) return (columns, 1);
        return orientation == SimpleOrientation.Landscape ? (longer, shorter) : (shorter, longer);
    }

    protected override void OnUpdate()
    {
        if ((Room ?? Object.Parent?.Rect) is not { } room || Get<GridGroup>() is not { } grid) return;
        if (autoSizeGrid) (numberOfColumns, numberOfRows) = ShapeFor((int)numberOfChildren, DeviceClassManager.CurrentOrientation, numberOfColumns);
        var (width, height) = (Filled * room.Width, Filled * (room.Height - ReservedHeight));
        var cell = Math.Min(width / Math.Max(1, numberOfColumns), height / Math.Max(1, numberOfRows));
        if (cell <= 0) return;
        (grid.FixedColumns, grid.Padding, grid.CellSize, grid.Spacing) = (numberOfColumns, default, new Vector2(cell), new Vector2(cell * spacingValue));
        if (Get<LayoutElement>() is { } place) KeepPlace(place, cell);
    }

    /// <summary>While cards move about, the grid is off, and nothing else would hold its room.</summary>
    private void KeepPlace(LayoutElement place, float cell)
    {
        (place.PreferredWidth, place.PreferredHeight) = (Length(numberOfColumns), Length(numberOfRows));

        float Length(int cells) => cell * (cells + (cells - 1) * spacingValue);
    }
}
