namespace Norvi.Plugins.WebGL;

/// <summary>Asks a browser page for its browser. It fails anywhere else.</summary>
public static class WebGLBrowserInfo
{
    public static string GetUserAgent() => throw BrowserPage.Missing(nameof(WebGLBrowserInfo));
}
