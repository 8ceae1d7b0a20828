namespace Norvi.shared.models;

/// <summary>Body of "userAchievements/read_user_achievement_stats_all".</summary>
public class ReadUserAchievementStats_Request
{
    public Guid? Token { get; set; }
}

/// <summary>Body of "userAchievements/read_user_achievement_stats_language".</summary>
public class ReadUserAchievementStats_Language_Request
{
    public Guid? Token { get; set; }
    public long LanguageEnumCode { get; set; }
}

/// <summary>Body of "userAchievements/read_user_achievement_stats_timestamp": only languages changed after a time.</summary>
public class ReadUserAchievementStats_TimeStamp_Request
{
    public Guid? Token { get; set; }
    public DateTime UpdateTime { get; set; }
}

/// <summary>Asks for the statistics of one language if they changed after a time.</summary>
public class ReadUserAchievementStats_Language_TimeStamp_Request
{
    public Guid? Token { get; set; }
    public long LanguageEnumCode { get; set; }
    public DateTime UpdateTime { get; set; }
}

/// <summary>The statistics of one language, as all three reads answer them.</summary>
public class ReadUserAchievementStatsResponse
{
    public long LanguageEnumCode { get; set; }

    /// <summary>The language's statistics as JSON.</summary>
    public string? SerializedJSON { get; set; }

    public DateTime UpdateTime { get; set; }
    public ReadUserAchievementStatsErrorCode ErrorCode { get; set; }

    public enum ReadUserAchievementStatsErrorCode
    {
        Success = 0,
        NoneFound = 1,
        BadRequest = 2,
        UnrecognisedToken = 3,
        TokenExpired = 4,
        InvalidLanguageID = 5,
        SystemException = 6,
    }
}
