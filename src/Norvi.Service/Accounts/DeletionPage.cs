/*
 * Shows a form on GET and handles it on POST, both at the same path. Delete looks the account up
 * by its address, checks the password and then has AccountStore.DeleteUnchanged remove it in a
 * transaction. A failure shows the form again through Ask, with the reason and the address typed
 * before.
 */
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Norvi.Service.Hosting;
using Norvi.Service.Storage;

namespace Norvi.Service.Accounts;

/// <summary>The page on which learners delete their account. It asks for the password, so nobody else's page can send its form.</summary>
internal sealed class DeletionPage(Database database, AccountStore accounts)
{
    public const string Path = "delete";

    private const string Email = "email";
    private const string Password = "password";

    public void Offer(IEndpointRouteBuilder routes)
    {
        routes.MapGet(Path, context => Ask(PageTexts.For(context.Request)).ExecuteAsync(context));
        routes.MapPost(Path, async context => await (await Delete(context.Request)).ExecuteAsync(context));
    }

    /// <summary>
    /// The password field is left empty when the form is shown again.
    /// </summary>
    private static Page Ask(PageTexts texts, string email = "", string? problem = null) => new(texts["pk_delete_account"], texts["pk_page_delete_account"])
    {
        Language = texts.Language,
        Problem = problem,
        Fields = [new(Email, texts["pk_email"], "email", email), new(Password, texts["pk_password"], "password")],
        Button = texts["pk_delete_account"],
    };

    private async Task<Page> Delete(HttpRequest request)
    {
        var texts = PageTexts.For(request);
        var form = await request.ReadForm();
        var email = form[Email].ToString();
        if (accounts.FindByEmail(email) is not { } account) return Ask(texts, email, texts["pk_page_unknown_email"]);
        // Checking a password takes long enough for somebody to change it.
        var isDeleted = await account.HasPassword(form[Password].ToString()) && database.InTransaction(() => accounts.DeleteUnchanged(account));
        // Also reached when the password was right but was changed during the check:
        // DeleteUnchanged then returned false and removed nothing.
        if (!isDeleted) return Ask(texts, email, texts["pk_page_wrong_password"]);
        // Comes after the transaction has ended, and only when the account is gone.
        database.Tidy();
        return new Page(texts["pk_delete_account"], texts["pk_page_account_deleted"]) { Language = texts.Language };
    }
}
