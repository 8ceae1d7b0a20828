namespace Norvi.app.events.game;

/// <summary>A button of the recall game on video was pressed.</summary>
public sealed class RecallVideoActivityButtonEvent(RecallVideoActivityButtonEvent.eButtonID zID)
    : GameButtonEvent<RecallVideoActivityButtonEvent.eButtonID>(zID)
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
