/*
 * Gives both recall games one set of button ids, so that RecallSession.ButtonPressed can serve
 * either game with one switch.
 */
namespace Norvi.app.events.game;

/// <summary>The buttons of the two recall games.</summary>
public abstract class RecallButtonEvent(RecallButtonEvent.eButtonID id) : GameButtonEvent<RecallButtonEvent.eButtonID>(id)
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
