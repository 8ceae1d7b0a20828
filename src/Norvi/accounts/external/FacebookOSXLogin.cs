namespace Norvi.app.accounts;

/// <summary>Facebook's page in the web view: the way of every desktop.</summary>
public sealed class FacebookOSXLogin : WebViewPluginLogin
{
    public FacebookOSXLogin(IWebView webView) : base(webView) => OnLoginDomainLoaded += () => WebView.EvalJS(FacebookUtilities.HIDE_BANNER_JS);

    protected override string PopupTitle => GUIDictionaryKeys.PhraseKey_Login_With_Facebook.Translate();

    protected override bool IsLoginDomain(string url) => FacebookUtilities.IsFacebookDomain(url);

    protected override bool RedirectSuccess(string url, out RedirectTokens tokens) => FacebookUtilities.TryHandleRedirectUrl(url, out tokens);

    protected override bool URLConsideredEmpty(string url) => WebViewHidden || url.Length == 0 || url == FacebookUtilities.BLANK_URL;
}
