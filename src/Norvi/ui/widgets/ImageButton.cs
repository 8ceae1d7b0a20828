namespace Norvi.app.ui;

/// <summary>A button that is a picture, with an outline while it is the chosen one.</summary>
public sealed class ImageButton : MenuButton
{
    [Part] private readonly Image m_Icon = null!;
    [Part] private readonly SceneObject m_Highlight = null!;

    public void SetIcon(Sprite? sprite) => m_Icon.Sprite = sprite;

    public void EnableHighlight(bool enable) => m_Highlight.ActiveSelf = enable;
}
