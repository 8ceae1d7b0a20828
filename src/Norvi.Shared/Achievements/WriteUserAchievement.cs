namespace Norvi.shared.models;

/// <summary>One reached achievement in the array that is the body of "userAchievements/write_user_achievements".</summary>
public class WriteUserAchievementRequest
{
    public Guid? Token { get; set; }
    public long AchievementEnumCode { get; set; }
    public long LanguageEnumCode { get; set; }
}

/// <summary>What one achievement earned, in the reply array of "userAchievements/write_user_achievements".</summary>
public class WriteUserAchievementResponse
{
    public long AchievementEnumCode { get; set; }
    public long PreviousUnRedeemedPoints { get; set; }
    public long PointsAwarded { get; set; }
    public WriteUserAchievementErrorCode ErrorCode { get; set; }

    public enum WriteUserAchievementErrorCode
    {
        SuccessAdded = 0,
        AlreadyAdded = 1,
        BadRequest = 2,
        UnrecognisedToken = 3,
        TokenExpired = 4,
        InvalidLanguageID = 5,
        InvalidAchievementID = 6,
        SystemException = 7,
    }
}

/// <summary>The points that an achievement earned.</summary>
public class AchievementAwardResponse
{
    /// <summary>Spelt unlike its namesake in <see cref="WriteUserAchievementResponse"/>.</summary>
    public long PreviousUnredeemedPoints { get; set; }

    public long PointsAwarded { get; set; }
    public bool Success { get; set; }
}
