/*
 * Stores one opaque text for an account and language in the statistics table. The reading calls go
 * through Sessions.Admit and then ReadChanged, which LearnerData also calls directly; they differ
 * in the time they pass and in whether they pick a single language. Saving takes a batch in one
 * transaction, checks the whole of it and only then writes, reporting one code and one time for
 * the batch.
 */
using Norvi.Service.Accounts;
using Norvi.Service.Hosting;
using Norvi.Service.Storage;
using static Norvi.shared.models.ReadUserAchievementStatsResponse;
using static Norvi.shared.models.SaveUserAchievementStatsResponse;

namespace Norvi.Service.Progress;

/// <summary>Keeps what achievements are worked out from, a text for each language that only the application reads.</summary>
internal sealed class StatisticsCalls(Database database, Sessions sessions)
{
    private static readonly TokenCodes<ReadUserAchievementStatsErrorCode> ReadCodes = new(
        ReadUserAchievementStatsErrorCode.BadRequest,
        ReadUserAchievementStatsErrorCode.UnrecognisedToken,
        ReadUserAchievementStatsErrorCode.TokenExpired);

    private static readonly TokenCodes<SaveUserAchievementStatsErrorCode> SaveCodes = new(
        SaveUserAchievementStatsErrorCode.BadRequest,
        SaveUserAchievementStatsErrorCode.UnrecognisedToken,
        SaveUserAchievementStatsErrorCode.TokenExpired);

    public void Offer(Api api)
    {
        // The earliest date lets every stored row through, so this call and the next one share
        // Read.
        api.Post<ReadUserAchievementStats_Request, ReadUserAchievementStatsResponse[]>(
            "userAchievements/read_user_achievement_stats_all", request => Read(request.Token, DateTime.MinValue));
        api.Post<ReadUserAchievementStats_TimeStamp_Request, ReadUserAchievementStatsResponse[]>(
            "userAchievements/read_user_achievement_stats_timestamp", request => Read(request.Token, request.UpdateTime.AsUtc()));
        api.Post<ReadUserAchievementStats_Language_Request, ReadUserAchievementStatsResponse>(
            "userAchievements/read_user_achievement_stats_language", Read);
        api.Post<SaveUserAchievementStatsRequest[], SaveUserAchievementStatsResponse>(
            "userAchievements/save_user_achievement_stats_multiple", Save);
    }

    /// <summary>
    /// Only rows changed strictly after since are returned, and ErrorCode is left unset in them.
    /// </summary>
    public List<ReadUserAchievementStatsResponse> ReadChanged(long account, DateTime since) => database.Select(
        $"SELECT language, data, updated FROM statistics WHERE account = {account} AND updated > {since}",
        row => new ReadUserAchievementStatsResponse
        {
            LanguageEnumCode = row.Number(0),
            SerializedJSON = row.Text(1),
            UpdateTime = row.Moment(2),
        });

    /// <summary>
    /// The reply type is an array, so a refusal is sent as a single item that holds just the code.
    /// </summary>
    private ReadUserAchievementStatsResponse[] Read(Guid? token, DateTime since) =>
        sessions.Admit(token, ReadCodes, out var account, out var refusal)
            ? [.. ReadChanged(account, since)]
            : [new ReadUserAchievementStatsResponse { ErrorCode = refusal }];

    private ReadUserAchievementStatsResponse Read(ReadUserAchievementStats_Language_Request request)
    {
        // NoneFound stands for having passed both checks. It reaches the caller only if the search
        // below finds nothing.
        var code = !sessions.Admit(request.Token, ReadCodes, out var account, out var refusal) ? refusal
            : !KnownValues.IsLanguage(request.LanguageEnumCode) ? ReadUserAchievementStatsErrorCode.InvalidLanguageID
            : ReadUserAchievementStatsErrorCode.NoneFound;
        // The search is skipped after a refusal, when there is no admitted account to read for.
        // The earliest date keeps the age of the row from mattering, and Find gives null if the
        // language has none.
        var found = code == ReadUserAchievementStatsErrorCode.NoneFound
            ? ReadChanged(account, DateTime.MinValue).Find(statistics => statistics.LanguageEnumCode == request.LanguageEnumCode)
            : null;
        return found ?? new ReadUserAchievementStatsResponse { LanguageEnumCode = request.LanguageEnumCode, ErrorCode = code };
    }

    private SaveUserAchievementStatsResponse Save(SaveUserAchievementStatsRequest[] languages) => database.InTransaction(() =>
    {
        // Each entry brings its own token, so its account is kept at the same position for the Zip
        // below.
        var accounts = new long[languages.Length];
        for (var i = 0; i < languages.Length; i++)
        {
            // The token is checked before the language and the language before the text, and the
            // first failure is the one reported. SuccessAdded serves here only as the mark of a
            // good entry; the code of the reply is worked out after the writes.
            var code = !sessions.Admit(languages[i].Token, SaveCodes, out accounts[i], out var refusal) ? refusal
                : !KnownValues.IsLanguage(languages[i].LanguageEnumCode) ? SaveUserAchievementStatsErrorCode.InvalidLanguageID
                : string.IsNullOrEmpty(languages[i].SerializedJSON) ? SaveUserAchievementStatsErrorCode.BadRequest
                : SaveUserAchievementStatsErrorCode.SuccessAdded;
            // Returning before the first write keeps a batch whole: with a bad second entry, the
            // first is not stored either.
            if (code != SaveUserAchievementStatsErrorCode.SuccessAdded)
                return new SaveUserAchievementStatsResponse { ErrorCode = code };
        }

        // One moment for the whole batch, so the UpdateTime in the reply matches the stored rows.
        var now = sessions.Now;
        var isNew = false;
        // The operator |= calls Save even when isNew is already true. If a new language comes
        // twice in a batch, the first entry inserts and the second overwrites it, and the reply is
        // still SuccessAdded. An empty batch writes nothing and gives SuccessUpdated.
        foreach (var (statistics, account) in languages.Zip(accounts)) isNew |= Save(account, statistics, now);
        return new SaveUserAchievementStatsResponse
        {
            UpdateTime = now,
            ErrorCode = isNew ? SaveUserAchievementStatsErrorCode.SuccessAdded : SaveUserAchievementStatsErrorCode.SuccessUpdated,
        };
    });

    /// <returns>Whether the language had no statistics before.</returns>
    private bool Save(long account, SaveUserAchievementStatsRequest statistics, DateTime now)
    {
        // Updating first shows by the row count whether the language was there, with no separate
        // query. The insert follows only at zero, within the caller's transaction.
        var updated = database.Execute($"""
            UPDATE statistics SET data = {statistics.SerializedJSON}, updated = {now}
            WHERE account = {account} AND language = {statistics.LanguageEnumCode}
            """);
        if (updated > 0) return false;
        database.Execute($"INSERT INTO statistics VALUES({account}, {statistics.LanguageEnumCode}, {statistics.SerializedJSON}, {now})");
        return true;
    }
}
