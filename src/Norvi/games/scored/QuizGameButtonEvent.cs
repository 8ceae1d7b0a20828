namespace Norvi.app.events.game;

/// <summary>A button of the quiz game was pressed.</summary>
public sealed class QuizGameButtonEvent(QuizGameButtonEvent.eButtonID zID = default) : GameButtonEvent<QuizGameButtonEvent.eButtonID>(zID)
{
    public enum eButtonID
    {
        Undefined = 0,
        StartGame = 1,
        ReplayPhrase = 2,
    }
}
