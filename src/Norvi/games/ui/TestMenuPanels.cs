using MainButton = Norvi.app.events.test.MainMenuTestActivityEvent.eButtonID;
using TopicButton = Norvi.app.events.test.TopicMenuTestActivityEvent.eButtonID;

namespace Norvi.app.ui;

/// <summary>Buttons that ask for the screens on which text, sound and video are tried.</summary>
public sealed class MainMenuPanel : Component
{
    public void SwitchToTextTest() => Ask(MainButton.SwitchToTextTestActivity);

    public void SwitchToAudioPlaybackTest() => Ask(MainButton.SwitchToAudioPlaybackActivity);

    public void SwitchToAudioRecordingTest() => Ask(MainButton.SwitchToAudioRecordingActivity);

    public void SwitchToVideoPlaybackTest() => Ask(MainButton.SwitchToVideoPlaybackActivity);

    private static void Ask(MainButton button) => EventQueue.SendEvent(new MainMenuTestActivityEvent(button));
}

/// <summary>A button that asks for the screen on which phrases are tried.</summary>
public sealed class TopicMenuPanel : Component
{
    public void SwitchToPhraseActivity() =>
        EventQueue.SendEvent(new TopicMenuTestActivityEvent(TopicButton.SwitchToPhrasePractiseActivity));
}
