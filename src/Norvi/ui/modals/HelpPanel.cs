namespace Norvi.app.ui;

/// <summary>Explains a game while its topic is fetched. So far it never opens.</summary>
public sealed class HelpPanel : Component
{
    public bool IsOpen => false;
}
