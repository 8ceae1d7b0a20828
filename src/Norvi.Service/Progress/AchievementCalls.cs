/*
 * Stores reached achievements as rows of the achievements table and serves them back, whole or for
 * one language. Offer ties the three routes to their handlers, and a request passes
 * Sessions.Admit, which yields the account, before its rows are touched. ReadLanguage is a filter
 * over ReadAll, so both share one query and one token check. Write records a batch in one
 * transaction and takes the earlier balance from Points, which sums the same table.
 */
using Norvi.Service.Accounts;
using Norvi.Service.Hosting;
using Norvi.Service.Storage;
using static Norvi.shared.models.ReadAllUserAchievementResponse;
using static Norvi.shared.models.ReadUserAchievementResponse;
using static Norvi.shared.models.WriteUserAchievementResponse;

namespace Norvi.Service.Progress;

/// <summary>Keeps which achievements were reached. Each earns its points once in a language.</summary>
internal sealed class AchievementCalls(Database database, Sessions sessions, Points points)
{
    /// <summary>
    /// Stored with each row when it is added, so another value here would change only later awards,
    /// not the points already in the table.
    /// </summary>
    private const long Award = 10;

    /// <summary>
    /// Admit takes its refusal from these codes, so a refused token is reported in the reply type's
    /// own enumeration.
    /// </summary>
    private static readonly TokenCodes<WriteUserAchievementErrorCode> WriteCodes = new(
        WriteUserAchievementErrorCode.BadRequest,
        WriteUserAchievementErrorCode.UnrecognisedToken,
        WriteUserAchievementErrorCode.TokenExpired);

    private static readonly TokenCodes<ReadAllUserAchievementErrorCode> ReadCodes = new(
        ReadAllUserAchievementErrorCode.BadRequest,
        ReadAllUserAchievementErrorCode.UnrecognisedToken,
        ReadAllUserAchievementErrorCode.TokenExpired);

    public void Offer(Api api)
    {
        api.Post<ReadUserAchievementRequest, ReadUserAchievementResponse[]>("userAchievements/read_user_achievements", ReadLanguage);
        api.Post<ReadUserAchievementRequest, ReadAllUserAchievementResponse[]>("userAchievements/read_all_user_achievements", ReadAll);
        api.Post<WriteUserAchievementRequest[], WriteUserAchievementResponse[]>("userAchievements/write_user_achievements", Write);
    }

    private ReadAllUserAchievementResponse[] ReadAll(ReadUserAchievementRequest request)
    {
        // A refusal travels as an array of one item that carries only the code. The records below
        // leave ErrorCode unset, and ReadLanguage tells the two apart by that.
        if (!sessions.Admit(request.Token, ReadCodes, out var account, out var refusal))
            return [new ReadAllUserAchievementResponse { ErrorCode = refusal }];
        return
        [
            .. database.Select(
                $"SELECT achievement, language, points, reached FROM achievements WHERE account = {account}",
                row => new ReadAllUserAchievementResponse
                {
                    AchievementEnumCode = row.Number(0),
                    LanguageEnumCode = row.Number(1),
                    Redeemed = true,
                    NumRedeemedPoints = row.Number(2),
                    RedeemedTime = row.Moment(3),
                }),
        ];
    }

    /// <summary>The same records without their language; both kinds have the same codes.</summary>
    private ReadUserAchievementResponse[] ReadLanguage(ReadUserAchievementRequest request)
    {
        var all = ReadAll(request);
        // The pattern matches only a list of exactly one item with a failing code, which is a
        // refusal of the token. That one is passed on as it is, so a bad token is reported ahead
        // of a bad language. An empty list does not match, and its language is still checked.
        if (all is not [{ ErrorCode: not ReadAllUserAchievementErrorCode.Success }] && !KnownValues.IsLanguage(request.LanguageEnumCode))
            return [new ReadUserAchievementResponse { ErrorCode = ReadUserAchievementErrorCode.InvalidLanguageID }];
        // An item with a nonzero code passes the filter whatever its language, or a refusal would
        // turn into an empty list and look like a learner without achievements.
        return
        [
            .. all.Where(item => item.ErrorCode != 0 || item.LanguageEnumCode == request.LanguageEnumCode)
                .Select(item => new ReadUserAchievementResponse
                {
                    AchievementEnumCode = item.AchievementEnumCode,
                    Redeemed = item.Redeemed,
                    RedeemedTime = item.RedeemedTime,
                    NumRedeemedPoints = item.NumRedeemedPoints,
                    ErrorCode = (ReadUserAchievementErrorCode)item.ErrorCode,
                }),
        ];
    }

    /// <summary>
    /// ToArray is needed inside the lambda: Select is lazy, and without it the writes would run
    /// after the transaction. Entries are judged one by one in order, so a refused one does not
    /// stop the rest, and a later one sees what an earlier one added. With a balance of 30, two new
    /// achievements are answered with 30 and 40 as previous points and 10 awarded for each.
    /// </summary>
    private WriteUserAchievementResponse[] Write(WriteUserAchievementRequest[] reached) =>
        database.InTransaction(() => reached.Select(Write).ToArray());

    private WriteUserAchievementResponse Write(WriteUserAchievementRequest reached)
    {
        var reply = new WriteUserAchievementResponse { AchievementEnumCode = reached.AchievementEnumCode };
        if (!sessions.Admit(reached.Token, WriteCodes, out var account, out var refusal)) reply.ErrorCode = refusal;
        else if (!KnownValues.IsLanguage(reached.LanguageEnumCode)) reply.ErrorCode = WriteUserAchievementErrorCode.InvalidLanguageID;
        else if (!KnownValues.IsAchievement(reached.AchievementEnumCode))
            reply.ErrorCode = WriteUserAchievementErrorCode.InvalidAchievementID;
        else
        {
            // Read before the insert, so that the reply gives the balance without the new award.
            reply.PreviousUnRedeemedPoints = points.BalanceOf(account).Total;
            // A row that is already there is ignored and counts as no change, which makes a
            // repeated report harmless: it awards 0 and keeps the first time. The values follow
            // the order of the table's columns.
            var isNew = database.Execute($"""
                INSERT OR IGNORE INTO achievements
                VALUES({account}, {reached.LanguageEnumCode}, {reached.AchievementEnumCode}, {Award}, {sessions.Now})
                """) > 0;
            reply.PointsAwarded = isNew ? Award : 0;
            reply.ErrorCode = isNew ? WriteUserAchievementErrorCode.SuccessAdded : WriteUserAchievementErrorCode.AlreadyAdded;
        }
        return reply;
    }
}
