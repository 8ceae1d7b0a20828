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

    public void Offer(IEndpointRouteBuilder routes)
    {
        routes.MapGet("letters/verify", context => Verify(context.Request).ExecuteAsync(context));
        routes.MapGet("letters/password", context => AskForPassword(context.Request).ExecuteAsync(context));
        routes.MapPost("letters/password", async context => await (await SetPassword(context.Request)).ExecuteAsync(context));
    }

    private static Page Useless(PageTexts texts) =>
        new(texts["pk_error_title"], texts["pk_page_old_link"]) { Language = texts.Language, Status = StatusCodes.Status400BadRequest };

    private Page Verify(HttpRequest request)
    {
        var texts = PageTexts.For(request);
        return Find(request, LetterKind.Verification) is { } letter && accounts.Verify(letter.Account, letter.Email)
            ? new Page(letter.Email, texts["pk_page_email_verified"]) { Language = texts.Language }
            : Useless(texts);
    }

    private Page AskForPassword(HttpRequest request, bool isTooShort = false)
    {
        var texts = PageTexts.For(request);
        if (Find(request, LetterKind.NewPassword) is not { } letter) return Useless(texts);
        return new Page(texts["pk_reset_password"], letter.Email)
        {
            Language = texts.Language,
            Problem = isTooShort ? texts.Fill("pk_password_too_short", AccountStore.ShortestPassword) : null,
            Fields = [new PageField(NewPassword, texts["pk_new_password"], "password")],
            Button = texts["pk_reset_password"],
        };
    }

    private async Task<Page> SetPassword(HttpRequest request)
    {
        var texts = PageTexts.For(request);
        var form = await request.ReadForm();
        var chosen = form[NewPassword].ToString();
        if (Find(request, LetterKind.NewPassword) is null) return Useless(texts);
        if (!AccountStore.IsPassword(chosen)) return AskForPassword(request, isTooShort: true);

        var password = await PasswordHash.Of(chosen);
        return database.InTransaction(() =>
        {
            // The link may have been used while the hash was worked out.
            if (Find(request, LetterKind.NewPassword) is not { } letter) return Useless(texts);
            accounts.SetPassword(letter.Account, password);
            sessions.CloseAll(letter.Account);
            letters.Withdraw(LetterKind.NewPassword, letter.Account);
            return new Page(texts["pk_reset_password"], texts["pk_page_password_changed"]) { Language = texts.Language };
        });
    }

    private (long Account, string Email)? Find(HttpRequest request, LetterKind kind) =>
        Guid.TryParse(request.Query["token"], out var token) ? letters.Find(kind, token) : null;
}
