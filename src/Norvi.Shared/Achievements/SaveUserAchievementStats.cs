namespace Norvi.shared.models;

/// <summary>One language in the array that is the body of "userAchievements/save_user_achievement_stats_multiple".</summary>
public class SaveUserAchievementStatsRequest
{
    public Guid? Token { get; set; }
    public long LanguageEnumCode { get; set; }

    /// <summary>The language's statistics as JSON.</summary>
    public string? SerializedJSON { get; set; }
}

/// <summary>Reply of "userAchievements/save_user_achievement_stats_multiple", one for the whole array.</summary>
public class SaveUserAchievementStatsResponse
{
    public DateTime UpdateTime { get; set; }
    public SaveUserAchievementStatsErrorCode ErrorCode { get; set; }

    public enum SaveUserAchievementStatsErrorCode
    {
        SuccessAdded = 0,
        SuccessUpdated = 1,
        BadRequest = 2,
        UnrecognisedToken = 3,
        TokenExpired = 4,
        InvalidLanguageID = 5,
        SystemException = 6,
    }
}
