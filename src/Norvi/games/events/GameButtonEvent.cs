namespace Norvi.app.events.game;

/// <summary>A button of a game was pressed. Each game has its own kind of this event.</summary>
public abstract class GameButtonEvent<TButton>(TButton buttonID) : QueuedEvent where TButton : struct, Enum
{
    public TButton ButtonID { get; } = buttonID;

    public override string ToString() => $"{GetType()} {ButtonID}";
}
