namespace Norvi.app.ui;

/// <summary>A button that is a picture. While it is the chosen one, it has an outline and the application's colour.</summary>
public sealed class ImageButton : MenuButton
{
    [Part] private readonly Image m_Icon = null!;
    [Part] private readonly SceneObject m_Highlight = null!;

    public void SetIcon(Sprite? sprite) => m_Icon.Sprite = sprite;

    public void EnableHighlight(bool enable)
    {
        m_Highlight.ActiveSelf = enable;
        m_Icon.Color = enable ? ColourSwitcher.CurrentColor.Shade(.87f) : Look.Ink;
    }
}
