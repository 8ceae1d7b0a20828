namespace Norvi.app.ui;

/// <summary>Has a button of the navigation bar sound as soon as it is pressed, whatever becomes of the press.</summary>
public sealed class ToolBarClickDownHandler : Component, IPointerDown
{
    public string audioClipName { get; set; } = AudioPlaybackController.ButtonTap;

    public void OnPointerDown(PointerEvent e)
    {
        if (e.Button == PointerButton.Primary && !LayoutManager.IsLoading) AudioManager.PlayInterfaceSound(audioClipName);
    }
}
