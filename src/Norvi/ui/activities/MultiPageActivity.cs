namespace Norvi.app.activities;

/// <summary>The base of a screen that shows one of several pages, and reminds the learner of what belongs to the page.</summary>
public abstract class MultiPageActivity<T, U> : Activity<T, U>
    where T : class, IActivityLayout
    where U : class, IActivityUI<T>
{
    private Task? reminder;

    protected ActivityPage.ePage currentPage;

    protected abstract IEnumerable<ActivityPage.ePage>? GetLegalPages();

    protected bool IsLegalPage(ActivityPage.ePage page) => GetLegalPages()?.Contains(page) ?? false;

    protected void ChangePage(ActivityPage.ePage page) => ChangePageAsync(page).RunWithoutAwait();

    /// <summary>Builds the screen for the page; a page of another screen changes nothing.</summary>
    protected async Task ChangePageAsync(ActivityPage.ePage page)
    {
        if (IsRemoved || !IsLegalPage(page)) return;
        SystemManager.Instance.SelectionManager.ResetSelection();
        currentPage = page;
        ActivityLayout.Initialise(page);
        await RefreshComponentsAsync(fullLoad: true);
    }

    protected override Task AfterRefresh()
    {
        // Outside the refresh: a switch waits for that under the loading overlay, and the reminder for the end of the overlay.
        if (reminder is not null) StopTaskRoutine(reminder);
        reminder = RunTask(ShowReminder);
        return base.AfterRefresh();
    }

    private async Task ShowReminder(CancellationToken token)
    {
        await TaskUtility.WaitUntil(() => token.IsCancellationRequested || !LayoutManager.IsLoading);
        if (!token.IsCancellationRequested) await UserDataManager.DisplayNextReminderForPage(currentPage);
    }
}
