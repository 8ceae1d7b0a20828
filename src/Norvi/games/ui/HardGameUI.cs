namespace Norvi.app.activities.game;

/// <summary>The screen of the hard game.</summary>
public sealed class HardGameUI : SubRoundGameUI<HardGameLayout>
{
    protected override void ReplayPressed() => EventQueue.SendEvent(new HardGameButtonEvent(HardGameButtonEvent.eButtonID.ReplayPhrase));
}
