namespace Norvi.app.activities.game;

/// <summary>The screen of the memory game.</summary>
public sealed class MemoryGameUI : SubRoundGameUI<MemoryGameLayout>
{
    protected override void ReplayPressed() => EventQueue.SendEvent(new MemoryGameButtonEvent(MemoryGameButtonEvent.eButtonID.ReplayPhrase));
}
