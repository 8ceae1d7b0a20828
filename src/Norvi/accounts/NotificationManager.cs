namespace Norvi.app.accounts;

/// <summary>The service's notices to the learner. It hands them out one at a time, oldest first, and reports each one that was read.</summary>
public sealed class NotificationManager
{
    private static readonly PerRun<Running> State = new();

    /// <summary>The service sends a notice again until it has heard that it was read.</summary>
    private readonly HashSet<string> known = [];
    private readonly List<QueryNotificationsItem> waiting = [];

    /// <summary>It was handed out, and stays the next one until it has been read.</summary>
    private QueryNotificationsItem? current;

    public NotificationManager()
    {
        State.Value.Manager = this;
        var events = EventQueue.CreateEventRegistry();
        events.RegisterEventHandler<NotificationReceivedEvent>(received => Keep(received.NotificationItem));
        events.RegisterEventHandler<ViewedNotificationEvent>(_ => MarkAsRead());
        UserDataManager.OnLearnerChanged += Forget;
    }

    public static NotificationManager? Instance => State.Value.Manager;

    /// <summary>Some that came have not been read.</summary>
    public static bool HasNotifications => Instance is { HasIteratedAllNotifications: false };

    public bool HasIteratedAllNotifications => waiting.Count == 0;

    /// <summary>Has the next notice shown, if there is one.</summary>
    public static void GetNotifications() => Instance?.SendNext();

    private void Keep(QueryNotificationsItem notice)
    {
        if (known.Add(notice.Name ?? $"{notice.MessageTitleText}\n{notice.MessageText}")) waiting.Add(notice);
    }

    private void SendNext()
    {
        current ??= waiting.MinBy(notice => notice.AddedDate);
        if (current is not null) EventQueue.SendEvent(new ShowNextNotificationEvent(current));
    }

    private void MarkAsRead()
    {
        if (current is not { } read) return;
        NotificationCalls.UpdateNotificationTimestamp(UserDataManager.GetToken(), read.AddedDate ?? Clock.UtcNow);
        waiting.Remove(read);
        current = null;
        SendNext();
    }

    private void Forget()
    {
        known.Clear();
        waiting.Clear();
        current = null;
    }

    private sealed class Running
    {
        public NotificationManager? Manager { get; set; }
    }
}
