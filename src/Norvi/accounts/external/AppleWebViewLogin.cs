namespace Norvi.app.accounts;

/// <summary>Apple's page in the web view.</summary>
public sealed class AppleWebViewLogin(IWebView webView) : WebViewPluginLogin(webView)
{
    protected override string PopupTitle => GUIDictionaryKeys.PhraseKey_Login_With_Apple.Translate();

    protected override bool IsLoginDomain(string url) => AppleUtilities.IsAppleDomain(url);

    protected override bool RedirectSuccess(string url, out RedirectTokens tokens) => AppleUtilities.TryHandleRedirectUrl(url, out tokens);
}
