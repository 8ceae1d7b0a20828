namespace Norvi.app.accounts;

/// <summary>Signs in through a browser inside the sign-in screen, for views that have one.</summary>
public abstract class EmbeddedWebViewLogin : InternalBrowserLogin
{
    private readonly IEmbeddedBrowserViews views;

    protected EmbeddedWebViewLogin(IEmbeddedBrowserViews views)
    {
        this.views = views;
        OnLoginStart += views.SetupEmbeddedWebView;
        OnTokenRetrieved += views.HideWebViewBrowser;
        OnLoginCancelled += views.HideWebViewBrowser;
    }

    public IEmbeddedBrowser Browser => views.Browser;

    public override string CurrentURL => Browser.Url;
}
