/*
 * Takes the events that the sliders of QuestionSettingsUI send, passes the number on to
 * DebugSettingsManager and has the view rewrite the label of that game. The view itself stores no
 * counts.
 */
namespace Norvi.app.activities.debug;

/// <summary>Gives the games other numbers of rounds, until the program ends.</summary>
public sealed class QuestionSettingsActivity : DebugActivity<QuestionSettingsLayout, QuestionSettingsUI>
{
    protected override void RenewEventRegistry(IEventRegister eventRegister) =>
        eventRegister.RegisterEventHandler<DebugPanelButtonEvent>(DebugPanelButtonEventHandler);

    private void DebugPanelButtonEventHandler(DebugPanelButtonEvent used)
    {
        // Other buttons' events are logged and dropped, before their game and count are read.
        if (used.ButtonId != DebugPanelButtonEvent.eButtonId.EditGameRoundCount)
        {
            Log.Error($"DebugPanelActivity: Unknown button Id: {used.ButtonId}");
            return;
        }
        DebugSettingsManager.Instance?.SetGameRoundCount(used.GameType, used.RoundCount);
        ActivityUI.UpdateRoundCountSettingsLabel(used.GameType, used.RoundCount);
    }
}
