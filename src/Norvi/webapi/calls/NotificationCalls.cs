using Norvi.util.webapi.controllers;
using static Norvi.shared.models.QueryNotificationsResponse;

namespace Norvi.api;

/// <summary>Fetches the service's messages for the learner, and reports how far they were read.</summary>
public static class NotificationCalls
{
    /// <param name="lastTime">Not sent: the service keeps that time itself.</param>
    public static void GetNotifications(Guid token, long sourceLanguage, DateTime lastTime)
    {
        var learner = UserDataManager.GetIdentifier();
        GenericAPI.Send<QueryNotificationsRequest, QueryNotificationsResponse>(
            new QueryNotificationsRequest { Token = token, LanguageEnumCode = sourceLanguage },
            "notification/query_notifications",
            reply =>
            {
                // What comes after its learner has left is not for the next one.
                if (reply is null || learner != UserDataManager.GetIdentifier()) return;
                if (reply.ErrorCode == QueryNotificationsErrorCode.Success)
                {
                    Complete(reply);
                    foreach (var item in reply.Notifications) EventQueue.SendEvent(new NotificationReceivedEvent(item));
                }
                EventQueue.SendEvent(new AllNotificationsReceivedEvent());
            });
    }

    /// <param name="timestamp">When the message that was just read had been added.</param>
    public static void UpdateNotificationTimestamp(Guid token, DateTime timestamp) =>
        GenericAPI.Send<UpdateNotificationLastReadTimeRequest, UpdateNotificationLastReadTimeResponse>(
            new UpdateNotificationLastReadTimeRequest { Token = token, LastReadDate = timestamp },
            "notification/update_notification_last_read_time",
            static _ => { });

    /// <summary>
    /// Gives messages without a date that of their arrival, and takes away links that lead elsewhere than to the web. The date is sent
    /// back once the message was read, and only a date in UTC can be sent.
    /// </summary>
    internal static void Complete(QueryNotificationsResponse messages)
    {
        messages.Notifications = [.. messages.Notifications.OfType<QueryNotificationsItem>()];
        foreach (var item in messages.Notifications)
        {
            item.AddedDate = (item.AddedDate ?? WebRequestController.TimeProvider.UtcNow).AsUtc();
            item.IsActionURL &= WebAddress.OrNull(item.ActionURL) is not null;
        }
    }
}
