namespace Norvi.app.activities.game;

/// <summary>What a game is playing, which decides how it goes on when the sound has ended.</summary>
public enum eAudioType
{
    Undefined = 0,
    CurrentPhrase = 1,
    RepeatPhrase = 2,
    RecordedPhrase = 3,
    RepeatRecording = 4,
    RecordingTest = 5,
    ImageBoxCorrect = 6,
    ImageBoxWrong = 7,
    CorrectAnswer = 8,
    WrongAnswer = 9,
    WellDone = 10,
    HalfSpeed = 11,
}
