namespace Norvi.app.events.game;

/// <summary>A button of the speaking game was pressed.</summary>
public sealed class SpeakingGameButtonEvent(SpeakingGameButtonEvent.eButtonID zID) : GameButtonEvent<SpeakingGameButtonEvent.eButtonID>(zID)
{
    public enum eButtonID
    {
        Undefined = 0,
        StartGame = 1,
        RepeatPhrase = 2,
        PlayRecording = 3,
        NextStage = 4,
    }
}
