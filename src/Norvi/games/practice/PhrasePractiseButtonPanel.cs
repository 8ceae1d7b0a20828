using static Norvi.app.events.game.PhrasePracticeActivityButtonEvent;

namespace Norvi.app.activities.game;

/// <summary>The presses of the phrase practice, for a template that binds its own buttons to them.</summary>
public sealed class PhrasePractiseButtonPanel : Component
{
    public void PlayButtonPress() => Send(eButtonID.Play);

    public void PlayHalfSpeedButtonPress() => Send(eButtonID.PlayHalfSpeed);

    public void RecordClipButtonPress() => Send(eButtonID.Record);

    public void StopButtonPress() => Send(eButtonID.StopRecording);

    public void PlayClipButtonPress() => Send(eButtonID.PlayRecordedClip);

    public void ExitGame() => ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>().RunWithoutAwait();

    private static void Send(eButtonID pressed) => EventQueue.SendEvent(new PhrasePracticeActivityButtonEvent(pressed));
}
