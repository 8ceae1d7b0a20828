namespace Norvi.app.ui;

/// <summary>Remembers which field of the screen has the focus, and gives it back when the screen was laid out anew.</summary>
public sealed class SelectionManager
{
    private const int None = -1;

    private static readonly PerRun<SelectionManager> State = new(() => new SelectionManager());

    private SelectionManager() =>
        EventQueue.CreateEventRegistry().RegisterEventHandler<DynamicUIUpdatedEvent>(_ => GiveFocusBack());

    /// <summary>The one of this run, whichever root it has started with.</summary>
    public static SelectionManager Current => State.Value;

    /// <summary>The screen's buttons and text boxes that take the focus, in the order in which they came. Cleared before the screen is laid out.</summary>
    public List<SceneObject> SelectableFields { get; } = [];

    /// <summary>Place of the focused field in that list, or -1.</summary>
    public int mCurrentSelectableIndex { get; private set; } = None;

    /// <summary>Whether the screen is being removed or built, when a lost focus means nothing.</summary>
    public bool RefreshingLayout { get; set; }

    /// <summary>For fields to call whenever they are enabled. Answers the field's place in the list.</summary>
    public int Register(SceneObject field)
    {
        var known = SelectableFields.IndexOf(field);
        if (known >= 0) return known;
        SelectableFields.Add(field);
        return SelectableFields.Count - 1;
    }

    public void ResetSelection() => mCurrentSelectableIndex = None;

    public void UpdateSelection(int index) => mCurrentSelectableIndex = index;

    /// <summary>Notes the object that has the focus now. What is no field of the screen changes nothing.</summary>
    internal void Follow(SceneObject? selected)
    {
        if (selected is null)
        {
            if (!RefreshingLayout) ResetSelection();
            return;
        }
        var index = IndexOf(selected);
        if (index >= 0) mCurrentSelectableIndex = index;
    }

    /// <summary>The part of a text box that is written in lies inside the box.</summary>
    private int IndexOf(SceneObject selected) => SelectableFields.IndexOf(selected.FindUp<MenuEditableTextBox>()?.Object ?? selected);

    private void GiveFocusBack()
    {
        if (mCurrentSelectableIndex < 0 || mCurrentSelectableIndex >= SelectableFields.Count) return;
        // A dialog that is refreshed keeps the keys.
        if (LayoutManager.CoreLayout?.GetModal() is not null) return;
        // So does a switch or a picture: the field is only one that Tab has passed on the way there.
        if (Focus.Current is { } current && IndexOf(current) < 0) return;
        if (SelectableFields[mCurrentSelectableIndex].Find<Selectable>() is { } field) Focus.Current = field.Object;
    }
}
