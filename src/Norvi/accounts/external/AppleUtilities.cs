using static Norvi.app.accounts.SharedUtilities;

namespace Norvi.app.accounts;

/// <summary>What the application knows of signing in with Apple.</summary>
public static class AppleUtilities
{
    /// <summary>The issuer that such accounts carry.</summary>
    public const string ENTITY_ID = "https://appleid.apple.com";

    public const string CODE = "code";
    public const string ID_TOKEN = "id_token";
    public const string RESPONSE_MODE_FORM_POST = "form_post";
    public const string RESPONSE_TYPE = "code id_token";

    /// <summary>The beginning of every link to the application.</summary>
    public const string DEEPLINK_URL = "norvione://";

    public static string SERVICE_ID => Settings.AppleServiceId;

    public static string REDIRECT_URL => $"{SiteOf(Settings.SupportHost)}/redirect";

    private static ServiceSettings Settings => ServiceSettings.Current;

    public static bool IsAppleDomain(string url) => StartsWithAny(url, SiteOf(Settings.AppleIdSite), SiteOf(Settings.AppleMainSite));

    public static bool TryHandleRedirectUrl(string url, out RedirectTokens tokens) => RedirectTokens.TryRead(url, REDIRECT_URL, ID_TOKEN, CODE, out tokens);
}
