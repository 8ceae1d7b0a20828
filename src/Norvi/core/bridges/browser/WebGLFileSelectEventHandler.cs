namespace Norvi.Plugins.WebGL;

/// <summary>Hears from a browser page which file was picked.</summary>
public sealed class WebGLFileSelectEventHandler : Component
{
    /// <summary>Told the file's name and its address.</summary>
    public event Action<string, string>? OnFileSelect;

    /// <param name="result">Name and address, joined by "|". Anything else is no choice.</param>
    public void HandleFileSelect(string result)
    {
        if (result.Split('|') is [var name, var address, ..]) OnFileSelect?.Invoke(name, address);
    }
}
