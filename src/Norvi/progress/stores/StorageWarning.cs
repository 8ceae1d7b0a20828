using static Norvi.app.ui.localization.GUIDictionaryKeys;

namespace Norvi.app.user;

/// <summary>
/// Tells the learner, once a run and wherever that is, that a file can't be written: what is done from now on may be gone at the next
/// start. Whatever the learner does goes on meanwhile.
/// </summary>
internal sealed class StorageWarning
{
    private bool isDue;
    private bool isRead;

    public void Give()
    {
        if (isDue) return;
        isDue = true;
        ShowUntilRead().RunWithoutAwait();
    }

    /// <summary>Files are written at the end of a game too, when the next screen is about to end all dialogs.</summary>
    private async Task ShowUntilRead()
    {
        while (!isRead)
        {
            await TaskUtility.WaitUntil(() => ActivityManager.CurrentActivity is not (null or SplashActivity) && !ActivityManager.IsSwitching);
            var screen = ActivityManager.CurrentActivity;
            await ModalManager.SendNotificationModalRequest(
                PhraseKey_StorageErrorTitle, PhraseKey_StorageErrorDescription, true, () => isRead = true, eModalIcon.Exclamation).WhenEnded();
            await TaskUtility.WaitUntil(() => isRead || ActivityManager.CurrentActivity != screen);
        }
    }
}
