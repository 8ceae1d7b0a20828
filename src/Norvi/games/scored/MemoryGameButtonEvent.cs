namespace Norvi.app.events.game;

/// <summary>A button of the memory game was pressed.</summary>
public sealed class MemoryGameButtonEvent(ListeningGameButtonEvent.eButtonID zID = default) : ListeningGameButtonEvent(zID);
