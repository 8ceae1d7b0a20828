namespace Norvi.app.events.game;

/// <summary>A button of the easy game was pressed.</summary>
public sealed class EasyGameButtonEvent(EasyGameButtonEvent.eButtonID zID) : GameButtonEvent<EasyGameButtonEvent.eButtonID>(zID)
{
    public enum eButtonID
    {
        Undefined = 0,
        StartGame = 1,
        ReplayPhrase = 2,
    }
}
