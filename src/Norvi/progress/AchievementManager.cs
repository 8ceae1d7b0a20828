namespace Norvi.app.achievements;

/// <summary>The learner's achievements. None can be earned so far.</summary>
public sealed class AchievementManager
{
    private AchievementManager() { }

    /// <summary>Null until the application has made it.</summary>
    public static AchievementManager? Instance => null;

    /// <summary>Null when the statistics were never synchronised.</summary>
    public DateTime? LastStatsSyncTime => null;
}
