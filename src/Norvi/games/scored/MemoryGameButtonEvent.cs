namespace Norvi.app.events.game;

/// <summary>A button of the memory game was pressed.</summary>
public sealed class MemoryGameButtonEvent(MemoryGameButtonEvent.eButtonID zID = default) : GameButtonEvent<MemoryGameButtonEvent.eButtonID>(zID)
{
    public enum eButtonID
    {
        Undefined = 0,
        StartGame = 1,
        ReplayPhrase = 2,
    }
}
