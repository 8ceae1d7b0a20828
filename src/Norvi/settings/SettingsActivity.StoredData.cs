using static Norvi.app.ui.localization.GUIDictionaryKeys;

namespace Norvi.app.activities.settings;

// What the application keeps on this device: how much it is, and its deletion, which runs to its end also when the screen is left.
public sealed partial class SettingsActivity
{
    /// <summary>In megabytes.</summary>
    public static double GetInstalledContentSize() => CacheManager.CacheSize / 1024.0 / 1024.0;

    /// <summary>Deletes the files of every learner on this device, and signs out.</summary>
    public void ClearUserData()
    {
        ShowLoading(true);
        DeleteUserDataRoutine().RunWithoutAwait();
    }

    /// <summary>Never fails: sizes that can't be measured stay as they were.</summary>
    private async Task RefreshCacheSizes(SettingsLayout layout)
    {
        try
        {
            var userData = await LocalDataHelper.CalculateLocalDataSize(Guid.Empty);
            layout.UpdateCacheSizes(userData, await RootServices.BackgroundActions.Add(() => CacheManager.CacheSize));
            ActivityUI.UpdateCacheSizeButtons(layout);
        }
        catch (Exception fault)
        {
            Log.Exception(fault, "measuring the stored data");
        }
    }

    private void ShowClearInstalledContentModal()
    {
        var message = new TranslatableWrapper(PhraseKey_ClearInstalledContentDescription.Translate(ActivityLayout.InstalledContentSizeMB));
        ModalManager.SendOKCancelModalRequest(PhraseKey_ClearInstalledContent, message, ClearInstalledContent, null, modalIcon: null);
    }

    private void ClearInstalledContent()
    {
        ShowLoading(true);
        DeleteContentRoutine().RunWithoutAwait();
    }

    private async Task DeleteContentRoutine()
    {
        var deletion = RootServices.Scheduler.Run(LocalDataHelper.ClearInstalledContent());
        await deletion.WhenEnded();
        await RefreshCacheSizes(ActivityLayout);
        // A deletion that broke off has taken some of the topics too.
        TopicManager.ClearDownloadedTopics();
        await TopicManager.LoadCoreData(forceReload: false);
        await Refresh.WhenEnded();
        if (!IsRemoved && !isSigningOut) ShowLoading(false);
        if (deletion.Exception is not { } fault) return;
        Log.Exception(fault, "deleting the installed content");
        Tell(SettingsNotices.Failure);
    }

    /// <summary>Files that are half gone are no ground for a session either.</summary>
    private async Task DeleteUserDataRoutine()
    {
        try
        {
            await RootServices.Scheduler.Run(LocalDataHelper.ClearUserData());
        }
        finally
        {
            AfterUserDataCleared(storeEmail: false);
        }
    }
}
