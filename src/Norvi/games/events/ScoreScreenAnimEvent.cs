namespace Norvi.app.events.ui;

/// <summary>An animation of the score screen has ended.</summary>
public sealed class ScoreScreenAnimEvent(ScoreScreenAnimEvent.AnimationType animType) : QueuedEvent
{
    public AnimationType AnimType { get; } = animType;

    public override string ToString() => $"[ScoreScreenAnimEvent] , {AnimType}";

    public enum AnimationType
    {
        ScoreFillComplete = 0,
    }
}
