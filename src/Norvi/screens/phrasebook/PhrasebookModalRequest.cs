namespace Norvi.app.activities.browse;

/// <summary>What the phrase book is opened with.</summary>
/// <param name="Layout">The state to show.</param>
/// <param name="OnDismiss">Told when the dialog has closed itself.</param>
public sealed record PhrasebookModalRequest(PhrasebookModalLayout Layout, Action? OnDismiss) : IModalConstructor
{
    public Modal CreateNewModal() => new PhrasebookModal(this);
}
