namespace Norvi.Plugins.WebGL;

/// <summary>The entry points of a reader inside a browser page. Elsewhere they check their arguments and say that there is none.</summary>
public static class WebGLSQLiteReader
{
    public static void Open(string url)
    {
        ArgumentNullException.ThrowIfNull(url);
        throw OnlyInBrowser();
    }

    public static void Open(Stream stream)
    {
        ArgumentNullException.ThrowIfNull(stream);
        if (!stream.CanRead) throw new InvalidOperationException("Stream must be readable.");
        if (!stream.CanSeek) throw new InvalidOperationException("Stream must be seekable.");
        throw OnlyInBrowser();
    }

    public static int OpenBuffer(byte[] buffer, int length) => throw OnlyInBrowser();

    public static void Close() => throw OnlyInBrowser();

    public static bool IsLoaded() => throw OnlyInBrowser();

    public static string ExecuteQuery(string zQuery) => throw OnlyInBrowser();

    private static PlatformNotSupportedException OnlyInBrowser() => BrowserPage.Missing(nameof(WebGLSQLiteReader));
}
