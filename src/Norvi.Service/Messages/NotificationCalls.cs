/*
 * Selects the settings' messages that a learner has not yet read and keeps, per account, the
 * moment up to which they were read. The query call and the mark-read call both admit the token
 * through the sessions first; the account found there is the key into notification_reads. Marking
 * moves that moment forward, and the next query compares each message's added date with it.
 * Messages themselves are not stored per account, so one read date stands for all of them.
 */
using Norvi.Service.Accounts;
using Norvi.Service.Hosting;
using Norvi.Service.Progress;
using Norvi.Service.Storage;
using static Norvi.shared.models.QueryNotificationsResponse;
using static Norvi.shared.models.UpdateNotificationLastReadTimeResponse;

namespace Norvi.Service.Messages;

/// <summary>Hands out the messages of the settings, to each learner until they were read.</summary>
internal sealed class NotificationCalls(HostSettings settings, Database database, Sessions sessions)
{
    /// <summary>
    /// The order matters: bad request, token not found, token expired. Admit picks the refusal from
    /// these, so that each call answers with codes of its own enum.
    /// </summary>
    private static readonly TokenCodes<QueryNotificationsErrorCode> QueryCodes = new(
        QueryNotificationsErrorCode.BadRequest,
        QueryNotificationsErrorCode.TokenNotFound,
        QueryNotificationsErrorCode.TokenExpired);

    /// <summary>There is no code of its own for an expired token.</summary>
    private static readonly TokenCodes<UpdateNotificationLastReadTimeResponseErrorCode> UpdateCodes = new(
        UpdateNotificationLastReadTimeResponseErrorCode.BadRequest,
        UpdateNotificationLastReadTimeResponseErrorCode.TokenNotFound,
        UpdateNotificationLastReadTimeResponseErrorCode.TokenNotFound);

    public void Offer(Api api)
    {
        api.Post<QueryNotificationsRequest, QueryNotificationsResponse>("notification/query_notifications", Query);
        api.Post<UpdateNotificationLastReadTimeRequest, UpdateNotificationLastReadTimeResponse>(
            "notification/update_notification_last_read_time", MarkRead);
    }

    /// <summary>
    /// Expects an account that was already admitted and a language that was already checked, as
    /// Query does; it tests neither itself.
    /// </summary>
    public QueryNotificationsResponse Read(long account, long language)
    {
        var lastRead = database.First($"SELECT last_read FROM notification_reads WHERE account = {account}", row => row.Moment(0));
        // Taken once, so that all messages are measured against the same moment.
        var now = sessions.Now;
        // A message must be added strictly after the last read date: with 10:00 stored, one added
        // at 10:00 is left out and one at 10:01 is sent. The expiry test is negated because a
        // missing expiry date makes the comparison false, which keeps the message; one that
        // expires exactly now is dropped.
        return new QueryNotificationsResponse
        {
            Notifications =
            [
                .. settings.Messages
                    .Where(message => message.AddedDate.AsUtc() > lastRead && !(message.ExpiryDate?.AsUtc() <= now))
                    .Select(message => Translate(message, language)),
            ],
        };
    }

    private static QueryNotificationsItem Translate(HostSettings.Message message, long language)
    {
        var texts = message.TextsIn(language);
        return new QueryNotificationsItem
        {
            Name = message.Name,
            IsActionURL = !string.IsNullOrEmpty(message.ActionURL),
            MessageTitleText = texts.Title,
            MessageText = texts.Text,
            URLLinkText = texts.Link,
            IconEnum = message.IconEnum,
            ActionURL = message.ActionURL,
            Priority = message.Priority,
            ExpiryDate = message.ExpiryDate?.AsUtc(),
            AddedDate = message.AddedDate.AsUtc(),
        };
    }

    /// <summary>
    /// The token is judged before the language, so a bad token hides a bad language. An unknown
    /// language is refused here and never reaches the choice of texts.
    /// </summary>
    private QueryNotificationsResponse Query(QueryNotificationsRequest request)
    {
        if (!sessions.Admit(request.Token, QueryCodes, out var account, out var refusal))
            return new QueryNotificationsResponse { ErrorCode = refusal };
        return KnownValues.IsLanguage(request.LanguageEnumCode)
            ? Read(account, request.LanguageEnumCode)
            : new QueryNotificationsResponse { ErrorCode = QueryNotificationsErrorCode.InvalidLanguage };
    }

    private UpdateNotificationLastReadTimeResponse MarkRead(UpdateNotificationLastReadTimeRequest request)
    {
        if (!sessions.Admit(request.Token, UpdateCodes, out var account, out var refusal))
            return new UpdateNotificationLastReadTimeResponse { ErrorCode = refusal };
        // Needs account to be unique in the table, or ON CONFLICT has nothing to act on. The later
        // date wins: with 12:00 stored, a late or repeated call with 11:00 leaves 12:00, so
        // messages once read don't come back.
        database.Execute($"""
            INSERT INTO notification_reads VALUES({account}, {request.LastReadDate.AsUtc()})
            ON CONFLICT(account) DO UPDATE SET last_read = max(last_read, excluded.last_read)
            """);
        return new UpdateNotificationLastReadTimeResponse();
    }
}
