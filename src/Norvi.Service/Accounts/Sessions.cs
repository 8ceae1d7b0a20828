using System.Security.Cryptography;
using Norvi.Service.Storage;

namespace Norvi.Service.Accounts;

/// <summary>The codes with which a call refuses a token: when there is none, when nobody knows it, when its time is over.</summary>
internal readonly record struct TokenCodes<TCode>(TCode Missing, TCode Unknown, TCode Expired);

/// <summary>A session that was just opened or renewed.</summary>
internal readonly record struct Session(Guid Token, DateTime Expiry);

/// <summary>Who is signed in: random tokens that last 90 days from their last sign-in.</summary>
internal sealed class Sessions(Database database, TimeProvider time)
{
    private static readonly TimeSpan Lifetime = TimeSpan.FromDays(90);

    public DateTime Now => time.GetUtcNow().UtcDateTime;

    /// <param name="account">Whose session it is.</param>
    /// <param name="issuer">The institution that vouches for the learner; null for a sign-in with a password.</param>
    public Session Open(long account, string? issuer)
    {
        var session = new Session(NewToken(), Now + Lifetime);
        database.Execute($"INSERT INTO sessions VALUES({Hash(session.Token)}, {account}, {issuer}, {session.Expiry})");
        return session;
    }

    public Session Renew(Guid token)
    {
        var expiry = Now + Lifetime;
        database.Execute($"UPDATE sessions SET expiry = {expiry} WHERE token = {Hash(token)}");
        return new Session(token, expiry);
    }

    /// <summary>Finds the account of a token, or the code that tells why there is none.</summary>
    public bool Admit<TCode>(Guid? token, TokenCodes<TCode> codes, out long account, out TCode refusal)
    {
        account = 0;
        refusal = codes.Missing;
        if (token is not { } given) return false;

        refusal = codes.Unknown;
        var found = database.First<(long Account, DateTime Expiry)?>(
            $"SELECT account, expiry FROM sessions WHERE token = {Hash(given)}", row => (row.Number(0), row.Moment(1)));
        if (found is not { } session) return false;

        refusal = codes.Expired;
        account = session.Account;
        return session.Expiry > Now;
    }

    public long? Find(Guid token) => Admit(token, default(TokenCodes<int>), out var account, out _) ? account : null;

    public string? IssuerOf(Guid token) =>
        database.First($"SELECT issuer FROM sessions WHERE token = {Hash(token)}", row => row.OptionalText(0));

    /// <returns>Whether there was such a session.</returns>
    public bool Close(Guid token) => database.Execute($"DELETE FROM sessions WHERE token = {Hash(token)}") > 0;

    public void CloseAll(long account) => database.Execute($"DELETE FROM sessions WHERE account = {account}");

    public static Guid NewToken() => new(RandomNumberGenerator.GetBytes(16));

    public static string Hash(Guid token) =>
        Convert.ToHexString(System.Security.Cryptography.SHA256.HashData(token.ToByteArray()));
}
