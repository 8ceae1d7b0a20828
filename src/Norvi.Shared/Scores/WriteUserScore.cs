namespace Norvi.shared.models;

/// <summary>One game result in the array that is the body of "userScores/write_user_scores".</summary>
public class WriteUserScoreRequest
{
    public Guid? Token { get; set; }
    public long LanguageEnumCode { get; set; }
    public string? ActivityType { get; set; }
    public string? TopicCode { get; set; }
    public long GameEnumCode { get; set; }

    /// <summary>A fraction from 0 to 1.</summary>
    public float Score { get; set; }

    public long Points { get; set; }
    public int CorrectAnswers { get; set; }
    public int IncorrectAnswers { get; set; }
    public int SkippedAnswers { get; set; }

    /// <summary>Left unset by the application.</summary>
    public DateTime LastUpdated { get; set; }
}

/// <summary>What became of one game result, in the reply array of "userScores/write_user_scores".</summary>
public class WriteUserScoreResponse
{
    public long LanguageEnumCode { get; set; }
    public string? ActivityType { get; set; }
    public string? TopicCode { get; set; }
    public long GameEnumCode { get; set; }
    public long PreviousUnRedeemedPoints { get; set; }
    public long PointsAwarded { get; set; }
    public WriteUserScoreResponseErrorCode ErrorCode { get; set; }

    public enum WriteUserScoreResponseErrorCode
    {
        SuccessAdded = 0,
        BadRequest = 1,
        UnrecognisedToken = 2,
        TokenExpired = 3,
        AlreadyAddedPointsGreater = 4,
        AlreadyAddedPointsNotGreater = 5,
        InvalidLanguageID = 6,
        SystemException = 7,
    }
}
