namespace Norvi.app.events.api;

/// <summary>The service has sent a message for the learner.</summary>
public sealed class NotificationReceivedEvent(QueryNotificationsItem notificationItem) : QueuedEvent
{
    public QueryNotificationsItem NotificationItem { get; } = notificationItem;

    public override string ToString() => "[NotificationReceivedEvent]";
}

/// <summary>All messages of the service's answer have been told.</summary>
public sealed class AllNotificationsReceivedEvent : QueuedEvent
{
    public override string ToString() => "[AllNotificationsReceivedEvent]";
}

/// <summary>This message is to be shown now.</summary>
public sealed class ShowNextNotificationEvent(QueryNotificationsItem? notification) : QueuedEvent
{
    public QueryNotificationsItem? Notification { get; } = notification;

    public override string ToString() => "[ShowNextNotificationEvent]";
}

/// <summary>The learner has dismissed the message that was shown.</summary>
public sealed class ViewedNotificationEvent : QueuedEvent
{
    public override string ToString() => "[ViewedNotificationEvent]";
}
