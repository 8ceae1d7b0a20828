namespace Norvi.app.events.game;

/// <summary>A button of the quiz game was pressed.</summary>
public sealed class QuizGameButtonEvent(ListeningGameButtonEvent.eButtonID zID = default) : ListeningGameButtonEvent(zID);
