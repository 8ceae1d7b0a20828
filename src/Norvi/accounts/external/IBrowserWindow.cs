namespace Norvi.app.accounts;

/// <summary>A second window of the browser that the application runs in.</summary>
public interface IBrowserWindow
{
    /// <summary>The window has closed, with the text that its last page left, if any.</summary>
    event Action<string?>? OnHide;

    void OpenWindow(string url);

    void CloseWindow();
}
