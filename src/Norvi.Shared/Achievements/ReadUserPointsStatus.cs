namespace Norvi.shared.models;

/// <summary>Body of "userAchievements/read_user_points_status".</summary>
public class ReadUserPointsStatusRequest
{
    public Guid? Token { get; set; }
}

/// <summary>Reply of "userAchievements/read_user_points_status"; the balance is the sum of both unredeemed counts.</summary>
public class ReadUserPointsStatusResponse
{
    public long UnRedeemedAchievementPoints { get; set; }
    public long UnRedeemedZIRBPoints { get; set; }
    public long RedeemedAchievementPoints { get; set; }
    public long RedeemedZIRBPoints { get; set; }
    public ReadUserPointsStatusErrorCode ErrorCode { get; set; }

    /// <summary>The one result code whose success is not 0.</summary>
    public enum ReadUserPointsStatusErrorCode
    {
        BadRequest = 0,
        UnrecognisedToken = 1,
        TokenExpired = 2,
        UserHasNoPointsTable = 3,
        SystemException = 4,
        Success = 5,
    }
}
