/*
 * Two events that each carry the chosen button of a test menu to the handlers of their own type.
 * The button is set at construction and cannot change.
 */
namespace Norvi.app.events.test;

/// <summary>A button of the test main menu.</summary>
public sealed class MainMenuTestActivityEvent(MainMenuTestActivityEvent.eButtonID buttonID) : QueuedEvent
{
    public enum eButtonID
    {
        Undefined = 0,
        SwitchToTextTestActivity = 1,
        SwitchToAudioPlaybackActivity = 2,
        SwitchToAudioRecordingActivity = 3,
        SwitchToVideoPlaybackActivity = 4,
    }

    /// <summary>
    /// Without arguments the button is Undefined; this constructor also lets the class pass
    /// SerialisationCheck.CheckDefaultConstructorExists.
    /// </summary>
    public MainMenuTestActivityEvent() : this(eButtonID.Undefined) { }

    public eButtonID ButtonID { get; } = buttonID;

    public override string ToString() => $"{base.ToString()} {ButtonID}";
}

/// <summary>A button of the test topic menu.</summary>
public sealed class TopicMenuTestActivityEvent(TopicMenuTestActivityEvent.eButtonID buttonID) : QueuedEvent
{
    public enum eButtonID
    {
        Undefined = 0,
        SwitchToPhrasePractiseActivity = 1,
    }

    public TopicMenuTestActivityEvent() : this(eButtonID.Undefined) { }

    public eButtonID ButtonID { get; } = buttonID;

    /// <summary>
    /// The base gives the full type name, so the text ends in "TopicMenuTestActivityEvent
    /// Undefined" for the default.
    /// </summary>
    public override string ToString() => $"{base.ToString()} {ButtonID}";
}
