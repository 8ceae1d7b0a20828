namespace Norvi.app.user;

/// <summary>What was done on this device while nobody was signed in, until an account has taken it over or a learner has deleted it.</summary>
public static class GuestProgress
{
    public static bool Exists => UserAnswersManager.HasFreePlayAnswers() || UserScoresManager.HasFreePlayScores();

    /// <summary>Adds all of it to the account that is signed in, and tells the service. What can't be stored there stays. The task never fails.</summary>
    public static async Task Merge()
    {
        if (!UserDataManager.HasLocalProfile) return;
        try
        {
            // Each of them changes the files before it first waits. So neither a kill, nor a screen that is left, nor a silent service
            // leaves one half to the next learner. The answers come last: as long as they are there, the question comes back.
            await Task.WhenAll(
                AchievementManager.Instance.MergeAchievementsAndStats(),
                UserScoresManager.HasFreePlayScores() ? UserScoresManager.TryMergeFreePlayScores() : Task.CompletedTask,
                UserAnswersManager.TryMergeFreePlayAnswers());
        }
        catch (Exception fault)
        {
            Log.Exception(fault, "adding a guest's progress to the account");
        }
    }

    public static void Delete()
    {
        AchievementManager.Instance.ClearFreePlayAchievements();
        UserScoresManager.ClearFreePlayScores();
        UserAnswersManager.ClearFreePlayAnswers();
        Log.Message("cleared all free play progress");
    }
}
