namespace Norvi.shared.models;

/// <summary>Body of "notification/update_notification_last_read_time".</summary>
public class UpdateNotificationLastReadTimeRequest
{
    public Guid? Token { get; set; }

    /// <summary>When the message that was just read had been added.</summary>
    public DateTime LastReadDate { get; set; }
}

/// <summary>Reply of "notification/update_notification_last_read_time".</summary>
public class UpdateNotificationLastReadTimeResponse
{
    public UpdateNotificationLastReadTimeResponseErrorCode ErrorCode { get; set; }

    public enum UpdateNotificationLastReadTimeResponseErrorCode
    {
        Success = 0,
        BadRequest = 1,
        TokenNotFound = 2,
        SystemException = 3,
    }
}
