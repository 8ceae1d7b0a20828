/*
 * Works out a learner's points from the achievements and scores tables whenever they are asked
 * for. No balance is stored, so a change to those rows shows in the next sum. Read serves the
 * status call after the token check, and AchievementCalls and ScoreCalls use BalanceOf for the
 * balance before a new award.
 */
using Norvi.Service.Accounts;
using Norvi.Service.Hosting;
using Norvi.Service.Storage;
using static Norvi.shared.models.ReadUserPointsStatusResponse;

namespace Norvi.Service.Progress;

/// <summary>What a learner has earned, by where it comes from. This service pays nothing out.</summary>
internal readonly record struct PointsBalance(long OfAchievements, long OfGames)
{
    public long Total => OfAchievements + OfGames;
}

/// <summary>Adds up the learners' points.</summary>
internal sealed class Points(Database database, Sessions sessions)
{
    private static readonly TokenCodes<ReadUserPointsStatusErrorCode> Codes = new(
        ReadUserPointsStatusErrorCode.BadRequest,
        ReadUserPointsStatusErrorCode.UnrecognisedToken,
        ReadUserPointsStatusErrorCode.TokenExpired);

    public void Offer(Api api) =>
        api.Post<ReadUserPointsStatusRequest, ReadUserPointsStatusResponse>("userAchievements/read_user_points_status", Read);

    /// <summary>
    /// SQL gives null for a sum over no rows, which coalesce turns into 0 for a new learner. Three
    /// achievements of 10 points and two games with 80 and 45 give 30 and 125, a Total of 155.
    /// </summary>
    public PointsBalance BalanceOf(long account) => new(
        database.Number($"SELECT coalesce(sum(points), 0) FROM achievements WHERE account = {account}"),
        database.Number($"SELECT coalesce(sum(points), 0) FROM scores WHERE account = {account}"));

    private ReadUserPointsStatusResponse Read(ReadUserPointsStatusRequest request)
    {
        if (!sessions.Admit(request.Token, Codes, out var account, out var refusal))
            return new ReadUserPointsStatusResponse { ErrorCode = refusal };
        // The two sources stay apart in the reply; Total is not used here.
        var balance = BalanceOf(account);
        return new ReadUserPointsStatusResponse
        {
            UnRedeemedAchievementPoints = balance.OfAchievements,
            UnRedeemedZIRBPoints = balance.OfGames,
            ErrorCode = ReadUserPointsStatusErrorCode.Success,
        };
    }
}
