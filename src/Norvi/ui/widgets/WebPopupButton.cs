namespace Norvi.app.ui;

/// <summary>Opens an address in the system's browser. Any text may be given; only web pages and mail addresses are opened.</summary>
public sealed class WebPopupButton : Component, IPointerClick, ISubmit
{
    private string targetUrl = "";

    /// <summary>The system has not taken the address.</summary>
    public event Action? NotOpened;

    public static WebPopupButton Create(SceneObject button, string targetUrl)
    {
        var link = button.Add<WebPopupButton>();
        link.targetUrl = targetUrl;
        return link;
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (e.Button == PointerButton.Primary) OnSubmit();
    }

    public void OnSubmit()
    {
        if (OpenUrl.Open(targetUrl)) return;
        Log.Warning($"Not opened: {targetUrl}");
        NotOpened?.Invoke();
    }
}
