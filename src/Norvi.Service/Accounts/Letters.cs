using System.Globalization;
using Norvi.Service.Hosting;
using Norvi.Service.Progress;
using Norvi.Service.Storage;

namespace Norvi.Service.Accounts;

/// <summary>What a letter's link is good for.</summary>
internal enum LetterKind
{
    Verification = 0,
    NewPassword = 1,
}

/// <summary>
/// In place of sending letters it writes them into the folder "outbox" or, where somebody can show them, opens the pages to which
/// they lead. It knows their links again.
/// </summary>
internal sealed class Letters(Database database, string outbox, Action<Uri>? show, ServiceAddress address, TimeProvider time)
{
    private static readonly Dictionary<LetterKind, Template> Templates = new()
    {
        [LetterKind.Verification] = new(
            "verify", TimeSpan.FromDays(7), "Please verify your e-mail address", "Follow this link to verify your e-mail address:"),
        [LetterKind.NewPassword] = new(
            "password", TimeSpan.FromHours(1), "Your new password", "Follow this link within an hour to choose a new password:"),
    };

    private DateTime Now => time.GetUtcNow().UtcDateTime;

    /// <param name="kind">What the letter is about.</param>
    /// <param name="account">Whom it concerns.</param>
    /// <param name="email">Where it goes.</param>
    /// <param name="language">The number of the language in which its page opens; without one the browser's counts.</param>
    /// <returns>How long the link is good.</returns>
    /// <exception cref="IOException">The letter can't be written.</exception>
    public DateTime Send(LetterKind kind, long account, string email, long language = 0)
    {
        var template = Templates[kind];
        var token = Sessions.NewToken();
        var (sent, expiry) = (Now, Now + template.Lifetime);
        var code = KnownValues.IsLanguage(language) ? $"&lang={Languages.GetCode((Language)language)}" : "";
        var link = address.Of($"letters/{template.Page}?token={token}{code}");
        if (show is null) Write(template, email, link, sent, token);
        database.Execute($"DELETE FROM letters WHERE expiry <= {sent}");
        database.Execute($"INSERT INTO letters VALUES({Sessions.Hash(token)}, {account}, {(long)kind}, {email}, {sent}, {expiry})");
        show?.Invoke(link);
        return expiry;
    }

    public bool HasSentWithin(TimeSpan span, LetterKind kind, long account) =>
        database.Any($"SELECT 1 FROM letters WHERE account = {account} AND kind = {(long)kind} AND sent > {Now - span}");

    /// <summary>Whom a link was sent to, as long as it is good: for a while, and while the account has the address that it went to.</summary>
    public (long Account, string Email)? Find(LetterKind kind, Guid token) => database.First<(long, string)?>(
        $"""
        SELECT account, letters.email FROM letters JOIN accounts ON accounts.id = account AND accounts.email = letters.email
        WHERE token = {Sessions.Hash(token)} AND kind = {(long)kind} AND expiry > {Now}
        """,
        row => (row.Number(0), row.Text(1)));

    /// <summary>
    /// An address that was opened for the learner stands in the list of processes, where other users of the machine can read it. So it
    /// is good for one visit, whose page keeps another token. A link that was written into a letter stays good.
    /// </summary>
    public Guid Visit(Guid token)
    {
        if (show is null) return token;
        var next = Sessions.NewToken();
        database.Execute($"UPDATE letters SET token = {Sessions.Hash(next)} WHERE token = {Sessions.Hash(token)}");
        return next;
    }

    /// <summary>Makes all links of a kind useless that an account was sent.</summary>
    public void Withdraw(LetterKind kind, long account) =>
        database.Execute($"DELETE FROM letters WHERE account = {account} AND kind = {(long)kind}");

    private void Write(Template template, string email, Uri link, DateTime sent, Guid token)
    {
        var name = string.Create(CultureInfo.InvariantCulture, $"{sent:yyyyMMdd-HHmmss-fff}-{template.Page}-{token.ToString()[..8]}.txt");
        WholeFile.Write(Path.Combine(outbox, name), $"To: {email}\nSubject: {template.Subject}\n\n{template.Text}\n{link}\n", secret: true);
    }

    private sealed record Template(string Page, TimeSpan Lifetime, string Subject, string Text);
}
