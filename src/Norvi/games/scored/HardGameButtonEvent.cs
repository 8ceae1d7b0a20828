namespace Norvi.app.events.game;

/// <summary>A button of the hard game was pressed.</summary>
public sealed class HardGameButtonEvent(ListeningGameButtonEvent.eButtonID zID) : ListeningGameButtonEvent(zID);
