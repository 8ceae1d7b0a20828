using Norvi.app.events.game;

namespace Norvi.app.achievements;

/// <summary>The learner's achievements. None can be earned so far.</summary>
public sealed class AchievementManager
{
    private static readonly PerRun<AchievementManager> State = new(() => new AchievementManager());

    private AchievementManager() { }

    public static AchievementManager Instance => State.Value;

    /// <summary>Null when the statistics were never synchronised.</summary>
    public DateTime? LastStatsSyncTime => null;

    /// <summary>A game has ended. The task gives the achievements that it has earned.</summary>
    public Task<List<Achievement>> SyncAchievements(GameFinishedEvent finished) => Task.FromResult<List<Achievement>>([]);
}
