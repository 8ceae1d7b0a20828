namespace Norvi.app.events.game;

/// <summary>The video was pressed.</summary>
public sealed class VideoBoxEvent : QueuedEvent
{
    public override string ToString() => $"{GetType()}";
}

/// <summary>A button of a practice on video was pressed.</summary>
public class VideoActivityButtonEvent(VideoActivityButtonEvent.eButtonID buttonId, bool refreshUI) : QueuedEvent
{
    public eButtonID ID { get; } = buttonId;

    /// <summary>The screen is to be laid out afterwards.</summary>
    public bool RefreshUI { get; } = refreshUI;

    public override string ToString() => $"eButtonID: {ID} RefreshUI: {RefreshUI}";

    public enum eButtonID
    {
        StartGame = 0,
        PlayPhrase = 1,
        RepeatPhrase = 2,
        RecordPhrase = 3,
        PlayRecording = 4,
        ScoreGood = 5,
        ScoreBad = 6,
    }
}

/// <summary>A button of the easy or the hard video game was pressed.</summary>
public sealed class VideoGameButtonEvent(VideoGameButtonEvent.eButtonID id, int score = 0) : GameButtonEvent<VideoGameButtonEvent.eButtonID>(id)
{
    /// <summary>The mark that the learner has chosen, from 1 to 5.</summary>
    public int Score { get; } = score;

    public enum eButtonID
    {
        Undefined = 0,
        StartGame = 1,
        Score = 2,
        RepeatUser = 3,
        RepeatAudio = 4,
    }
}
