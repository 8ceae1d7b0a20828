/*
 * Serves the pages for terms, privacy and support, each written in the language found for the
 * request. A shared local method maps a path to a function that fills in the page's text, and adds
 * the title and links to the other pages from one table.
 */
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Norvi.Service.Accounts;

namespace Norvi.Service.Hosting;

/// <summary>What the application's links tell: the agreement, what is kept where, and where the log lies.</summary>
internal sealed class HelpPages(ServiceOptions options)
{
    /// <summary>
    /// Each path mapped below must stand here exactly once, or its page fails when requested. The
    /// deletion page is only linked to from here.
    /// </summary>
    private static readonly (string Path, string Title)[] Pages =
    [
        ("terms", "pk_terms_and_conditions"),
        ("privacy", "pk_view_privacy_policy"),
        ("support", "pk_norvi_support"),
        (DeletionPage.Path, "pk_delete_account"),
    ];

    public void Offer(IEndpointRouteBuilder routes)
    {
        // The folder that holds the settings file or, without one, the parent of the data folder.
        var application = Path.GetDirectoryName(options.ClientSettings ?? options.Data)!;
        Map("terms", texts => texts.Fill("pk_user_agreement", options.Time.GetLocalNow().Year));
        Map("privacy", texts => texts.Fill("pk_page_privacy", application, options.Data));
        Map("support", texts => texts.Fill("pk_page_support", Path.Combine(application, "norvi.log")));

        void Map(string path, Func<PageTexts, string> write) => routes.MapGet(path, context =>
        {
            var texts = PageTexts.For(context.Request);
            var others = Pages.Where(page => page.Path != path).Select(page => ($"{page.Path}?lang={texts.Language}", texts[page.Title]));
            var title = texts[Pages.Single(page => page.Path == path).Title];
            return new Page(title, write(texts)) { Language = texts.Language, Links = [.. others] }.ExecuteAsync(context);
        });
    }
}
