namespace Norvi.app.ui;

/// <summary>
/// Shows dialogs, one at a time in the order in which they were asked for. Meanwhile the screen beneath can't be used. A switch
/// to another screen ends them all.
/// </summary>
public static partial class ModalManager
{
    private static readonly PerRun<Queue> State = new();

    public static bool IsDisplayingModal => State.Value.Current is not null;

    /// <summary>Shared by all dialogs: the second half of a double click must not answer one that nobody has read.</summary>
    internal static ButtonThrottleToken Presses => State.Value.Presses;

    /// <summary>Whether the back key may close the present dialog.</summary>
    public static bool CurrentModalHasCloseButton() => State.Value.Current?.ModalUI.HasCloseButton() ?? false;

    /// <summary>
    /// Puts a dialog at the end of the queue. The task ends when it is on the screen and laid out, not when it is answered; it
    /// fails when the dialog can't be made.
    /// </summary>
    /// <exception cref="OperationCanceledException">Another screen came before the dialog's turn.</exception>
    public static async Task<Modal> AddModalRequest(IModalConstructor constructor)
    {
        var request = new ModalRequest(constructor, new TaskCompletionSource<Modal?>());
        State.Value.Requests.Enqueue(request);
        ProcessQueue();
        var modal = await request.Completion.Task;
        // Callers that waited in vain go on when their screen has gone, and not in the middle of its end.
        await Frame.Next;
        if (modal is null) throw new OperationCanceledException("The screen that wanted this dialog has gone.");
        await DynamicUIManager.UpdateUIElements(full: true);
        return modal;
    }

    /// <summary>Ends the present dialog, as if it had never been answered, and shows the next one.</summary>
    public static void CurrentModalDismiss()
    {
        if (!State.Value.KeepsCurrent) Dismiss();
    }

    /// <summary>For the owner of a dialog that may have gone by now: another one stays.</summary>
    public static void DismissIfCurrent(Modal modal)
    {
        if (State.Value.Current == modal) Dismiss();
    }

    /// <summary>Ends the present dialog and forgets those that wait.</summary>
    public static void ClearAll()
    {
        var forgotten = State.Value.Requests.ToArray();
        State.Value.Requests.Clear();
        Dismiss();
        foreach (var request in forgotten) request.Completion.SetResult(null);
    }

    /// <summary>The picture of an icon; that of <see cref="eModalIcon.Exclamation"/> for a number without one. Null when it is missing.</summary>
    public static Sprite? GetSpriteFromAtlas(eModalIcon zModalIcon) => SpriteAssets.UIAssets?.Find(zModalIcon switch
    {
        eModalIcon.Book => "UIAtlas/Book",
        eModalIcon.LanguageGlobe => "UIAtlas/Language-Globe",
        eModalIcon.NorviAccount => "UIAtlas/Norvi-Account",
        eModalIcon.ZoboHappy => "UIAtlas/ZoboHappy",
        _ => "UIAtlas/Exclamation",
    });

    /// <summary>
    /// Ends a dialog with its answer. Callbacks used to close their dialog themselves; the one that shows by then is another, so
    /// inside the callback <see cref="CurrentModalDismiss"/> does nothing.
    /// </summary>
    internal static void Answer(ModalDismissCallback? callback)
    {
        Dismiss();
        if (callback is null) return;
        var state = State.Value;
        var outer = state.KeepsCurrent;
        state.KeepsCurrent = true;
        Guard.Run(() => callback(), "the answer to a dialog");
        state.KeepsCurrent = outer;
    }

    /// <summary>Puts a dialog's panel above everything. It stays there when the screen beneath changes its widgets.</summary>
    public static void Attach(ModalPanel panel)
    {
        if (LayoutManager.CoreLayout?.GetParentForPanel(CorePanelLayout.ePanel.ModalLayer) is { } layer) panel.Object.SetParent(layer);
    }

    private static void Dismiss()
    {
        var state = State.Value;
        if (state.Current is { } ended)
        {
            state.Current = null;
            Guard.Run(ended.Remove, "the end of a dialog");
            LayoutManager.CoreLayout?.EnableActivityCanvasLayout(true);
        }
        ProcessQueue();
    }

    private static void ProcessQueue()
    {
        var state = State.Value;
        while (state.Current is null && !state.IsBuilding && state.Requests.TryDequeue(out var request))
        {
            LayoutManager.CoreLayout?.EnableActivityCanvasLayout(false);
            try
            {
                state.IsBuilding = true;
                state.Current = request.Constructor.CreateNewModal();
            }
            catch (Exception fault)
            {
                LayoutManager.CoreLayout?.EnableActivityCanvasLayout(true);
                request.Completion.SetException(fault);
            }
            finally
            {
                state.IsBuilding = false;
            }
            if (state.Current is { } made) request.Completion.SetResult(made);
        }
    }

    private sealed record ModalRequest(IModalConstructor Constructor, TaskCompletionSource<Modal?> Completion);

    private sealed class Queue
    {
        public Queue<ModalRequest> Requests { get; } = [];
        public Modal? Current { get; set; }
        public bool IsBuilding { get; set; }
        public ButtonThrottleToken Presses { get; } = new();

        /// <summary>Whether the callback of a dialog that has gone is running.</summary>
        public bool KeepsCurrent { get; set; }
    }
}
