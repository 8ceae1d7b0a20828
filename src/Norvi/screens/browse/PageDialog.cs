namespace Norvi.app.activities.browse;

/// <summary>One use of the page's dialog panel. It ends when its owner disposes it, when the panel gets another use, or with the page.</summary>
public sealed class PageDialog(Func<PageDialog, bool> isOpen, Action close) : IDisposable
{
    public bool IsOpen => isOpen(this);

    /// <summary>Waits for the work to end in any way, but no longer than the dialog is open. Answers whether it still is.</summary>
    public async Task<bool> StaysOpenUntil(Task work)
    {
        await TaskUtility.WaitUntil(() => work.IsCompleted || !IsOpen);
        return IsOpen;
    }

    public void Dispose()
    {
        if (IsOpen) close();
    }
}
