namespace Norvi.app.ui;

/// <summary>The room between the navigation bar and the footer in which a card game is played.</summary>
public sealed class GamePanel : Component
{
    /// <summary>Holds the widgets of the game, one below the other.</summary>
    [Part] public SceneObject ActivityArea { get; private set; } = null!;
}
