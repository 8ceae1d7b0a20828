/*
 * Answers the links that Letters.Send makes: one verifies an address, the other leads to a form
 * for a new password. Letters.Find looks up the token, and when it finds no letter the answer is
 * the page from Useless. A password takes two requests: AskForPassword puts a token into a hidden
 * field, and SetPassword reads it from there, looks it up again and stores the hash.
 */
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
    private const string Token = "token";

    public void Offer(IEndpointRouteBuilder routes)
    {
        routes.MapGet("letters/verify", context => Verify(context.Request).ExecuteAsync(context));
        routes.MapGet("letters/password", context => AskForPassword(context.Request).ExecuteAsync(context));
        routes.MapPost("letters/password", async context => await (await SetPassword(context.Request)).ExecuteAsync(context));
    }

    private static Page Useless(PageTexts texts) =>
        new(texts["pk_error_title"], texts["pk_page_old_link"]) { Language = texts.Language, Status = StatusCodes.Status400BadRequest };

    /// <summary>
    /// A missing or malformed token becomes Guid.Empty, which then finds no letter, so callers need
    /// no case of their own for it.
    /// </summary>
    private static Guid TokenIn(string? text) => Guid.TryParse(text, out var token) ? token : Guid.Empty;

    private static Page PasswordForm(PageTexts texts, string email, Guid token, string? problem = null) => new(texts["pk_reset_password"], email)
    {
        Language = texts.Language,
        Problem = problem,
        Fields = [new PageField(NewPassword, texts["pk_new_password"], "password"), new PageField(Token, "", "hidden", token.ToString())],
        Button = texts["pk_reset_password"],
    };

    private Page Verify(HttpRequest request)
    {
        var texts = PageTexts.For(request);
        // The letter isn't withdrawn, so its link can be opened again until it expires or the
        // account's address changes.
        return letters.Find(LetterKind.Verification, TokenIn(request.Query[Token])) is { } letter && accounts.Verify(letter.Account, letter.Email)
            ? new Page(letter.Email, texts["pk_page_email_verified"]) { Language = texts.Language }
            : Useless(texts);
    }

    private Page AskForPassword(HttpRequest request)
    {
        var texts = PageTexts.For(request);
        var token = TokenIn(request.Query[Token]);
        // Find and Visit share a transaction, as Visit may swap the stored token. The form then
        // carries the new one, and opening the link again leads to Useless.
        return database.InTransaction(() => letters.Find(LetterKind.NewPassword, token) is { } letter
            ? PasswordForm(texts, letter.Email, letters.Visit(token))
            : Useless(texts));
    }

    private async Task<Page> SetPassword(HttpRequest request)
    {
        var texts = PageTexts.For(request);
        var form = await request.ReadForm();
        // The form's token comes first, since Visit may have made the one in the address useless.
        // The query counts only when the field is missing; an empty field gives Guid.Empty.
        var (chosen, token) = (form[NewPassword].ToString(), TokenIn(form[Token].FirstOrDefault() ?? request.Query[Token]));
        if (letters.Find(LetterKind.NewPassword, token) is not { } letter) return Useless(texts);
        if (!AccountStore.IsPassword(chosen))
            return PasswordForm(texts, letter.Email, token, texts.Fill("pk_password_too_short", AccountStore.ShortestPassword));

        var password = await PasswordHash.Of(chosen);
        return database.InTransaction(() =>
        {
            // The link may have been used while the hash was worked out.
            if (letters.Find(LetterKind.NewPassword, token) is null) return Useless(texts);
            accounts.SetPassword(letter.Account, password);
            // Ends sessions opened through an institution too, so the learner has to sign in again
            // everywhere.
            sessions.CloseAll(letter.Account);
            // Uses up this link and any other for a new password that the account was sent.
            letters.Withdraw(LetterKind.NewPassword, letter.Account);
            return new Page(texts["pk_reset_password"], texts["pk_page_password_changed"]) { Language = texts.Language };
        });
    }
}
