using static Norvi.shared.models.SaveUserAchievementStatsResponse;

namespace Norvi.app.events.game;

/// <summary>The service has sent achievement statistics, a record for each language.</summary>
public sealed class ReadAchievementStatsResponseEvent(ReadUserAchievementStatsResponse[]? achievementStatsData) : QueuedEvent
{
    public ReadUserAchievementStatsResponse[] AchievementStatsData { get; } = achievementStatsData ?? [];

    /// <summary>Whose statistics were asked for; null for those of the learner who is there when the answer comes.</summary>
    public Guid? Learner { get; init; }

    /// <summary>When they were asked for; null for just now.</summary>
    public DateTime? Asked { get; init; }

    public override string ToString() => nameof(ReadAchievementStatsResponseEvent);
}

public sealed class ReadAchievementStatsErrorEvent : QueuedEvent
{
    /// <summary>Whose statistics were asked for; null for those of the learner who is there when the answer comes.</summary>
    public Guid? Learner { get; init; }

    public override string ToString() => nameof(ReadAchievementStatsErrorEvent);
}

/// <summary>The service has answered to saved achievement statistics.</summary>
public sealed class SaveAchievementStatsResponseEvent(SaveUserAchievementStatsErrorCode errorCode, DateTime updateTime) : QueuedEvent
{
    public SaveUserAchievementStatsErrorCode ErrorCode { get; } = errorCode;
    public DateTime UpdateTime { get; } = updateTime;

    /// <summary>Whose statistics were sent; null for those of the learner who is there when the answer comes.</summary>
    public Guid? Learner { get; init; }

    public override string ToString() => nameof(SaveAchievementStatsResponseEvent);
}

public sealed class SaveAchievementStatsErrorEvent : QueuedEvent
{
    /// <summary>Whose statistics were sent; null for those of the learner who is there when the answer comes.</summary>
    public Guid? Learner { get; init; }

    public override string ToString() => nameof(SaveAchievementStatsErrorEvent);
}

/// <summary>The service has sent the balance of the learner's points.</summary>
public sealed class ReadUserPointsResponseEvent(ReadUserPointsStatusResponse response) : QueuedEvent
{
    public ReadUserPointsStatusResponse Response { get; } = response;

    /// <summary>Whose points were asked for; null for those of the learner who is there when they come.</summary>
    public Guid? Learner { get; init; }

    public override string ToString() => nameof(ReadUserPointsResponseEvent);
}

public sealed class ReadUserPointsErrorEvent : QueuedEvent
{
    public override string ToString() => nameof(ReadUserPointsErrorEvent);
}
