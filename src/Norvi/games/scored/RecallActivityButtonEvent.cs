namespace Norvi.app.events.game;

/// <summary>A button of the recall game was pressed.</summary>
public sealed class RecallActivityButtonEvent(RecallActivityButtonEvent.eButtonID zID)
    : GameButtonEvent<RecallActivityButtonEvent.eButtonID>(zID)
{
    public enum eButtonID
    {
        Undefined = 0,
        StartGame = 1,
        ScoreGood = 2,
        ScoreBad = 3,
        RepeatUser = 4,
        RepeatAudio = 5,
        ResetGame = 6,
    }
}
