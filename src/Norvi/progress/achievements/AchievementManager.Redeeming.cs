using static Norvi.shared.models.ReadAllUserAchievementResponse;
using static Norvi.shared.models.ReadUserAchievementResponse;
using static Norvi.shared.models.WriteUserAchievementResponse;

namespace Norvi.app.achievements;

// Telling the service of completed achievements, for which it gives points; and what a guest brings along into an account.
public sealed partial class AchievementManager
{
    private static LearnerStore<UserAchievementData> FreePlay => UserDataManager.GetFreePlayStore<UserAchievementData>(ACHIEVEMENTS_FILE);

    public void ClearFreePlayAchievements()
    {
        FreePlay.Delete();
        if (FreePlay.IsCurrent) Reload();
    }

    /// <summary>Adds a guest's statistics and achievements to the account that is signed in, and tells the service.</summary>
    /// <exception cref="InvalidOperationException">Nobody is signed in.</exception>
    public async Task MergeAchievementsAndStats(CancellationToken cancellationToken = default)
    {
        if (!UserDataManager.HasLocalProfile) throw new InvalidOperationException("A guest's achievements need an account to go to.");
        var store = Store;
        FreePlay.Load();
        // Before any wait: left in place, the guest's record would go to the next account too.
        if (store.TryChange(record => record.Merge(FreePlay.Data))) FreePlay.Delete();
        Reload();

        var recorded = await TakeOverRecorded(store);
        cancellationToken.ThrowIfCancellationRequested();
        if (!store.IsCurrent) return;
        var redeemed = recorded.Where(item => item.Redeemed).Select(item => (item.LanguageEnumCode, item.AchievementEnumCode)).ToHashSet();
        await WriteUserAchievements(
        [
            .. from language in store.Data.Achievements
               from type in language.Record.Completed
               where !redeemed.Contains(((long)language.Language, (long)type))
               select CreateRequest(language.Language, type),
        ]);
        if (store.IsCurrent) SyncStats();
    }

    /// <summary>Has the service record achievements. The task gives those of the loaded language that were new to it, and never fails.</summary>
    public async Task<List<Achievement>> WriteUserAchievements(WriteUserAchievementRequest[] requests)
    {
        var store = Store;
        var recorded = new List<Achievement>();
        try
        {
            var answers = requests.Length == 0 ? [] : await SessionCalls.WriteUserAchievements(UserDataManager.GetToken(), requests);
            // An answer does not name its language: it belongs to the request at the same place.
            foreach (var (request, answer) in requests.Zip(answers))
            {
                if (answer.ErrorCode != WriteUserAchievementErrorCode.SuccessAdded) continue;
                if (!IsLoaded(store, (Language)request.LanguageEnumCode)) continue;
                if (GetAchievement((int)request.AchievementEnumCode) is not { } achievement) continue;
                (achievement.Redeemed, achievement.PointsAwarded) = (true, unchecked((int)answer.PointsAwarded));
                recorded.Add(achievement);
            }
        }
        catch (Exception fault)
        {
            PlatformDebug.VerboseWarning("AchievementManager: Couldn't write achievements: " + fault.Message);
        }
        if (!store.IsCurrent) return [];
        UserDataManager.ReadPointBalance();
        UserDataManager.UpdateUserAchievements(recorded);
        return recorded;
    }

    private static WriteUserAchievementRequest CreateRequest(Language language, AchievementType type) =>
        new() { Token = UserDataManager.GetToken(), LanguageEnumCode = (long)language, AchievementEnumCode = (long)type };

    private static async Task<ReadAllUserAchievementResponse[]> ReadAllAchievements()
    {
        try
        {
            var all = await SessionCalls.ReadAllUserAchievements(UserDataManager.GetToken());
            return [.. all.Where(item => item.ErrorCode == ReadAllUserAchievementErrorCode.Success)];
        }
        catch (Exception fault)
        {
            PlatformDebug.VerboseError($"Failed to retrieve achievements, Exception: {fault.Message}");
            return [];
        }
    }

    /// <summary>Some can't be told from statistics, as those for a streak that was broken since.</summary>
    private async Task<ReadAllUserAchievementResponse[]> TakeOverRecorded(LearnerStore<UserAchievementData> store)
    {
        var recorded = await ReadAllAchievements();
        store.Data.MergeAchievements(recorded);
        if (recorded.Length > 0) store.Save();
        if (store.IsCurrent) LoadAchievementData();
        return recorded;
    }

    private bool IsLoaded(LearnerStore<UserAchievementData> store, Language language) =>
        store.IsCurrent && language == CurrentLanguage && language != Language.Unknown;

    /// <summary>What does not get through stays completed, and goes up after the next completed game.</summary>
    private async Task<List<Achievement>> ExchangeAchievements()
    {
        var (store, language) = (Store, CurrentLanguage);
        if (language == Language.Unknown) return [];
        try
        {
            var known = await SessionCalls.ReadUserAchievements(UserDataManager.GetToken(), language);
            if (!IsLoaded(store, language)) return [];
            TakeOverRedeemed(known);
            var unsent = achievements.Values.Where(achievement => achievement is { Completed: true, Redeemed: false });
            return await WriteUserAchievements([.. unsent.Select(achievement => CreateRequest(language, achievement.Type))]);
        }
        catch (Exception fault)
        {
            PlatformDebug.VerboseWarning("AchievementManager: Couldn't read achievements: " + fault.Message);
            return [];
        }
    }

    /// <summary>What was earned on another device is completed here too.</summary>
    private void TakeOverRedeemed(ReadUserAchievementResponse[] known)
    {
        foreach (var item in known.Where(item => item.ErrorCode == ReadUserAchievementErrorCode.Success))
        {
            if (GetAchievement((int)item.AchievementEnumCode) is not { } achievement) continue;
            achievement.Redeemed = item.Redeemed;
            achievement.Completed |= item.Redeemed;
        }
        UserAchievementData.GetOrAddAchievements(CurrentLanguage).SetData(achievements.Values);
        Store.Save();
    }
}
