namespace Norvi.app.events.game;

/// <summary>The record button was pressed, or a recording has begun or ended.</summary>
public sealed class AudioButtonEvent(string? audioClipGuid, AudioButtonEvent.eButtonID buttonID) : QueuedEvent
{
    public AudioButtonEvent() : this(null, eButtonID.Undefined) { }

    public AudioButtonEvent(eButtonID buttonID) : this(null, buttonID) { }

    /// <summary>Names the recording.</summary>
    public string? AudioClipGuid { get; } = audioClipGuid;

    public eButtonID ButtonID { get; } = buttonID;

    public override string ToString() => $"[AudioButtonEvent(AudioClipGuid={AudioClipGuid})]";

    public enum eButtonID
    {
        Undefined = 0,
        RecordingPressed = 1,
        RecordingStarted = 2,
        RecordingFinished = 3,
        RecordingCancelled = 4,
        RecordingAnimFinished = 5,
    }
}

/// <summary>A button of the score screen was pressed.</summary>
public sealed class ScoreButtonEvent(ScoreButtonEvent.eButtonID buttonID) : QueuedEvent
{
    public eButtonID ButtonID { get; } = buttonID;

    public override string ToString() => $"ScoreButtonEvent {ButtonID}";

    public enum eButtonID
    {
        Undefined = 0,
        ReplayGame = 1,
        NextGame = 2,
        Menu = 3,
    }
}

/// <summary>The countdown has reached zero.</summary>
public sealed class CountdownEvent : QueuedEvent;

/// <summary>The play button's animation has ended.</summary>
public sealed class PlayButtonAnimEvent : QueuedEvent;

/// <summary>The learner does not want to wait for the game's download.</summary>
public sealed class GameCancelledEvent : QueuedEvent
{
    public override string ToString() => "GameCancelledEvent";
}
