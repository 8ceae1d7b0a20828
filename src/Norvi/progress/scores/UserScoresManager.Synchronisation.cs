using static Norvi.shared.models.WriteUserScoreResponse;

namespace Norvi.app.user;

// Recording results, keeping them on this device, and exchanging them with the service.
public static partial class UserScoresManager
{
    public const string SCORES_FILE = "scores.txt";

    private static readonly PerRun<Synchronisation> State = new();

    /// <summary>From when on the service may have scores that this device lacks. Null when they were never synchronised.</summary>
    public static DateTime? LastSyncTime => Scores.LastSyncTime == DateTime.MinValue ? null : Scores.ServiceTime;

    private static UserScoreData Scores => Store.Data;

    private static LearnerStore<UserScoreData> Store => State.Value.Store;

    /// <summary>
    /// Records a finished game, before this returns. The task gives the points that the service grants, and never fails; nobody has to
    /// wait for it. A guest's games and practice earn none.
    /// </summary>
    public static Task<WriteUserScoreResponse[]> WriteUserScores(GameFinishedEvent finished)
    {
        if (!UserDataManager.HasLocalProfile || GameTypeUtility.IsPractice(finished.GameTypeID))
            return Task.FromResult<WriteUserScoreResponse[]>([]);
        var store = Store;
        store.Data.UpdateScore(finished.ActivityKey, finished.GameTypeID, finished.ScoreSheet);
        store.Save();
        return TryRedeemScores(store);
    }

    /// <summary>Takes over the better results that the service has sent, and sends what it does not know yet.</summary>
    /// <param name="answer">The scores that have changed there.</param>
    /// <param name="asked">When the service was asked, by this device's clock; now, if that is not known.</param>
    public static Task PopulateScores(ReadUserScoresResponse? answer, DateTime? asked = null) => PopulateScores(answer, Store, asked ?? Clock.UtcNow);

    /// <summary>Fetches what has changed at the service, and sends what it does not know yet. The task never fails.</summary>
    public static async Task TrySyncScores()
    {
        try
        {
            await SyncScores(Store);
        }
        catch (Exception fault)
        {
            PlatformDebug.VerboseError("Sync Scores failed with error " + fault.Message);
        }
    }

    /// <summary>Sends the results that the service does not know yet. The task never fails.</summary>
    public static Task SendWhatWaits() => TryRedeemScores(Store);

    /// <summary>Adds a guest's scores to the account that is signed in. The task never fails.</summary>
    public static async Task TryMergeFreePlayScores()
    {
        try
        {
            await MergeFreePlayScores(Store);
        }
        catch (Exception fault)
        {
            PlatformDebug.VerboseError("MergeFreePlayScores threw " + fault.Message);
        }
    }

    public static bool HasFreePlayScores() => FreePlay.HasFile && FreePlay.Data.HasScores;

    public static void ClearFreePlayScores() => FreePlay.Delete();

    /// <summary>Lets go of what is in memory. The file stays, and what it holds counts.</summary>
    public static void UnloadUserScores() => Store.Load();

    private static LearnerStore<UserScoreData> FreePlay => UserDataManager.GetFreePlayStore<UserScoreData>(SCORES_FILE);

    private static async Task<WriteUserScoreResponse[]> TryRedeemScores(LearnerStore<UserScoreData> store)
    {
        try
        {
            return await UpdateServerScores(store);
        }
        catch (Exception fault)
        {
            PlatformDebug.VerboseError("RedeemScores threw " + fault.Message);
            return [];
        }
    }

    private static async Task SyncScores(LearnerStore<UserScoreData> store)
    {
        var asked = Clock.UtcNow;
        var answer = await UserScoresCalls.ReadUserScoresResponse(UserDataManager.GetToken(), store.Data.ServiceTime);
        if (!answer.ErrorCode.IsSuccess())
            throw new InvalidOperationException($"UserScoreManager: Couldn't read scores from server due to server error: {answer.ErrorCode}");
        await PopulateScores(answer, store, asked);
    }

    private static async Task PopulateScores(ReadUserScoresResponse? answer, LearnerStore<UserScoreData> store, DateTime asked)
    {
        var isAccount = store.Learner != Guid.Empty;
        if (isAccount && answer?.ErrorCode.IsSuccess() == true) UpdateLocalScores(answer, store.Data, asked);
        store.Save();
        if (isAccount) await UpdateServerScores(store);
    }

    private static void UpdateLocalScores(ReadUserScoresResponse answer, UserScoreData scores, DateTime asked)
    {
        foreach (var sent in answer.ScoreRecords)
        {
            if (sent.TopicCode is null || sent.BestScore is not (>= 0 and <= 1))
            {
                PlatformDebug.VerboseWarning(
                    $"UserScoreManager: Skipping a score of {sent.BestScore} from server for topic '{sent.TopicCode}'");
                continue;
            }
            var key = new ActivityKey((Language)sent.LanguageEnumCode, ActivityTypeUtility.Parse(sent.ActivityType), sent.TopicCode);
            var gameType = (GameType)sent.GameEnumCode;
            if (sent.BestScore > scores.GetScoreSheet(key, gameType).Score)
                scores.SetScore(key, gameType, ScoreSheet.GetSheet(sent.BestScore));
        }
        scores.LastSyncTime = asked;
        // What another device sends from now on is later, and comes with the next answer.
        scores.ServiceTime = answer.ScoreRecords.Select(sent => sent.LastUpdated).Append(scores.ServiceTime).Max();
    }

    /// <summary>The merged results are safe in the account's file before anything is deleted or sent.</summary>
    private static async Task MergeFreePlayScores(LearnerStore<UserScoreData> store)
    {
        if (!UserDataManager.HasLocalProfile) throw new InvalidOperationException("must be logged in when merging freeplay scores");
        FreePlay.Load();
        if (!FreePlay.HasFile) throw new InvalidOperationException("no free play scores to merge");
        // Else the guest's file stays for another attempt, which must not find its answers counted already.
        if (!store.TryChange(scores => scores.Merge(FreePlay.Data))) throw new IOException("the merged scores could not be stored");
        FreePlay.Delete();
        await SyncScores(store);
    }

    /// <summary>One upload at a time: two would count the same answers twice.</summary>
    private static Task<WriteUserScoreResponse[]> UpdateServerScores(LearnerStore<UserScoreData> store) =>
        State.Value.Uploads[store.Learner].Run(() => Upload(store));

    private static async Task<WriteUserScoreResponse[]> Upload(LearnerStore<UserScoreData> store)
    {
        // Whoever has left finds the results again at the next sign-in.
        if (!store.IsCurrent) return [];
        var token = UserDataManager.GetToken();
        var sent = store.Data.UnredeemedScores
            .Select(index => (Index: index, Game: store.Data.GetGame(index.ToActivityKey(), index.GameType)))
            .Where(item => float.IsFinite(item.Game.Score))
            .ToDictionary(item => item.Index, item => item.Game);
        if (sent.Count == 0) return [];

        var answers = await SessionCalls.WriteUserScores(sent.Select(item => CreateRequest(token, item.Key, item.Value)))
            ?? throw new InvalidOperationException("Request failed writing scores to server");
        foreach (var answer in answers) Acknowledge(answer, sent, store.Data);
        store.Save();
        if (store.IsCurrent) UserDataManager.UpdateUserPoints(answers);
        return answers;
    }

    private static WriteUserScoreRequest CreateRequest(Guid token, UserGameScoreIndex index, UserGameScoreData game) => new()
    {
        Token = token,
        LanguageEnumCode = index.LanguageID,
        ActivityType = index.ActivityType,
        TopicCode = index.TopicCode,
        GameEnumCode = index.GameTypeID,
        Score = game.Score,
        Points = index.GameType.GameScoreToPointScore(game.Score),
        CorrectAnswers = game.CorrectAnswers,
        IncorrectAnswers = game.IncorrectAnswers,
        SkippedAnswers = game.SkippedAnswers,
    };

    private static void Acknowledge(
        WriteUserScoreResponse answer, Dictionary<UserGameScoreIndex, UserGameScoreData> sent, UserScoreData scores)
    {
        var (language, gameType) = ((Language)answer.LanguageEnumCode, (GameType)answer.GameEnumCode);
        switch (answer.ErrorCode)
        {
            case WriteUserScoreResponseErrorCode.SuccessAdded:
            case WriteUserScoreResponseErrorCode.AlreadyAddedPointsGreater:
            case WriteUserScoreResponseErrorCode.AlreadyAddedPointsNotGreater:
                var key = new ActivityKey(language, ActivityTypeUtility.Parse(answer.ActivityType), answer.TopicCode ?? "");
                if (sent.TryGetValue(new UserGameScoreIndex(key, gameType), out var counted)) scores.ResetCounters(key, gameType, counted);
                break;
            case WriteUserScoreResponseErrorCode.BadRequest:
                PlatformDebug.VerboseError(
                    $"Bad score request for topic `{answer.TopicCode} in language `{language}` for game type `{gameType}`");
                break;
            default:
                PlatformDebug.VerboseError($"UserScoreManager: Couldn't redeem scores due to server error: {answer.ErrorCode}");
                break;
        }
    }

    private sealed class Synchronisation
    {
        public Synchronisation()
        {
            var events = EventQueue.CreateEventRegistry();
            events.RegisterEventHandler<GameEnteredEvent>(_ => Store.Save());
        }

        public LearnerStore<UserScoreData> Store => UserDataManager.GetStore<UserScoreData>(SCORES_FILE);

        /// <summary>By learner.</summary>
        public AutoFillDictionary<Guid, SharedRun<WriteUserScoreResponse[]>> Uploads { get; } = new();
    }
}
