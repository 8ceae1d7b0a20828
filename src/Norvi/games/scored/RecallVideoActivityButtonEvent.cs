namespace Norvi.app.events.game;

/// <summary>A button of the recall game on video was pressed.</summary>
public sealed class RecallVideoActivityButtonEvent(RecallButtonEvent.eButtonID zID) : RecallButtonEvent(zID);
