/*
 * Passes calls straight to ShowWebviewPluginNative and raises events of its own: OnShow directly
 * within Show, OnHide by way of the given context.
 */
namespace Norvi.util.web;

/// <summary>The application's web view: it hands everything to the platform's variant, and brings that one's events to the main thread.</summary>
public sealed class ShowWebViewPlugin : IWebView, IDisposable
{
    private readonly SynchronizationContext context;
    private readonly ShowWebviewPluginNative native = new();

    /// <param name="context">That of the main thread.</param>
    public ShowWebViewPlugin(SynchronizationContext context)
    {
        this.context = context;
        Log.Warning($"Using fallback verison of ShowWebviewPlugin on {Device.Facts.Platform}");
        native.SetUnsafeSSL(false);
        native.OnHide += PostHide;
    }

    public event Action? OnShow;
    public event Action? OnHide;

    public void Show(string title, string url)
    {
        native.Show(title, url);
        // If the page cannot be opened, the native side has already reported a hide by now, but
        // PostHide posts it instead of calling the handlers within Show.
        Guard.Tell(OnShow, handler => handler(), nameof(OnShow));
    }

    /// <summary>
    /// Raises no OnHide, because the panel is destroyed without its closed action being called.
    /// </summary>
    public void Hide() => native.Hide();

    /// <summary>
    /// After a link of the application's own scheme has closed the panel, this is that link, until
    /// the next Show or Hide.
    /// </summary>
    public string GetURL() => native.GetURL();

    public void EvalJS(string js) => native.EvalJS(js);

    public void SetMaxSize(int width, int height) => native.SetMaxSize(width, height);

    public void SetUserAgent(string userAgent) => native.SetUserAgent(userAgent);

    public void ClearCookies() => native.ClearCookies();

    public void Dispose()
    {
        native.OnHide -= PostHide;
        native.Dispose();
    }

    /// <summary>
    /// OnHide is read when the posted call runs, so the handlers subscribed at that moment are
    /// told.
    /// </summary>
    private void PostHide() => context.Post(_ => Guard.Tell(OnHide, handler => handler(), nameof(OnHide)), null);
}
