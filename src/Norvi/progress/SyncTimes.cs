namespace Norvi.app.user;

/// <summary>The learner's answers. None are kept so far.</summary>
public static class UserAnswersManager
{
    /// <summary>Null when they were never synchronised.</summary>
    public static DateTime? LastSyncTime => null;
}

/// <summary>The learner's scores. None are kept so far.</summary>
public static class UserScoresManager
{
    /// <summary>Null when they were never synchronised.</summary>
    public static DateTime? LastSyncTime => null;
}
