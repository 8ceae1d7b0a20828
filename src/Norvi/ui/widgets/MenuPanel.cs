namespace Norvi.app.ui;

/// <summary>A page with a card in its middle, for texts and buttons below each other.</summary>
public sealed class MenuPanel : Component
{
    [Part] private readonly SceneObject panel = null!;

    /// <summary>The card, which grows with what is attached to it.</summary>
    public SceneObject m_MenuPanel => panel;
}
