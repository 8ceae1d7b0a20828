using static Norvi.shared.models.ReadUserScoresResponse;

namespace Norvi.shared.models;

/// <summary>Body of "userScores/read_user_scores".</summary>
public class ReadUserScoresRequest
{
    public Guid? Token { get; set; }
    public Guid? Identifier { get; set; }

    /// <summary>Only scores changed after this time are wanted; unset for all.</summary>
    public DateTime last_updated { get; set; }
}

/// <summary>Reply of "userScores/read_user_scores": the best result of each game.</summary>
public class ReadUserScoresResponse
{
    /// <summary>Empty when the reply lacks it: nothing new.</summary>
    public DetailedScoreRecord[] ScoreRecords { get; set; } = [];

    public ReadUserScoresResponseErrorCode ErrorCode { get; set; }

    public enum ReadUserScoresResponseErrorCode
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

/// <summary>The best result of one game in one topic and language.</summary>
public class DetailedScoreRecord
{
    public long LanguageEnumCode { get; set; }
    public string? ActivityType { get; set; }
    public string? TopicCode { get; set; }
    public long GameEnumCode { get; set; }

    /// <summary>A fraction from 0 to 1.</summary>
    public float BestScore { get; set; }

    public long BestPoints { get; set; }
    public DateTime LastUpdated { get; set; }
}

/// <summary>Judges the result code of reading scores: having none is a success too.</summary>
public static class UserScoresUtility
{
    public static bool IsSuccess(this ReadUserScoresResponseErrorCode code) =>
        code is ReadUserScoresResponseErrorCode.Success or ReadUserScoresResponseErrorCode.NoneFound;
}
