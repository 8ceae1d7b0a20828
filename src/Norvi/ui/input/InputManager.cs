namespace Norvi.app.ui;

/// <summary>Turns keys into events for the screens, and moves the focus between the fields of the present screen or dialog.</summary>
public sealed class InputManager
{
    private readonly SelectionManager selection;
    private InputData mCachedInputData;

    public InputManager(SelectionManager selection)
    {
        this.selection = selection;
        Focus.TabMoves = false;
    }

    private static ModalPanel? Dialog => LayoutManager.CoreLayout?.GetModal();

    /// <summary>To be called once a frame.</summary>
    public void Update()
    {
        var input = InputData.Read();
        var isBack = mCachedInputData.Back && !input.Back;
        if (Dialog is null && WebViewPanel.Current is { } page)
        {
            // Its one button has the focus, and nothing beneath it hears the keys.
            if (isBack) page.Close();
            mCachedInputData = input;
            return;
        }
        if (LayoutManager.IsLoading)
        {
            // A key that is let go while a screen loads was not meant for the new one.
            mCachedInputData = default;
            return;
        }
        if (isBack) EventQueue.SendEvent(new SystemBackButtonEvent());
        if (input.NextItem && Dialog is null) EventQueue.SendEvent(new NextItemEvent());
        if (input.PreviousItem && Dialog is null) EventQueue.SendEvent(new PreviousItemEvent());
        if (input.NextField || input.PrevField) MoveFocus(backwards: input.PrevField);
        selection.Follow(Focus.Current);
        if (input.SubmitForm && Dialog is null) EventQueue.SendEvent(new SubmitFormEvent());
        mCachedInputData = input;
    }

    /// <summary>To the next field or the one before, and from the last to the first. Without a focus, to the first or the last.</summary>
    private static void MoveFocus(bool backwards)
    {
        var fields = FindFields();
        if (fields.Count == 0) return;
        var present = Focus.Current is { } current ? fields.IndexOf(current) : -1;
        var next = backwards ? (present < 0 ? fields.Count : present) - 1 : present + 1;
        // The only field of a dialog may have had the focus unseen, and shows it when it gets it anew.
        if (fields.Count == 1 && !Focus.IsVisible) Focus.Current = null;
        Focus.Current = fields[(next + fields.Count) % fields.Count];
    }

    /// <summary>Those of the dialog, if there is one; else all but those of the navigation bar.</summary>
    private static List<SceneObject> FindFields() => Dialog is { } dialog
        ? [.. Focus.Order.Where(field => field.IsBelow(dialog.Object))]
        : [.. Focus.Order.Where(field => field.FindUp<ToolBarPanel>() is null)];
}
