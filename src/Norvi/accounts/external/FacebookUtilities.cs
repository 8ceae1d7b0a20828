using static Norvi.app.accounts.SharedUtilities;

namespace Norvi.app.accounts;

/// <summary>What the application knows of signing in with Facebook.</summary>
public static class FacebookUtilities
{
    /// <summary>The issuer that such accounts carry.</summary>
    public const string ENTITY_ID = "https://facebook.com";

    public const string CUSTOM_USER_AGENT =
        "Mozilla/5.0 (iPad; CPU OS 8_1 like Mac OS X) AppleWebKit/600.1.4 (KHTML, like Gecko) Version/8.0 Mobile/13F69 Safari/600.1.4";

    public const string RESPONSE_TYPE = "token";
    public const string ACCESS_TOKEN = "access_token";

    public const string HIDE_BANNER_JS = """
        ["outdatedBrowserBanner", "header-notices"].forEach(function (id) {
            var banner = document.getElementById(id);
            if (banner) banner.style.display = "none";
        });
        """;

    public static readonly IReadOnlyList<string> READ_PERMISSIONS = ["email", "public_profile"];

    public static string BLANK_URL => $"{SiteOf(Settings.FacebookMainSite)}/connect/blank.html#_=_";

    public static string REDIRECT_URL => $"{SiteOf(Settings.FacebookMainSite)}/connect/login_success.html";

    private static ServiceSettings Settings => ServiceSettings.Current;

    public static bool IsFacebookDomain(string url) =>
        StartsWithAny(url, SiteOf(Settings.FacebookSite), SiteOf(Settings.FacebookMobileSite), SiteOf(Settings.FacebookMainSite));

    public static bool TryHandleRedirectUrl(string url, out RedirectTokens tokens) =>
        RedirectTokens.TryRead(url, REDIRECT_URL, ACCESS_TOKEN, null, out tokens);
}
