/*
 * Carries the control used, a game and a round count to handlers of this type; all three are fixed
 * at construction.
 */
namespace Norvi.app.events.debug;

/// <summary>A control of the debug panel was used.</summary>
public sealed class DebugPanelButtonEvent(DebugPanelButtonEvent.eButtonId buttonId, GameType gameType, int roundCount) : QueuedEvent
{
    public enum eButtonId
    {
        EditGameRoundCount = 0,
    }

    public eButtonId ButtonId { get; } = buttonId;
    public GameType GameType { get; } = gameType;
    public int RoundCount { get; } = roundCount;

    public override string ToString() => $"{base.ToString()} {ButtonId}";
}
