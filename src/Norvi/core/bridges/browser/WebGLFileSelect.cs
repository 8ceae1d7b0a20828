namespace Norvi.Plugins.WebGL;

/// <summary>A browser page's file picker and downloads. Anywhere else nothing happens.</summary>
public static class WebGLFileSelect
{
    /// <param name="eventHandler">The name of the object whose <see cref="WebGLFileSelectEventHandler"/> hears of the choice.</param>
    public static void OpenFileSelect(string eventHandler) { }

    public static void SaveFile(string data, string filename) { }
}
