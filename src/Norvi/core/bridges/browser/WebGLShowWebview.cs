namespace Norvi.Plugins.WebGL;

/// <summary>A browser page's second window, for a sign-in. Anywhere else nothing happens.</summary>
public static class WebGLShowWebview
{
    public static void OpenWindow(string eventHandler, string url) { }

    public static void CloseWindow() { }
}
