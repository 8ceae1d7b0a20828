namespace Norvi.Plugins.WebGL;

/// <summary>Keeps the application's files in a browser's storage. It fails anywhere else.</summary>
public static class WebGLIndexedDB
{
    public static bool BrowserSupportsIndexedDB() => throw BrowserPage.Missing(nameof(WebGLIndexedDB));

    public static void SyncFS(bool populate) => throw BrowserPage.Missing(nameof(WebGLIndexedDB));
}
