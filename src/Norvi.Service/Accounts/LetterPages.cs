using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Norvi.Service.Hosting;
using Norvi.Service.Storage;

namespace Norvi.Service.Accounts;

/// <summary>The pages to which the links of letters lead.</summary>
internal sealed class LetterPages(Database database, AccountStore accounts, Sessions sessions, Letters letters)
{
    private const string NewPassword = "password";
    private static readonly Page Useless = Page.Refusal("This link is no longer good. Please ask for a new letter in Norvi.");

    public void Offer(IEndpointRouteBuilder routes)
    {
        routes.MapGet("letters/verify", context => Verify(context.Request).ExecuteAsync(context));
        routes.MapGet("letters/password", context => AskForPassword(context.Request).ExecuteAsync(context));
        routes.MapPost("letters/password", async context => await (await SetPassword(context.Request)).ExecuteAsync(context));
    }

    private Page Verify(HttpRequest request) =>
        Find(request, LetterKind.Verification) is { } letter && accounts.Verify(letter.Account, letter.Email)
            ? new Page("Thank you", "Your e-mail address is verified. You can close this page.")
            : Useless;

    private Page AskForPassword(HttpRequest request) => Find(request, LetterKind.NewPassword) is null
        ? Useless
        : new Page("A new password", "It needs at least six characters.")
        {
            Fields = [new PageField(NewPassword, "New password", "password")],
        };

    private async Task<Page> SetPassword(HttpRequest request)
    {
        var form = await request.ReadForm();
        var chosen = form[NewPassword].ToString();
        if (Find(request, LetterKind.NewPassword) is null) return Useless;
        if (!AccountStore.IsPassword(chosen)) return AskForPassword(request);

        var password = await PasswordHash.Of(chosen);
        return database.InTransaction(() =>
        {
            // The link may have been used while the hash was worked out.
            if (Find(request, LetterKind.NewPassword) is not { } letter) return Useless;
            accounts.SetPassword(letter.Account, password);
            sessions.CloseAll(letter.Account);
            letters.Withdraw(LetterKind.NewPassword, letter.Account);
            return new Page("Your password is changed", "You can sign in to Norvi with it now.");
        });
    }

    private (long Account, string Email)? Find(HttpRequest request, LetterKind kind) =>
        Guid.TryParse(request.Query["token"], out var token) ? letters.Find(kind, token) : null;
}
