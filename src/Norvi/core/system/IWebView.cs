namespace Norvi.util.web;

/// <summary>Shows the learner a web page, for a sign-in, and tells when that is over.</summary>
public interface IWebView
{
    /// <summary>Raised inside <see cref="Show"/>.</summary>
    event Action? OnShow;

    /// <summary>
    /// The learner is back, a link has led back, or the page could not be opened. Raised in the frame after, and never for
    /// <see cref="Hide"/>.
    /// </summary>
    event Action? OnHide;

    void Show(string title, string url);

    void Hide();

    /// <summary>The address that was shown last, or the link that has led back from it; empty after <see cref="Hide"/>.</summary>
    string GetURL();

    void EvalJS(string js);

    void SetMaxSize(int width, int height);

    void SetUserAgent(string userAgent);

    void ClearCookies();
}
