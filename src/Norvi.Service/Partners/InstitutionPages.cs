/*
 * Serves the web pages on which a learner enters a name or e-mail address, and stores the result
 * as a confirmed identity in Institutions. The SAML page stores it under the session identifier
 * from the address, which TellIdentity and the SAML sign-in later look up. The Apple and Facebook
 * pages make a new token instead and lead the browser by way of a local address to the
 * application, which can sign in with it. ReadIdentity turns each form into an identity, and
 * FindSession guards the SAML pages.
 */
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Norvi.Service.Accounts;
using Norvi.Service.Hosting;

namespace Norvi.Service.Partners;

/// <summary>The pages on which learners confirm who they are: those of the test institution, and stand-ins for Apple's and Facebook's.</summary>
internal sealed class InstitutionPages(Institutions institutions)
{
    /// <summary>
    /// Redirects to this scheme hand the query over to the application instead of loading a page.
    /// </summary>
    private const string Application = "norvione://";
    private const string AccessToken = "access_token";
    private const string StandIn = "This page stands in for the real one.";
    private static readonly PageField[] NameAndEmail = [new("name", "Name"), new("email", "E-mail address", "email")];

    /// <summary>Every start of the application asks for the list, also of a service that knows no institution.</summary>
    public void OfferProviders(IEndpointRouteBuilder routes) => routes.MapGet("SamlLogin/Providers/True", context =>
        new JsonReply(new IdentityProviderList { Providers = institutions.Providers }).ExecuteAsync(context));

    /// <summary>
    /// Maps the sign-in pages only; the list of providers has its own method, so it can be offered
    /// without them. Each form is shown by GET and handled by POST on the same path.
    /// </summary>
    public void Offer(IEndpointRouteBuilder routes)
    {
        routes.MapGet("SamlLogin/Identity", TellIdentity);
        routes.MapGet("SamlLogin", context => AskForIdentity(context.Request).ExecuteAsync(context));
        routes.MapPost("SamlLogin", async context => await (await Confirm(context.Request)).ExecuteAsync(context));
        var apple = new Page("Sign in with Apple", StandIn) { Fields = NameAndEmail };
        routes.MapGet("auth/authorize", apple.ExecuteAsync);
        routes.MapPost("auth/authorize", async context => await (await GiveOutToken(context.Request)).ExecuteAsync(context));
        routes.MapPost("Apple", ReturnToApplication);
        routes.MapGet("v2.9/dialog/oauth", new Page("Log in with Facebook", StandIn) { Fields = NameAndEmail }.ExecuteAsync);
        routes.MapPost("v2.9/dialog/oauth", GiveOutAccessToken);
        // Second hop of the Facebook path: the token arrives in the query and moves on under the
        // same name to the application.
        routes.MapGet("Facebook/", (HttpContext context) =>
            context.Response.Redirect(Application + QueryString.Create(AccessToken, context.Request.Query[AccessToken].ToString())));
    }

    /// <summary>
    /// An unreadable, unknown or expired session gives 404. The name shown is the e-mail address
    /// when there is one.
    /// </summary>
    private async Task TellIdentity(HttpContext context)
    {
        if (Guid.TryParse(context.Request.Query["sessionId"], out var session) && institutions.FindConfirmed(session) is { } identity)
            await new JsonReply(new { IdentityProvider = identity.Issuer, Name = identity.Email ?? identity.Name }).ExecuteAsync(context);
        else context.Response.StatusCode = StatusCodes.Status404NotFound;
    }

    private Page AskForIdentity(HttpRequest request) => FindSession(request) is { } session
        ? new Page(session.Provider.Name ?? "", "Who are you?") { Fields = NameAndEmail }
        : Page.Refusal("This institution or session is unknown.");

    /// <summary>
    /// Session and institution are read from the query on POST too, so the form must be sent to the
    /// address it was shown at. Either failure goes back to AskForIdentity, which shows a refusal
    /// for a bad session and the empty form again for unusable input.
    /// </summary>
    private async Task<Page> Confirm(HttpRequest request)
    {
        if (FindSession(request) is not { } session) return AskForIdentity(request);
        // EntityID can't be null here, as FindSession only returns a provider that has one.
        if (await ReadIdentity(request, session.Provider.EntityID!) is not { } identity) return AskForIdentity(request);
        institutions.Confirm(session.Id, identity);
        return new Page("Thank you", "You can close this page and go on in Norvi.");
    }

    /// <summary>What Apple does then: the browser posts the token to the address that the application names, here always our own.</summary>
    private async Task<Page> GiveOutToken(HttpRequest request)
    {
        if (await ReadIdentity(request, Institutions.Apple) is not { } identity) return Page.Refusal("Please give your e-mail address.");
        var token = Sessions.NewToken();
        // Stored before the page goes out, so the token already works when the application gets
        // it. The code is a signature over the token; Institutions.Check computes it again and
        // compares it with the user name, while the token comes as the password.
        institutions.Confirm(token, identity);
        return new Page("Thank you", "Back to Norvi?")
        {
            Target = "/Apple",
            Fields = [new("code", "", "hidden", institutions.CodeOf(token)), new("id_token", "", "hidden", token.ToString())],
        };
    }

    /// <summary>What Facebook does then: it leads to the address that the application names, here always our own.</summary>
    private async Task GiveOutAccessToken(HttpContext context)
    {
        if (await ReadIdentity(context.Request, Institutions.Facebook) is not { } identity)
        {
            await Page.Refusal("Please give your e-mail address.").ExecuteAsync(context);
            return;
        }
        // Facebook's path has no code: Check needs only the token and a confirmed identity of this
        // issuer.
        var token = Sessions.NewToken();
        institutions.Confirm(token, identity);
        context.Response.Redirect("/Facebook/" + QueryString.Create(AccessToken, token.ToString()));
    }

    /// <summary>
    /// Moves the two hidden fields from the posted form into the query of a redirect, since the
    /// application is opened by address. They are tested later, when it signs in.
    /// </summary>
    private static async Task ReturnToApplication(HttpContext context)
    {
        var form = await context.Request.ReadForm();
        var query = QueryString.Create(new Dictionary<string, string?> { ["id_token"] = form["id_token"], ["code"] = form["code"] });
        context.Response.Redirect(Application + query);
    }

    /// <summary>
    /// Null means unusable input: an ill-formed address, even beside a good name, or neither field
    /// filled. A name alone is enough.
    /// </summary>
    private static async Task<OutsideIdentity?> ReadIdentity(HttpRequest request, string issuer)
    {
        var form = await request.ReadForm();
        var (name, email) = (form["name"].ToString().Trim(), form["email"].ToString().Trim());
        if (email.Length > 0 && !AccountStore.IsEmail(email)) return null;
        var subject = email.Length > 0 ? email.ToLowerInvariant() : name;
        return subject.Length == 0 ? null : new OutsideIdentity(issuer, subject, name, email.Length > 0 ? email : null);
    }

    /// <summary>
    /// Needs a non-empty GUID in sessionId and, in idp, the entity of an institution of the SAML
    /// type. The identifier need not be known beforehand: it comes from the address and gets its
    /// meaning once Confirm stores an identity under it.
    /// </summary>
    private (Guid Id, IdentityProvider Provider)? FindSession(HttpRequest request) =>
        Guid.TryParse(request.Query["sessionId"], out var id) && id != Guid.Empty
            && institutions.FindWithPage(request.Query["idp"]) is { EntityID: not null } provider
                ? (id, provider)
                : null;
}
