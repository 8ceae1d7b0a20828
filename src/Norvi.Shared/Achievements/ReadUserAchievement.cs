/*
 * Carries the question for a learner's achievements and two shapes of answer entry, one for a
 * single language and one for all languages. Each entry brings its own result code, since no type
 * here wraps the list.
 */
namespace Norvi.shared.models;

/// <summary>Body of "userAchievements/read_user_achievements" and, with language 0, "…/read_all_user_achievements".</summary>
public class ReadUserAchievementRequest
{
    public Guid? Token { get; set; }
    public long LanguageEnumCode { get; set; }
}

/// <summary>One achievement of the language that was asked for.</summary>
public class ReadUserAchievementResponse
{
    public long AchievementEnumCode { get; set; }

    /// <summary>The achievement was reached.</summary>
    public bool Redeemed { get; set; }

    /// <summary>
    /// Not nullable, so an entry without a time holds 0001-01-01; read it together with Redeemed.
    /// </summary>
    public DateTime RedeemedTime { get; set; }
    public long NumRedeemedPoints { get; set; }
    public ReadUserAchievementErrorCode ErrorCode { get; set; }

    public enum ReadUserAchievementErrorCode
    {
        /// <summary>
        /// Zero is also the default, so an entry whose code was never set reads as a success.
        /// </summary>
        Success = 0,
        BadRequest = 1,
        UnrecognisedToken = 2,
        TokenExpired = 3,
        InvalidLanguageID = 4,
        NoneFound = 5,
        SystemException = 6,
    }
}

/// <summary>One achievement of any language.</summary>
public class ReadAllUserAchievementResponse
{
    public long AchievementEnumCode { get; set; }

    /// <summary>The achievement was reached.</summary>
    public bool Redeemed { get; set; }

    public DateTime RedeemedTime { get; set; }
    public long NumRedeemedPoints { get; set; }
    /// <summary>
    /// Needed per entry because the request sends 0 here and so cannot tell the languages apart.
    /// </summary>
    public long LanguageEnumCode { get; set; }
    public ReadAllUserAchievementErrorCode ErrorCode { get; set; }

    /// <summary>
    /// Numbered like ReadUserAchievementErrorCode but a separate type; the statistics codes differ,
    /// with 1 meaning NoneFound there and BadRequest here.
    /// </summary>
    public enum ReadAllUserAchievementErrorCode
    {
        Success = 0,
        BadRequest = 1,
        UnrecognisedToken = 2,
        TokenExpired = 3,
        InvalidLanguageID = 4,
        NoneFound = 5,
        SystemException = 6,
    }
}
