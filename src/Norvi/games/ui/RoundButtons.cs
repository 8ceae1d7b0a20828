namespace Norvi.app.ui;

/// <summary>Makes the round buttons of the games' footers.</summary>
internal static class RoundButtons
{
    /// <param name="name">That of the field which keeps it.</param>
    public static IconButton CreateRoundButton(
        this IGameObjectContext widgets, string name, string symbol, Action? pressed = null, string path = ButtonTemplates.CirclePath)
    {
        var button = widgets.CreatePrefab<IconButton>(path).SetUp(name, symbol);
        button.Button.Clicked += pressed;
        return button;
    }
}
