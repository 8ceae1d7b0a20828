namespace Norvi.app.achievements;

/// <summary>
/// The learner's achievements. It counts answers, games and minutes of play in the language that is being learned, sees which
/// achievements that completes, and keeps both on this device and at the service.
/// </summary>
public sealed partial class AchievementManager : Component
{
    public const string ACHIEVEMENTS_FILE = "achievements.txt";
    public const int MAX_HISTORY = 15;
    public const int TIME_STAT_UPDATE_INTERVAL_IN_MINUTES = 1;

    private const int SecondsPerMinute = 60;

    private static readonly PerRun<Running> State = new();

    private readonly Dictionary<AchievementStatType, AchievementStat> stats = [];
    private readonly Dictionary<AchievementType, Achievement> achievements = [];

    /// <summary>When the last completed games ended, oldest first.</summary>
    private readonly List<DateTime> gameHistory = [];

    private IDisposableEventRegister? disposableEventRegister;
    private bool inGame;
    private float timeSinceLastInterval;

    /// <summary>That of the root object. Where the program was started without one, the first use makes it.</summary>
    public static AchievementManager Instance => State.Value.Manager ?? Scene.Root.Add<AchievementManager>();

    /// <summary>Whose statistics and achievements are loaded; unknown after every change of learner, until one is chosen.</summary>
    public Language CurrentLanguage { get; private set; }

    /// <summary>The present learner's record of all languages.</summary>
    public UserAchievementData UserAchievementData => Store.Data;

    private static LearnerStore<UserAchievementData> Store => UserDataManager.GetStore<UserAchievementData>(ACHIEVEMENTS_FILE);

    public Achievement? GetAchievement(AchievementType type) => achievements.GetValueOrDefault(type);

    public Achievement? GetAchievement(int id) => GetAchievement((AchievementType)id);

    public AchievementStat? GetAchievementStat(AchievementStatType type) => stats.GetValueOrDefault(type);

    /// <summary>Loads the language and gives its achievements by number, with those that another device's statistics complete.</summary>
    public IReadOnlyList<Achievement> GetAchievements(Language language)
    {
        SetLanguage(language);
        foreach (var achievement in achievements.Values) achievement.UpdateAchievement();
        return [.. achievements.Values.OrderBy(achievement => achievement.ID)];
    }

    public void SetLanguage(Language language)
    {
        if (language == CurrentLanguage) return;
        CurrentLanguage = language;
        Reload();
    }

    public void ResetAchievements()
    {
        foreach (var stat in stats.Values) stat.Value = 0;
        achievements.Clear();
        gameHistory.Clear();
        CreateAchievements();
    }

    /// <summary>Completes what has reached its targets, and saves the learner's record.</summary>
    public void UpdateAchievements()
    {
        if (CurrentLanguage == Language.Unknown) return;
        foreach (var achievement in achievements.Values) achievement.UpdateAchievement();
        UserAchievementData.GetOrAddStats(CurrentLanguage).SetData(stats.Values, gameHistory);
        UserAchievementData.GetOrAddAchievements(CurrentLanguage).SetData(achievements.Values);
        Store.Save();
    }

    /// <summary>
    /// A game has ended, and its score is not recorded yet. The task gives the achievements that the service has newly recorded, so
    /// none for a guest; it never fails.
    /// </summary>
    public Task<List<Achievement>> SyncAchievements(GameFinishedEvent finished)
    {
        LeaveGame();
        if (finished.Completed) gameHistory.Add(Clock.UtcNow);
        gameHistory.RemoveRange(0, Math.Max(0, gameHistory.Count - MAX_HISTORY));
        foreach (var (type, rule) in gameFinishedDelegates) rule(finished, stats[type]);
        UpdateAchievements();
        SyncStats();
        return UserDataManager.HasLocalProfile && finished.Completed ? ExchangeAchievements() : Task.FromResult<List<Achievement>>([]);
    }

    /// <summary>The time of play stops, with a result or without one.</summary>
    public void LeaveGame() => inGame = false;

    protected override void OnCreate()
    {
        State.Value.Manager = this;
        CreateAchievementStats();
        // This makes the registry of UserDataManager, which has to be older than the one below: the session that a sign-in opens there
        // is the one that the statistics are asked for with.
        UserDataManager.OnLearnerChanged += () => SetLanguage(Language.Unknown);
        var events = disposableEventRegister = EventQueue.CreateEventRegistry();
        events.RegisterEventHandler<LoginResponseEvent>(LoginResponseEventHandler);
        events.RegisterEventHandler<TokenLoginResponseEvent>(TokenLoginResponseEventHandler);
        events.RegisterEventHandler<LanguageSelectedEvent>(selected => SetLanguage(selected.Language));
        events.RegisterEventHandler<GameEnteredEvent>(GameEnteredEventHandler);
        events.RegisterEventHandler<AnswerGivenEvent>(AnswerGivenEventHandler);
        events.RegisterEventHandler<SaveAchievementStatsResponseEvent>(SaveAchievementStatsResponseEventHandler);
        events.RegisterEventHandler<SaveAchievementStatsErrorEvent>(SaveAchievementStatsErrorEventHandler);
        events.RegisterEventHandler<ReadAchievementStatsResponseEvent>(ReadAchievementStatsResponseEventHandler);
        events.RegisterEventHandler<ReadAchievementStatsErrorEvent>(failed => EndRead(StoreOf(failed.Learner)));
        // Targets such as "all topics" follow the catalogue.
        events.RegisterEventHandler<CoreTopicDataReceivedEvent>(_ => Reload());
    }

    protected override void OnUpdate()
    {
        if (!inGame || CurrentLanguage == Language.Unknown) return;
        timeSinceLastInterval += Clock.Delta;
        if (timeSinceLastInterval < TIME_STAT_UPDATE_INTERVAL_IN_MINUTES * SecondsPerMinute) return;
        timeSinceLastInterval = 0;
        foreach (var (type, rule) in timePassedDelegates) rule(TIME_STAT_UPDATE_INTERVAL_IN_MINUTES, stats[type]);
        UpdateAchievements();
    }

    protected override void OnDestroy() => disposableEventRegister?.Dispose();

    private void GameEnteredEventHandler(GameEnteredEvent entered)
    {
        SetLanguage(entered.ActivityKey.Language);
        inGame = true;
    }

    private void AnswerGivenEventHandler(AnswerGivenEvent answer)
    {
        foreach (var (type, rule) in answerGivenDelegates) rule(answer, stats[type]);
        UpdateAchievements();
    }

    private void Reload()
    {
        ResetAchievements();
        LoadStatData();
        LoadAchievementData();
    }

    /// <summary>Every change of the live values is copied to the record at once, so the record is never behind them.</summary>
    private void LoadStatData()
    {
        if (!UserAchievementData.TryGetLanguageStats(CurrentLanguage, out var stored)) return;
        foreach (var stat in stats.Values)
        {
            if (stored.TryGetStatValue(stat.Type, out var value)) stat.Value = value;
        }
        gameHistory.Clear();
        gameHistory.AddRange(stored.GameHistory);
    }

    private void LoadAchievementData()
    {
        if (!UserAchievementData.TryGetLanguageAchievmenets(CurrentLanguage, out var stored)) return;
        foreach (var achievement in achievements.Values)
        {
            if (stored.TryGetAchivementCompleted(achievement.Type, out var completed)) achievement.Completed |= completed;
        }
    }

    private sealed class Running
    {
        public AchievementManager? Manager { get; set; }
    }
}
