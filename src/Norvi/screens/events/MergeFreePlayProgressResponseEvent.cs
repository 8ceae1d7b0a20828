namespace Norvi.app.events.browse;

public enum MergeFreePlayProgressResponse
{
    Merge = 0,
    Discard = 1,
}

/// <summary>The learner has said whether the account takes over what was played without one.</summary>
public sealed class MergeFreePlayProgressResponseEvent(MergeFreePlayProgressResponse response) : QueuedEvent
{
    public MergeFreePlayProgressResponse Response { get; } = response;
}
