namespace Norvi.Plugins.WebGL;

/// <summary>Tells a browser page that the application has started. It fails anywhere else.</summary>
public static class WebGLSystemReady
{
    public static int NotifySystemManagerStarted() => throw BrowserPage.Missing(nameof(WebGLSystemReady));
}
