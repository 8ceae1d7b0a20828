namespace Norvi.app.events.game;

/// <summary>A button of the phrase practice was pressed.</summary>
public sealed class PhrasePracticeActivityButtonEvent(PhrasePracticeActivityButtonEvent.eButtonID zID = default, string? zKey = null)
    : GameButtonEvent<PhrasePracticeActivityButtonEvent.eButtonID>(zID)
{
    /// <summary>The phrase that was on show, where that matters.</summary>
    public string? PhraseKey { get; } = zKey;

    public enum eButtonID
    {
        Undefined = 0,
        Play = 1,
        PlayHalfSpeed = 2,
        Record = 3,
        StopRecording = 4,
        PlayRecordedClip = 5,
        StartGame = 6,
        ScoreGood = 7,
        ScoreBad = 8,
        PlayButtonAnimationCompleted = 9,
        AutoPlay = 10,
        NextPhrase = 11,
        PrevPhrase = 12,
    }
}
