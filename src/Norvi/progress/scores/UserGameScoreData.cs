namespace Norvi.app.user;

/// <summary>
/// What is kept of a game: the best score ever reached, and the answers that the service has not counted yet. The zero value stands
/// for a game that was never played.
/// </summary>
public readonly record struct UserGameScoreData : IScoreSheet
{
    public UserGameScoreData(IScoreSheet sheet)
    {
        LastUpdated = Clock.UtcNow;
        CorrectAnswers = sheet.CorrectAnswers;
        IncorrectAnswers = sheet.IncorrectAnswers;
        SkippedAnswers = sheet.SkippedAnswers;
        Score = sheet.Score;
    }

    public DateTime LastUpdated { get; init => field = value.AsUtc(); }
    public int CorrectAnswers { get; init; }
    public int IncorrectAnswers { get; init; }
    public int SkippedAnswers { get; init; }

    /// <summary>A fraction from 0 to 1.</summary>
    public float Score { get; init; }

    public static UserGameScoreData operator +(UserGameScoreData stored, UserGameScoreData added) => new()
    {
        LastUpdated = stored.LastUpdated > added.LastUpdated ? stored.LastUpdated : added.LastUpdated,
        CorrectAnswers = stored.CorrectAnswers + added.CorrectAnswers,
        IncorrectAnswers = stored.IncorrectAnswers + added.IncorrectAnswers,
        SkippedAnswers = stored.SkippedAnswers + added.SkippedAnswers,
        Score = Math.Max(stored.Score, added.Score),
    };

    /// <summary>Takes off the answers that the service has counted. Those given since they were sent stay.</summary>
    public UserGameScoreData ResetCounters(UserGameScoreData sent) => this with
    {
        CorrectAnswers = Math.Max(0, CorrectAnswers - sent.CorrectAnswers),
        IncorrectAnswers = Math.Max(0, IncorrectAnswers - sent.IncorrectAnswers),
        SkippedAnswers = Math.Max(0, SkippedAnswers - sent.SkippedAnswers),
    };
}
