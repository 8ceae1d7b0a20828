namespace Norvi.app.ui;

/// <summary>A button with a text.</summary>
public sealed class MenuButton : Component
{
    [Part] private readonly Label m_ButtonText = null!;

    public Button Button => Get<Button>()!;

    public string Text { set => m_ButtonText.Text = value; }
}
