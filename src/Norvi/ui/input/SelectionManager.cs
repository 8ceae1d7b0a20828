namespace Norvi.app.ui;

/// <summary>Remembers which of the screen's fields has the keyboard's focus.</summary>
public sealed class SelectionManager
{
    private const int None = -1;

    /// <summary>The screen's buttons and text fields that take the focus, in the order in which they started.</summary>
    public List<SceneObject> SelectableFields { get; } = [];

    /// <summary>Place in <see cref="SelectableFields"/>, or -1.</summary>
    public int mCurrentSelectableIndex { get; set; } = None;

    public bool KeyboardShowing { get; set; } = true;

    /// <summary>The screen is being removed or built: what loses the focus now is to get it back.</summary>
    public bool RefreshingLayout { get; set; }

    public void ResetSelection() => UpdateSelection(None);

    public void UpdateSelection(int index) => mCurrentSelectableIndex = index;
}
