/*
 * Keeps one row for an account, language, activity, topic and game, with the best score, the best
 * points and running counts of answers. Write handles a batch in one transaction: a result is
 * admitted and checked, the balance is taken from Points, and Keep adds or merges the row and
 * works out the award. ReadChanged returns rows changed after a given time, both for the reading
 * call and for LearnerData.
 */
using Norvi.Service.Accounts;
using Norvi.Service.Hosting;
using Norvi.Service.Storage;
using static Norvi.shared.models.ReadUserScoresResponse;
using static Norvi.shared.models.WriteUserScoreResponse;

namespace Norvi.Service.Progress;

/// <summary>Keeps the best result of each game, and awards what a new one adds to it.</summary>
internal sealed class ScoreCalls(Database database, Sessions sessions, Points points)
{
    /// <summary>
    /// Limits a single result. As Keep awards only the gain over the best points, it also limits
    /// what one game can bring in total.
    /// </summary>
    private const long MostPoints = 100;

    private static readonly TokenCodes<ReadUserScoresResponseErrorCode> ReadCodes = new(
        ReadUserScoresResponseErrorCode.BadRequest,
        ReadUserScoresResponseErrorCode.UnrecognisedToken,
        ReadUserScoresResponseErrorCode.TokenExpired);

    private static readonly TokenCodes<WriteUserScoreResponseErrorCode> WriteCodes = new(
        WriteUserScoreResponseErrorCode.BadRequest,
        WriteUserScoreResponseErrorCode.UnrecognisedToken,
        WriteUserScoreResponseErrorCode.TokenExpired);

    public void Offer(Api api)
    {
        api.Post<ReadUserScoresRequest, ReadUserScoresResponse>("userScores/read_user_scores", Read);
        api.Post<WriteUserScoreRequest[], WriteUserScoreResponse[]>("userScores/write_user_scores", Write);
    }

    /// <summary>
    /// Strictly later than since, so a row with that very time is not sent again. The counts of
    /// answers are not part of the record.
    /// </summary>
    public ReadUserScoresResponse ReadChanged(long account, DateTime since) => new()
    {
        ScoreRecords =
        [
            .. database.Select(
                $"""
                SELECT language, activity, topic, game, score, points, updated FROM scores
                WHERE account = {account} AND updated > {since}
                """,
                row => new DetailedScoreRecord
                {
                    LanguageEnumCode = row.Number(0),
                    ActivityType = row.Text(1),
                    TopicCode = row.Text(2),
                    GameEnumCode = row.Number(3),
                    BestScore = row.Fraction(4),
                    BestPoints = row.Number(5),
                    LastUpdated = row.Moment(6),
                }),
        ],
    };

    private ReadUserScoresResponse Read(ReadUserScoresRequest request) =>
        sessions.Admit(request.Token, ReadCodes, out var account, out var refusal)
            ? ReadChanged(account, request.last_updated.AsUtc())
            : new ReadUserScoresResponse { ErrorCode = refusal };

    /// <summary>
    /// ToArray makes the lazy Select run inside the transaction. Results are handled in order and
    /// the next one sees the row left by the one before: the same new game sent with 40 and then 70
    /// points is awarded 40 and then 30.
    /// </summary>
    private WriteUserScoreResponse[] Write(WriteUserScoreRequest[] results) =>
        database.InTransaction(() => results.Select(Write).ToArray());

    private WriteUserScoreResponse Write(WriteUserScoreRequest result)
    {
        var reply = new WriteUserScoreResponse
        {
            LanguageEnumCode = result.LanguageEnumCode,
            ActivityType = result.ActivityType,
            TopicCode = result.TopicCode,
            GameEnumCode = result.GameEnumCode,
        };
        // Admit has to come first, since it sets the account that the last branch needs. A failed
        // check affects only this result's reply; the rest of the batch goes on.
        if (!sessions.Admit(result.Token, WriteCodes, out var account, out var refusal)) reply.ErrorCode = refusal;
        else if (!KnownValues.IsLanguage(result.LanguageEnumCode)) reply.ErrorCode = WriteUserScoreResponseErrorCode.InvalidLanguageID;
        else if (!IsPossible(result)) reply.ErrorCode = WriteUserScoreResponseErrorCode.BadRequest;
        else
        {
            // Must precede Keep, which changes the very rows that are summed here.
            reply.PreviousUnRedeemedPoints = points.BalanceOf(account).Total;
            (reply.ErrorCode, reply.PointsAwarded) = Keep(account, result);
        }
        return reply;
    }

    /// <summary>
    /// The limits themselves are allowed, so a score of 0 or 1 and points of 0 or 100 pass.
    /// </summary>
    private static bool IsPossible(WriteUserScoreRequest result) =>
        KnownValues.IsActivity(result.ActivityType) && !string.IsNullOrEmpty(result.TopicCode)
        && result is { Score: >= 0 and <= 1, Points: >= 0 and <= MostPoints };

    /// <summary>
    /// Awards the gain over the best so far, so the awards for a game add up to its stored points.
    /// Results of 60, 50 and 85 points bring 60, 0 and 25, together 85.
    /// </summary>
    private (WriteUserScoreResponseErrorCode Code, long Award) Keep(long account, WriteUserScoreRequest result)
    {
        // The nullable tuple sets a game without a row apart from one whose best is 0 with 0
        // points. With a plain tuple both would look alike, and the first result would never be
        // inserted.
        var best = database.First<(float Score, long Points)?>(
            $"""
            SELECT score, points FROM scores WHERE account = {account} AND language = {result.LanguageEnumCode}
                AND activity = {result.ActivityType} AND topic = {result.TopicCode} AND game = {result.GameEnumCode}
            """,
            row => (row.Fraction(0), row.Number(1)));
        if (best is not { } before)
        {
            // The first result counts in full, even with 0 points. The values must keep the order
            // of the table's columns.
            database.Execute($"""
                INSERT INTO scores
                VALUES({account}, {result.LanguageEnumCode}, {result.ActivityType}, {result.TopicCode}, {result.GameEnumCode},
                    {result.Score}, {result.Points}, {result.CorrectAnswers}, {result.IncorrectAnswers}, {result.SkippedAnswers},
                    {sessions.Now})
                """);
            return (WriteUserScoreResponseErrorCode.SuccessAdded, result.Points);
        }

        // Devices fetch what has changed, so a result that is no better leaves the time as it is.
        var isBetter = result.Score > before.Score || result.Points > before.Points;
        // Score and points are raised independently, so the row may join the bests of two results:
        // 0.9 with 50 points followed by 0.7 with 60 becomes 0.9 with 60, and 10 are awarded. The
        // counts of answers grow with a worse result too, as they cover every accepted try.
        database.Execute($"""
            UPDATE scores SET score = max(score, {result.Score}), points = max(points, {result.Points}),
                correct = correct + {result.CorrectAnswers}, incorrect = incorrect + {result.IncorrectAnswers},
                skipped = skipped + {result.SkippedAnswers}, updated = CASE WHEN {isBetter} THEN {sessions.Now} ELSE updated END
            WHERE account = {account} AND language = {result.LanguageEnumCode}
                AND activity = {result.ActivityType} AND topic = {result.TopicCode} AND game = {result.GameEnumCode}
            """);
        // Points alone decide the code. A higher score with equal points moves the time but is
        // still answered with AlreadyAddedPointsNotGreater and no award.
        return result.Points > before.Points
            ? (WriteUserScoreResponseErrorCode.AlreadyAddedPointsGreater, result.Points - before.Points)
            : (WriteUserScoreResponseErrorCode.AlreadyAddedPointsNotGreater, 0);
    }
}
