namespace Norvi.app.events.game;

/// <summary>A button of the hard game was pressed.</summary>
public sealed class HardGameButtonEvent(HardGameButtonEvent.eButtonID zID) : GameButtonEvent<HardGameButtonEvent.eButtonID>(zID)
{
    public enum eButtonID
    {
        Undefined = 0,
        StartGame = 1,
        ReplayPhrase = 2,
    }
}
