namespace Norvi.util.web;

/// <summary>
/// The web view of a desktop: the page opens in the system's browser, which tells nothing of it. So a panel waits in the window
/// until the learner says that it is done, or a link of the application's own scheme leads back.
/// </summary>
public class ShowWebviewPluginNative : IDisposable
{
    public const string URL_PROTOCOL = "norvione://";

    private WebViewPanel? panel;
    private string currentUrl = "";

    public ShowWebviewPluginNative() => App.LinkReceived += LinkReceived;

    public event Action? OnHide;

    private bool IsShown => panel is { Alive: true };

    public virtual void Show(string title, string url)
    {
        if (IsShown && url == currentUrl) return;
        Hide();
        if (!WebPage.TryParse(url, out _) || !OpenUrl.Open(url))
        {
            // Not with its address, which holds the session.
            Log.Warning("A page could not be opened in the browser.");
            OnHide?.Invoke();
            return;
        }
        currentUrl = url;
        panel = WebViewPanel.Open(title, closed: () => OnHide?.Invoke());
    }

    public virtual void Hide()
    {
        panel?.Object.Destroy();
        (panel, currentUrl) = (null, "");
    }

    public virtual string GetURL() => currentUrl;

    public virtual void ClearCookies() => Log.Message("Clearing cookies not supported on this platform");

    public virtual void EvalJS(string js) => Log.Message("EvalJS not supported on this platform");

    public virtual void SetMaxSize(int width, int height) => Log.Message("ShowWebviewPlugin SetMaxSize not supported on this platform");

    public virtual void SetUserAgent(string ua) => Log.Message("ShowWebviewPlugin SetUserAgent not supported on this platform");

    public virtual void SetUnsafeSSL(bool unsafeMode) => Log.Message("ShowWebviewPlugin unsafe mode not supported on this platform");

    public virtual void Dispose()
    {
        App.LinkReceived -= LinkReceived;
        Hide();
        GC.SuppressFinalize(this);
    }

    private void LinkReceived(string link)
    {
        if (!IsShown || !link.StartsWith(URL_PROTOCOL, StringComparison.OrdinalIgnoreCase)) return;
        currentUrl = link;
        panel!.Close();
    }
}
