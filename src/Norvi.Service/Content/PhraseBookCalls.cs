/*
 * Reads and saves one text per request for the account that a session token stands for. Both calls
 * first have the sessions admit the token; a refusal goes back as the error code and the database
 * is not touched. The text is stored and returned as it came, without being parsed.
 */
using Norvi.Service.Accounts;
using Norvi.Service.Hosting;
using Norvi.Service.Storage;

namespace Norvi.Service.Content;

/// <summary>Keeps the learners' phrase books, texts that only the application reads.</summary>
internal sealed class PhraseBookCalls(Database database, Sessions sessions)
{
    private static readonly TokenCodes<PhraseBookErrorCode> Codes = new(
        PhraseBookErrorCode.BadRequest, PhraseBookErrorCode.UnrecognisedToken, PhraseBookErrorCode.TokenExpired);

    public void Offer(Api api)
    {
        api.Post<ReadUserPhraseBookRequest, ReadUserPhraseBookResponse>("phrases/read_user_phrasebook", Read);
        api.Post<SaveUserPhraseBookRequest, SaveUserPhraseBookResponse>("phrases/save_user_phrasebook", Save);
    }

    /// <summary>
    /// Checks no token, so whoever calls it directly must already have settled which account is
    /// meant. An account without a row gets NotFound rather than an empty book.
    /// </summary>
    public ReadUserPhraseBookResponse Read(long account) =>
        database.First(
            $"SELECT data, updated FROM phrase_books WHERE account = {account}",
            row => new ReadUserPhraseBookResponse { SerializedJSON = row.Text(0), LastModified = row.Moment(1) })
        ?? new ReadUserPhraseBookResponse { ErrorCode = PhraseBookErrorCode.NotFound };

    private ReadUserPhraseBookResponse Read(ReadUserPhraseBookRequest request) =>
        sessions.Admit(request.Token, Codes, out var account, out var refusal)
            ? Read(account)
            : new ReadUserPhraseBookResponse { ErrorCode = refusal };

    private SaveUserPhraseBookResponse Save(SaveUserPhraseBookRequest request)
    {
        if (!sessions.Admit(request.Token, Codes, out var account, out var refusal))
            return new SaveUserPhraseBookResponse { ErrorCode = refusal };
        // An empty text is refused before the write, so it can't take the place of a book that is
        // already stored.
        if (string.IsNullOrEmpty(request.SerializedJSON))
            return new SaveUserPhraseBookResponse { ErrorCode = PhraseBookErrorCode.BadRequest };

        // The clock is read once, so the moment in the row and the one told to the application are
        // the same.
        var now = sessions.Now;
        database.Execute($"INSERT OR REPLACE INTO phrase_books VALUES({account}, {request.SerializedJSON}, {now})");
        return new SaveUserPhraseBookResponse { LastSyncTime = now };
    }
}
