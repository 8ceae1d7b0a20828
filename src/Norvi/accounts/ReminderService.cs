using Norvi.app.activities;
using Norvi.util;

namespace Norvi.app.user;

/// <summary>Reminds the learner of what the application can do. There are no reminders so far.</summary>
public sealed class ReminderService
{
    /// <summary>The application's page in its store, where it can be rated.</summary>
    public static string GetReviewAppUrl()
    {
        var settings = ServiceSettings.Current;
        return $"https://{settings.StoreHost}/store/apps/details?id={Uri.EscapeDataString(settings.PackageIdentifier)}&hl=en_GB";
    }

    public Task DisplayNextReminderForPage(ActivityPage.ePage page) => Task.CompletedTask;

    public void PromptReview() { }
}
