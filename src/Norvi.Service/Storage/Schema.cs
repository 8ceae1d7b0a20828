/*
 * Holds the SQL that Database runs as one batch each time it opens the file, after it has turned
 * foreign keys on. Each statement says IF NOT EXISTS, so a new file gets all the tables and an
 * existing one keeps its rows; by the same rule, a column changed in this text doesn't reach a
 * table that is already there. Tables with an account column hang on accounts, while
 * saml_sessions, devices, error_reports, search_log and lessons refer to no other table. Column
 * types must suit Database.Store, which turns moments into integer ticks, flags into 1 or 0 and
 * Guids into text.
 */
namespace Norvi.Service.Storage;

/// <summary>The tables. Tokens are kept as hashes: whoever reads the file can't sign in with it.</summary>
internal static class Schema
{
    /// <summary>
    /// REFERENCES without a column means the primary key, so account holds the integer accounts.id,
    /// not the identifier text. No reference has ON DELETE, so deleting an account fails while a
    /// row still points to it; those rows must go first. NOCASE folds ASCII letters only: ANN and
    /// ann collide as accounts.email, Ä and ä don't. letters.email lacks it and compares with case.
    /// The two indexes find rows by account where the primary key is the token. AUTOINCREMENT keeps
    /// error_reports from using a number twice, while accounts can give the highest id again once
    /// its row is deleted.
    /// </summary>
    public const string Statements = """
        CREATE TABLE IF NOT EXISTS accounts(
            id INTEGER PRIMARY KEY, identifier TEXT NOT NULL UNIQUE, email TEXT NOT NULL UNIQUE COLLATE NOCASE,
            verified INTEGER NOT NULL, password_hash TEXT, password_salt TEXT, created INTEGER NOT NULL);
        CREATE TABLE IF NOT EXISTS identities(
            issuer TEXT NOT NULL, subject TEXT NOT NULL, account INTEGER NOT NULL REFERENCES accounts,
            PRIMARY KEY(issuer, subject)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS sessions(
            token TEXT PRIMARY KEY, account INTEGER NOT NULL REFERENCES accounts, issuer TEXT, expiry INTEGER NOT NULL) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS sessions_of_account ON sessions(account);
        CREATE TABLE IF NOT EXISTS letters(
            token TEXT PRIMARY KEY, account INTEGER NOT NULL REFERENCES accounts, kind INTEGER NOT NULL, email TEXT NOT NULL,
            sent INTEGER NOT NULL, expiry INTEGER NOT NULL) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS letters_of_account ON letters(account, kind);
        CREATE TABLE IF NOT EXISTS profiles(
            account INTEGER PRIMARY KEY REFERENCES accounts, first_name TEXT, last_name TEXT, data TEXT, transliteration INTEGER NOT NULL,
            language INTEGER NOT NULL, consents TEXT, updated INTEGER NOT NULL);
        CREATE TABLE IF NOT EXISTS scores(
            account INTEGER NOT NULL REFERENCES accounts, language INTEGER NOT NULL, activity TEXT NOT NULL, topic TEXT NOT NULL,
            game INTEGER NOT NULL, score REAL NOT NULL, points INTEGER NOT NULL, correct INTEGER NOT NULL, incorrect INTEGER NOT NULL,
            skipped INTEGER NOT NULL, updated INTEGER NOT NULL,
            PRIMARY KEY(account, language, activity, topic, game)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS answers(
            account INTEGER NOT NULL REFERENCES accounts, language INTEGER NOT NULL, activity TEXT NOT NULL, topic TEXT NOT NULL,
            data TEXT NOT NULL, updated INTEGER NOT NULL,
            PRIMARY KEY(account, language, activity, topic));
        CREATE TABLE IF NOT EXISTS achievements(
            account INTEGER NOT NULL REFERENCES accounts, language INTEGER NOT NULL, achievement INTEGER NOT NULL, points INTEGER NOT NULL,
            reached INTEGER NOT NULL,
            PRIMARY KEY(account, language, achievement)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS statistics(
            account INTEGER NOT NULL REFERENCES accounts, language INTEGER NOT NULL, data TEXT NOT NULL, updated INTEGER NOT NULL,
            PRIMARY KEY(account, language));
        CREATE TABLE IF NOT EXISTS phrase_books(
            account INTEGER PRIMARY KEY REFERENCES accounts, data TEXT NOT NULL, updated INTEGER NOT NULL);
        CREATE TABLE IF NOT EXISTS notification_reads(
            account INTEGER PRIMARY KEY REFERENCES accounts, last_read INTEGER NOT NULL);
        CREATE TABLE IF NOT EXISTS blackboard_links(
            account INTEGER NOT NULL REFERENCES accounts, institution TEXT NOT NULL,
            PRIMARY KEY(account, institution)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS saml_sessions(
            id TEXT PRIMARY KEY, issuer TEXT NOT NULL, subject TEXT NOT NULL, name TEXT, email TEXT,
            confirmed INTEGER NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS devices(
            device TEXT PRIMARY KEY, identifier TEXT NOT NULL, model TEXT, build TEXT, diagnostics TEXT, updated INTEGER NOT NULL);
        CREATE TABLE IF NOT EXISTS error_reports(
            id INTEGER PRIMARY KEY AUTOINCREMENT, moment INTEGER NOT NULL, device TEXT NOT NULL, identifier TEXT NOT NULL, build TEXT,
            kind TEXT, message TEXT, stack_trace TEXT, user_events TEXT);
        CREATE TABLE IF NOT EXISTS search_log(
            id INTEGER PRIMARY KEY, identifier TEXT NOT NULL, query TEXT NOT NULL, phrase TEXT NOT NULL, topic TEXT NOT NULL,
            activity TEXT NOT NULL, source INTEGER NOT NULL, target INTEGER NOT NULL, moment INTEGER NOT NULL);
        CREATE TABLE IF NOT EXISTS lessons(
            session TEXT PRIMARY KEY, status TEXT, score TEXT, game_status TEXT, completed INTEGER NOT NULL) WITHOUT ROWID;
        """;
}
