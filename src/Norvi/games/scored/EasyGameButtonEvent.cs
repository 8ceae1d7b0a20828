namespace Norvi.app.events.game;

/// <summary>A button of the easy game was pressed.</summary>
public sealed class EasyGameButtonEvent(ListeningGameButtonEvent.eButtonID zID) : ListeningGameButtonEvent(zID);
