namespace Norvi.app.events.game;

/// <summary>A button of the recall game was pressed.</summary>
public sealed class RecallActivityButtonEvent(RecallButtonEvent.eButtonID zID) : RecallButtonEvent(zID);
