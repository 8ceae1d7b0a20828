namespace Norvi.app.accounts;

/// <summary>The service's notices to the learner. So far there are none.</summary>
public static class NotificationManager
{
    /// <summary>Some that came have not been shown.</summary>
    public static bool HasNotifications => false;
}
