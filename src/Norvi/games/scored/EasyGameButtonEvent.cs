using Norvi.util.eventsystem;

namespace Norvi.app.events.game;

/// <summary>A button of the easy game was pressed.</summary>
public sealed class EasyGameButtonEvent(EasyGameButtonEvent.eButtonID zID) : QueuedEvent
{
    public eButtonID ButtonID { get; } = zID;

    public override string ToString() => $"{GetType()} {ButtonID}";

    public enum eButtonID
    {
        Undefined = 0,
        StartGame = 1,
        ReplayPhrase = 2,
    }
}
