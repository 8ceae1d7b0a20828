namespace Norvi.app.audio;

/// <summary>What the start or end of a sound or recording means to those who listen for it.</summary>
public enum AudioEventStatus
{
    IgnoreEvent = 1,
    EmitEvent = 2,
    RecordingEvent = 3,
}

/// <summary>Handlers run in the order in which they subscribed; whoever raises the event awaits the last one.</summary>
public delegate Task AudioEvent(AudioEventStatus status);

/// <summary>Something that tells when it begins and ends to play or to record.</summary>
public interface IAudioActive
{
    event AudioEvent? Start;
    event AudioEvent? End;
}
