namespace Norvi.shared.models;

/// <summary>Who a line of a score report is about.</summary>
public class UserScoresIdentifier
{
    public Guid Identifier { get; set; }
    public string? Name { get; set; }
    public string? Region { get; set; }
    public string? Group { get; set; }
}

/// <summary>All best results of one learner.</summary>
public class UsersDetailedScoreRecord
{
    public Guid UserIdentifier { get; set; }

    /// <summary>A sequence, despite the name.</summary>
    public IEnumerable<DetailedScoreRecord>? ScoreRecord { get; set; }
}

/// <summary>One best result with its learner.</summary>
public class UserScoresDetailedRecord
{
    public UserScoresIdentifier? Identifier { get; set; }
    public DetailedScoreRecord? Record { get; set; }
}

/// <summary>The points of one topic, all games together.</summary>
public class ScoreRecord
{
    public long LanguageEnumCode { get; set; }
    public string? TopicCode { get; set; }
    public long TotalPoints { get; set; }
    public DateTime LastUpdated { get; set; }
}

/// <summary>The points of one learner, topic by topic.</summary>
public class UserScores
{
    public Guid UserIdentifier { get; set; }
    public string? Username { get; set; }
    public string? Region { get; set; }
    public string? Group { get; set; }
    public IEnumerable<ScoreRecord>? ScoreRecords { get; set; }
}

/// <summary>The points that a game result earned.</summary>
public class UserScoresAwardResponse
{
    /// <summary>Spelt unlike its namesake in <see cref="WriteUserScoreResponse"/>.</summary>
    public long PreviousUnredeemedPoints { get; set; }

    public long PointsAwarded { get; set; }
    public bool Success { get; set; }
}

/// <summary>Asks for the scores of an organisation's learners, or of some of them.</summary>
public class ReadUserScoresForOrganisationRequest
{
    public string? EntityURN { get; set; }
    public virtual string? Region { get; set; }
    public virtual string? Group { get; set; }
    public virtual string? Username { get; set; }

    public virtual bool FilterByUsername => !string.IsNullOrEmpty(Username);

    /// <summary>A user name goes before region and group.</summary>
    public virtual bool FilterByRegion => !string.IsNullOrEmpty(Region) && string.IsNullOrEmpty(Username);

    public virtual bool FilterByGroup => !string.IsNullOrEmpty(Group) && string.IsNullOrEmpty(Username);
}

/// <summary>The scores of an organisation's learners in the form that the report chose.</summary>
public class ReadUserScoresForOrganisationResponse<T>
{
    public ReadUserScoresErrorCode ErrorCode { get; set; }
    public IEnumerable<T>? Users { get; set; }
}

/// <summary>How reading an organisation's scores ended.</summary>
public enum ReadUserScoresErrorCode
{
    Success = 0,
    BadRequest = 1,
    NoSuchEntity = 2,
    NoSuchRegion = 3,
    NoSuchGroup = 4,
    SystemException = 5,
    NoSuchUser = 6,
}

/// <summary>The scores of all learners who take part in a promotion.</summary>
public class GetUserScoresInPromotionResponse
{
    public UsersDetailedScoreRecord[]? UserScores { get; set; }
    public GetUserScoresErrorCode ErrorCode { get; set; }

    public enum GetUserScoresErrorCode
    {
        Success = 0,
        BadRequest = 1,
        SystemException = 2,
    }
}
