/*
 * Reads and writes accounts through Database and hands them out as Account records, snapshots that
 * don't follow later changes in the table. PasswordHash.Of makes the hash and salt that Create and
 * SetPassword store, and Account.HasPassword checks a password against them. As that check is slow
 * and runs on a snapshot, DeleteUnchanged compares the hash again before it removes anything, so
 * it should be called in a transaction.
 */
using System.Net.Mail;
using System.Runtime.CompilerServices;
using Norvi.Service.Storage;

namespace Norvi.Service.Accounts;

/// <summary>A learner's account.</summary>
internal sealed record Account(long Id, Guid Identifier, string Email, bool Verified, string? PasswordHash, string? PasswordSalt)
{
    public async Task<bool> HasPassword(string password) =>
        PasswordHash is { } hash && PasswordSalt is { } salt && await Password.VerifyPasswordHash(password, salt, hash);
}

/// <summary>Keeps the accounts, their passwords, and the identities at institutions that are linked to them.</summary>
internal sealed class AccountStore(Database database, TimeProvider time)
{
    /// <summary>The same as in the application.</summary>
    public const int ShortestPassword = 6;

    private const int LongestAddress = 254;

    /// <summary>Every address counts as verified, for a service whose letters nobody expects.</summary>
    public bool BelievesAddresses { get; init; }

    public Account? Get(long id) => database.First($"SELECT * FROM accounts WHERE id = {id}", Read);

    public Account? FindByEmail(string email) => database.First($"SELECT * FROM accounts WHERE email = {email.Trim()}", Read);

    public Account? FindByIdentifier(Guid identifier) =>
        database.First($"SELECT * FROM accounts WHERE identifier = {identifier}", Read);

    /// <summary>
    /// Selects accounts.* to keep the columns of identities out of the row, as Read goes by
    /// position.
    /// </summary>
    public Account? FindByIdentity(string issuer, string subject) => database.First(
        $"SELECT accounts.* FROM identities JOIN accounts ON id = account WHERE issuer = {issuer} AND subject = {subject}", Read);

    /// <summary>Makes the account and its profile, without which nobody can sign in.</summary>
    public Account Create(string email, string? firstName, string? lastName, long language, PasswordHash? password, bool verified)
    {
        var now = time.GetUtcNow().UtcDateTime;
        database.Execute($"""
            INSERT INTO accounts(identifier, email, verified, password_hash, password_salt, created)
            VALUES({Guid.NewGuid()}, {email.Trim()}, {verified || BelievesAddresses}, {password?.Hash}, {password?.Salt}, {now})
            """);
        // Reads the new row back by its address, because the profile needs the number that the
        // table gave it.
        var account = FindByEmail(email)!;
        database.Execute($"""
            INSERT INTO profiles(account, first_name, last_name, transliteration, language, updated)
            VALUES({account.Id}, {firstName}, {lastName}, {true}, {language}, {now})
            """);
        return account;
    }

    public void Link(long account, string issuer, string subject) =>
        database.Execute($"INSERT OR REPLACE INTO identities VALUES({issuer}, {subject}, {account})");

    public void SetPassword(long account, PasswordHash password) => database.Execute(
        $"UPDATE accounts SET password_hash = {password.Hash}, password_salt = {password.Salt} WHERE id = {account}");

    /// <summary>
    /// A new address has to be verified again unless BelievesAddresses is set. Links sent to the
    /// old one stop working, because Letters.Find compares the two.
    /// </summary>
    public void SetEmail(long account, string email) =>
        database.Execute($"UPDATE accounts SET email = {email.Trim()}, verified = {BelievesAddresses} WHERE id = {account}");

    /// <summary>Removes the account and all that is kept of its learner, unless its password has changed since it was read.</summary>
    public bool DeleteUnchanged(Account account)
    {
        // An account that has gone in the meantime gives null here, which differs from the hash
        // that was checked, so the answer is false.
        if (Get(account.Id)?.PasswordHash != account.PasswordHash) return false;
        // Goes first, because it finds its rows through identities, which are deleted below.
        database.Execute($"DELETE FROM saml_sessions WHERE (issuer, subject) IN (SELECT issuer, subject FROM identities WHERE account = {account.Id})");
        // These tables know the learner by the Guid, those below by the number.
        DeleteFrom(["devices", "error_reports", "search_log"], "identifier", account.Identifier);
        DeleteFrom(
            [
                "identities", "sessions", "letters", "profiles", "scores", "answers", "achievements", "statistics", "phrase_books",
                "notification_reads", "blackboard_links",
            ],
            "account",
            account.Id);
        DeleteFrom(["accounts"], "id", account.Id);
        return true;

        void DeleteFrom(string[] tables, string column, object value)
        {
            // Names of tables and columns can't be passed as values, so they go into the text. The
            // doubled braces leave a place for the value, as in DELETE FROM devices WHERE
            // identifier = {0}.
            foreach (var table in tables) database.Execute(FormattableStringFactory.Create($"DELETE FROM {table} WHERE {column} = {{0}}", value));
        }
    }

    /// <summary>Counts only for the address that the letter went to.</summary>
    public bool Verify(long account, string email) =>
        database.Execute($"UPDATE accounts SET verified = {true} WHERE id = {account} AND email = {email}") > 0;

    public static bool IsPassword(string password) => password.Length >= ShortestPassword;

    public static bool IsEmail(string text)
    {
        text = text.Trim();
        // TryCreate also takes a display name followed by the address in angle brackets; comparing
        // Address with the whole text refuses that. After trimming, 254 characters still pass and
        // 255 don't.
        return text.Length <= LongestAddress && !text.Any(char.IsControl)
            && MailAddress.TryCreate(text, out var address) && address.Address == text;
    }

    /// <summary>
    /// Relies on the first six columns of accounts standing in this order.
    /// </summary>
    private static Account Read(Row row) =>
        new(row.Number(0), row.Identifier(1), row.Text(2), row.Flag(3), row.OptionalText(4), row.OptionalText(5));
}

/// <summary>What is kept of a password.</summary>
internal sealed record PasswordHash(string Hash, string Salt)
{
    public static async Task<PasswordHash> Of(string password)
    {
        var salt = Password.GenerateSalt();
        return new PasswordHash(await Password.GetPasswordHash(password, salt), salt);
    }
}
