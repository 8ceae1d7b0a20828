/*
 * Shows a modal with one text field and returns the typed path as the result of a task. Ask queues
 * the dialog, waits until it is shown, moves the focus to the field and then awaits the answer.
 * The modal's panel is built in CreateNewModal, which loads the parts before it lays them out.
 * Accept and Remove both try to set the answer, and the first of them wins.
 */
namespace Norvi.app.activities.debug;

/// <summary>Asks for the path of a file, where the system has no dialog for that.</summary>
public sealed class PathDialog : Modal, IModalUI, IModalConstructor
{
    private const int LongestPath = 4096;

    /// <summary>
    /// Continuations run asynchronously, so whoever awaits Ask does not go on inside Accept before
    /// the dialog is dismissed.
    /// </summary>
    private readonly TaskCompletionSource<string?> answer = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly string title;
    private readonly string acceptText;
    private ModalPanel panel = null!;
    private MenuEditableTextBox pathField = null!;

    private PathDialog(string title, string acceptText) => (this.title, this.acceptText, ModalUI) = (title, acceptText, this);

    public IGameObjectContext GameObjectContext { get; } = GameObjectUtils.CreateContext();

    /// <returns>Null when it is cancelled, or ends with the screen.</returns>
    public static async Task<string?> Ask(string title, string acceptText)
    {
        var dialog = new PathDialog(title, acceptText);
        var shown = ModalManager.AddModalRequest(dialog);
        await shown.WhenEnded();
        // The field is assigned in LoadAllPrefabs, so a request that failed or was cancelled must
        // return before it is touched.
        if (!shown.IsCompletedSuccessfully) return null;
        if (dialog.pathField.Alive) Focus.Current = dialog.pathField.TextField.Object;
        return await dialog.answer.Task;
    }

    public Modal CreateNewModal()
    {
        LoadAllPrefabs();
        LayoutPrefabs();
        return this;
    }

    public void LoadAllPrefabs()
    {
        panel = GameObjectContext.CreatePrefab<ModalPanel>(DialogTemplates.StandardPath);
        panel.SetText(title, "Type or paste the path of the file.", Language.British_English);
        panel.SetIconFull(ModalManager.GetSpriteFromAtlas(eModalIcon.Book));
        panel.SetButtonAText(acceptText);
        panel.SetButtonBText("Cancel");
        panel.EnableButtons(buttonA: true, buttonB: true, buttonC: false);
        panel.ButtonA.Clicked += Accept;
        panel.ButtonB.Clicked += ModalManager.CurrentModalDismiss;
        pathField = GameObjectContext.CreatePrefab<MenuEditableTextBox>(MenuTemplates.EditableTextPath);
        (pathField.Object.Name, pathField.CharacterLimit) = (nameof(pathField), LongestPath);
        pathField.TextField.Submitted += _ => Accept();
    }

    public void LayoutPrefabs()
    {
        ModalManager.Attach(panel);
        panel.ContentPanel.ActiveSelf = true;
        pathField.Object.InEnglish().SetParent(panel.ContentPanel);
    }

    public bool HasCloseButton() => true;

    /// <summary>
    /// The null counts only when Accept has set no path. It also ends the wait in Ask when the
    /// dialog goes without an answer.
    /// </summary>
    public override void Remove()
    {
        GameObjectContext.Dispose();
        answer.TrySetResult(null);
    }

    /// <summary>
    /// The path is set before the dismissal, because Remove would otherwise answer null first. "
    /// /a/take7.xml " gives "/a/take7.xml"; blanks alone set nothing and end like a cancel.
    /// </summary>
    private void Accept()
    {
        if (pathField.Text.Trim() is { Length: > 0 } path) answer.TrySetResult(path);
        ModalManager.CurrentModalDismiss();
    }
}
