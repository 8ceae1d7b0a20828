namespace Norvi.app.activities;

/// <summary>What several kinds of screens do alike.</summary>
public static class SharedBehaviour
{
    /// <summary>For screens that fit another class of device by a new layout, without being built anew.</summary>
    public static async Task ReInitUIAfterRefresh<T, U>(Activity<T, U> activity)
        where T : class, IActivityLayout
        where U : class, IActivityUI<T>
    {
        await activity.ActivityUI.ReInitOnLayoutChange(activity.ActivityUIContext);
        if (ModalManager.IsDisplayingModal) await DynamicUIManager.UpdateUIElements(full: true);
    }
}
