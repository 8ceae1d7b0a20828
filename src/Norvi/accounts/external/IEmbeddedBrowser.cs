namespace Norvi.app.accounts;

/// <summary>A browser that lies among the widgets of a screen.</summary>
public interface IEmbeddedBrowser
{
    string Url { get; set; }
}

/// <summary>Views that can show a provider's page in a browser of their own.</summary>
public interface IEmbeddedBrowserViews
{
    /// <exception cref="NotImplementedException">These views have none.</exception>
    IEmbeddedBrowser Browser { get; }

    void SetupEmbeddedWebView(string url);

    void HideWebViewBrowser();
}
