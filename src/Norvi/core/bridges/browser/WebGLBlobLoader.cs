namespace Norvi.Plugins.WebGL;

/// <summary>Gives bytes an address inside a browser page. It fails anywhere else.</summary>
public static class WebGLBlobLoader
{
    public static string GetObjectUrlFromBuffer(byte[] buffer, int length, string mimeType) => throw BrowserPage.Missing(nameof(WebGLBlobLoader));

    public static void RevokeObjectUrl(string objectUrl) => throw BrowserPage.Missing(nameof(WebGLBlobLoader));
}
