namespace Norvi.app.ui;

/// <summary>The navigation bar.</summary>
public sealed class ToolBarPanel : Component
{
    [Part] private readonly Label centerTitle = null!;

    public enum ToolBarMode
    {
        Home = 0,
        Browser = 1,
        SingleScreen = 2,
        Game = 3,
        TitleOnly = 4,
    }

    public string CenterTitle { set => centerTitle.Text = value; }

    public void SetToolbarMode(ToolBarMode mode)
    {
    }
}
