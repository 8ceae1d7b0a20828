namespace Norvi.app.events.game;

/// <summary>The buttons of the card games in which the learner only listens and picks.</summary>
public abstract class ListeningGameButtonEvent(ListeningGameButtonEvent.eButtonID id) : GameButtonEvent<ListeningGameButtonEvent.eButtonID>(id)
{
    public enum eButtonID
    {
        Undefined = 0,
        StartGame = 1,
        ReplayPhrase = 2,
    }
}
