using Norvi.app.activities;

namespace Norvi.app.user;

/// <summary>Reminds the learner of what the application can do. There are no reminders so far.</summary>
public sealed class ReminderService
{
    public Task DisplayNextReminderForPage(ActivityPage.ePage page) => Task.CompletedTask;

    public void PromptReview() { }
}
