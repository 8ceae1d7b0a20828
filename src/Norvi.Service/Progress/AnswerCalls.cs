/*
 * Stores the answers as opaque texts, one row for an account, language, activity and topic, and
 * hands out those changed after a given time. Offer routes both reading calls through Read, which
 * admits the token and then uses ReadChanged; LearnerData calls ReadChanged directly for an
 * account it already has. Saving takes a batch in one transaction, where the whole batch is
 * checked before any of it is written.
 */
using Norvi.Service.Accounts;
using Norvi.Service.Hosting;
using Norvi.Service.Storage;
using static Norvi.shared.models.ReadUserAnswersResponse;
using static Norvi.shared.models.SaveUserAnswersResponse;

namespace Norvi.Service.Progress;

/// <summary>Keeps the learners' answers to phrases, a text for each topic and language that only the application reads.</summary>
internal sealed class AnswerCalls(Database database, Sessions sessions)
{
    private static readonly TokenCodes<ReadUserAnswersErrorCode> ReadCodes = new(
        ReadUserAnswersErrorCode.BadRequest, ReadUserAnswersErrorCode.UnrecognisedToken, ReadUserAnswersErrorCode.TokenExpired);

    private static readonly TokenCodes<SaveUserAnswersErrorCode> SaveCodes = new(
        SaveUserAnswersErrorCode.BadRequest, SaveUserAnswersErrorCode.UnrecognisedToken, SaveUserAnswersErrorCode.TokenExpired);

    public void Offer(Api api)
    {
        // DateTime.MinValue lies before any stored time, so the same query returns the full set.
        api.Post<ReadUserAnswersRequest, ReadUserAnswersResponse[]>(
            "userAnswers/read_user_answers_all", request => Read(request.Token, DateTime.MinValue));
        api.Post<ReadUserAnswersTimeStampRequest, ReadUserAnswersResponse[]>(
            "userAnswers/read_user_answers_timestamp", request => Read(request.Token, request.UpdateTime.AsUtc()));
        api.Post<SaveUserAnswersRequest[], SaveUserAnswersResponse>("userAnswers/save_user_answers_multiple", Save);
    }

    /// <summary>
    /// The comparison is strict: a row whose time equals since is left out, so passing on the
    /// latest known time does not fetch that row again.
    /// </summary>
    public List<ReadUserAnswersResponse> ReadChanged(long account, DateTime since) => database.Select(
        $"SELECT topic, activity, language, data, updated FROM answers WHERE account = {account} AND updated > {since}",
        row => new ReadUserAnswersResponse
        {
            TopicCode = row.Text(0),
            ActivityType = row.Text(1),
            LanguageEnumCode = row.Number(2),
            SerializedJSON = row.Text(3),
            UpdateTime = row.Moment(4),
        });

    private ReadUserAnswersResponse[] Read(Guid? token, DateTime since) =>
        sessions.Admit(token, ReadCodes, out var account, out var refusal)
            ? [.. ReadChanged(account, since)]
            : [new ReadUserAnswersResponse { ErrorCode = refusal }];

    private SaveUserAnswersResponse Save(SaveUserAnswersRequest[] topics) => database.InTransaction(() =>
    {
        // Taken once, so that the rows of a batch and the UpdateTime in the reply carry the same
        // moment.
        var now = sessions.Now;
        var accounts = new long[topics.Length];
        // Checks first and writes later, because a refusal leaves by an ordinary return and not by
        // an exception. If the third of three topics is incomplete, the first two are not saved
        // either. The accounts are kept by position, as each topic brings its own token.
        for (var i = 0; i < topics.Length; i++)
        {
            if (!sessions.Admit(topics[i].Token, SaveCodes, out accounts[i], out var refusal))
                return new SaveUserAnswersResponse { ErrorCode = refusal };
            if (!IsComplete(topics[i])) return new SaveUserAnswersResponse { ErrorCode = SaveUserAnswersErrorCode.BadRequest };
        }
        var isNew = false;
        // The operator |= does not short-circuit, so Save still runs once isNew is true; with ||
        // the remaining topics would be lost. One new topic among several updated ones is enough
        // for SuccessAdded, and an empty batch gives SuccessUpdated.
        foreach (var (topic, account) in topics.Zip(accounts)) isNew |= Save(account, topic, now);
        return new SaveUserAnswersResponse
        {
            UpdateTime = now,
            ErrorCode = isNew ? SaveUserAnswersErrorCode.SuccessAdded : SaveUserAnswersErrorCode.SuccessUpdated,
        };
    });

    /// <summary>
    /// An unknown language or activity and a null or empty text are not told apart: Save answers
    /// BadRequest for each of them.
    /// </summary>
    private static bool IsComplete(SaveUserAnswersRequest topic) =>
        KnownValues.IsLanguage(topic.LanguageEnumCode) && KnownValues.IsActivity(topic.ActivityType)
        && !string.IsNullOrEmpty(topic.TopicCode) && !string.IsNullOrEmpty(topic.SerializedJSON);

    /// <returns>Whether the topic had no answers before.</returns>
    private bool Save(long account, SaveUserAnswersRequest topic, DateTime now)
    {
        // The count of changed rows tells whether the topic was there. Only at zero does the
        // insert follow, and its values must keep the order of the table's columns.
        var updated = database.Execute($"""
            UPDATE answers SET data = {topic.SerializedJSON}, updated = {now} WHERE account = {account}
                AND language = {topic.LanguageEnumCode} AND activity = {topic.ActivityType} AND topic = {topic.TopicCode}
            """);
        if (updated > 0) return false;
        database.Execute($"""
            INSERT INTO answers
            VALUES({account}, {topic.LanguageEnumCode}, {topic.ActivityType}, {topic.TopicCode}, {topic.SerializedJSON}, {now})
            """);
        return true;
    }
}
