namespace Norvi.app.ui;

/// <summary>Puts the children of its object side by side, or below each other while there is no room for that.</summary>
/// <param name="spacing">Room between two children.</param>
/// <param name="isTooNarrow">Asked in each frame, with the object.</param>
public sealed class RowOrColumn(float spacing, Func<SceneObject, bool> isTooNarrow) : Component
{
    private readonly HorizontalGroup row = new() { Spacing = spacing, ExpandHeight = true };
    private readonly VerticalGroup column = new() { Spacing = spacing, ExpandWidth = true, Enabled = false };

    protected override void OnCreate()
    {
        Object.Components.Add(row);
        Object.Components.Add(column);
    }

    protected override void OnLateUpdate()
    {
        column.Enabled = isTooNarrow(Object);
        row.Enabled = !column.Enabled;
    }
}
