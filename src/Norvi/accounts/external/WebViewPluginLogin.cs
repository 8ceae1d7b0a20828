/*
 * Runs the sign-in flow of InternalBrowserLogin inside an IWebView. LogIn listens for the view's
 * hiding while the base flow runs, GoToLoginUrl shows the page, and CurrentURL tells where the
 * view stands. A hide sets WebViewHidden, which turns ContinueLogin false.
 */
using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.accounts;

/// <summary>Signs in through the application's web view.</summary>
public abstract class WebViewPluginLogin : InternalBrowserLogin
{
    protected WebViewPluginLogin(IWebView webView)
    {
        WebView = webView;
        // Without this reset, a hide noted in an earlier sign-in would keep ContinueLogin false.
        OnLoginStart += _ => WebViewHidden = false;
        OnTokenRetrieved += webView.Hide;
        OnLoginCancelled += webView.Hide;
    }

    public override string CurrentURL => WebView.GetURL();

    protected IWebView WebView { get; }
    protected bool WebViewHidden { get; private set; }
    protected abstract string PopupTitle { get; }

    /// <summary>The web view outlives the sign-in, so it is listened to only meanwhile.</summary>
    public override async Task<LoginResult> LogIn(IUrlRetriever urlRetriever, CancellationToken token)
    {
        WebView.OnHide += NoteHidden;
        try
        {
            return await base.LogIn(urlRetriever, token);
        }
        finally
        {
            WebView.OnHide -= NoteHidden;
        }

        void NoteHidden() => WebViewHidden = true;
    }

    protected override bool ContinueLogin(CancellationToken token) => !WebViewHidden && base.ContinueLogin(token);

    /// <summary>
    /// The address itself is ignored; only a hidden view counts as empty.
    /// </summary>
    protected override bool URLConsideredEmpty(string url) => WebViewHidden;

    protected override Task GoToLoginUrl(string loginUrl, CancellationToken token)
    {
        WebView.ClearCookies();
        WebView.Show(PopupTitle, loginUrl);
        WebView.SetUserAgent(FacebookUtilities.CUSTOM_USER_AGENT);
        // Checking ContinueLogin too ends the wait when the view is hidden before it has any
        // address.
        return TaskUtility.WaitUntil(() => !ContinueLogin(token) || CurrentURL.Length > 0);
    }
}
