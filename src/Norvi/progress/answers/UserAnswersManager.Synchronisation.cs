using Norvi.util.webapi.platform;
using static Norvi.shared.models.ReadUserAnswersResponse;

namespace Norvi.app.user;

// Keeping the answers on this device, and exchanging them with the service topic by topic.
public static partial class UserAnswersManager
{
    public const string ANSWERS_FILE = "answers.txt";

    private static readonly PerRun<Synchronisation> State = new();

    /// <summary>From when on the service may have answers that this device lacks. Null when they were never synchronised.</summary>
    public static DateTime? LastSyncTime => Answers.LastSyncTime == DateTime.MinValue ? null : Answers.ServiceTime;

    private static UserAnswerData Answers => Store.Data;

    private static LearnerStore<UserAnswerData> Store => State.Value.Store;

    private static LearnerStore<UserAnswerData> FreePlay => UserDataManager.GetFreePlayStore<UserAnswerData>(ANSWERS_FILE);

    /// <summary>Reads the learner's answers from this device and from the service, and gives what the service sent.</summary>
    public static Task<ReadUserAnswersResponse[]> LoadUserAnswers()
    {
        Store.Load();
        return SyncAnswers(Store);
    }

    /// <summary>A game has ended: stores its answers, and sends them when somebody is signed in. The task never fails.</summary>
    public static async Task SyncUserAnswers()
    {
        var store = Store;
        store.Save();
        if (!UserDataManager.HasLocalProfile)
        {
            PlatformDebug.VerboseLog("UserAnswersManager: Nobody is signed in, so the service is told nothing of this game.");
            return;
        }
        try
        {
            await SyncAnswers(store);
        }
        catch (Exception fault)
        {
            PlatformDebug.VerboseError("SyncAnswers threw " + fault.Message);
        }
    }

    /// <summary>The same when a game ended without the service, or marks were set since. The task never fails.</summary>
    public static Task SendWhatWaits() => Answers.ChangedTopics.Any() ? SyncUserAnswers() : Task.CompletedTask;

    /// <summary>Takes over what the service has sent, and sends it what has changed here. It has nothing of a guest's.</summary>
    /// <param name="responses">The topics that have changed there.</param>
    /// <param name="asked">When the service was asked, by this device's clock; now, if that is not known.</param>
    public static Task PopulateServerAnswers(IEnumerable<ReadUserAnswersResponse>? responses, DateTime? asked = null) =>
        UserDataManager.HasLocalProfile ? PopulateServerAnswers(responses, Store, asked ?? Clock.UtcNow) : Task.CompletedTask;

    /// <summary>A guest who has only opened a game has a file without any.</summary>
    public static bool HasFreePlayAnswers() => FreePlay.HasFile && FreePlay.Data.Topics.Any(topic => topic.Answers.Phrases.Count > 0);

    public static void ClearFreePlayAnswers() => FreePlay.Delete();

    /// <summary>Adds a guest's answers to the account that is signed in. The task never fails.</summary>
    public static async Task TryMergeFreePlayAnswers()
    {
        try
        {
            await MergeFreePlayAnswers(Store);
        }
        catch (Exception fault)
        {
            PlatformDebug.VerboseError("MergeFreePlayAnswers threw " + fault.Message);
        }
    }

    private static async Task MergeFreePlayAnswers(LearnerStore<UserAnswerData> store)
    {
        if (!UserDataManager.HasLocalProfile) throw new ArgumentException("expected to have a user profile when merging free play answers");
        FreePlay.Load();
        if (!FreePlay.HasFile)
        {
            PlatformDebug.VerboseLog("no free play answers to merge");
            return;
        }
        var merged = FreePlay.Data.Topics.Sum(topic => topic.Answers.Phrases.Count);
        if (!store.TryChange(answers => answers.Merge(FreePlay.Data))) throw new IOException("the merged answers could not be stored");
        // Before any wait: whatever the service does, they are this learner's now, and nothing for the next one.
        FreePlay.Delete();
        await SyncAnswers(store);
        PlatformDebug.VerboseLog($"synced {merged} phrase answers from free play into the current profile");
    }

    private static Task<ReadUserAnswersResponse[]> SyncAnswers(LearnerStore<UserAnswerData> store) =>
        State.Value.Reads[store.Learner].Run(() => ReadAnswers(store));

    private static async Task<ReadUserAnswersResponse[]> ReadAnswers(LearnerStore<UserAnswerData> store)
    {
        // Whoever has left finds the answers again at the next sign-in.
        if (!store.IsCurrent) return [];
        var (token, asked) = (UserDataManager.GetToken(), Clock.UtcNow);
        var responses = HaveLocalData(store.Data)
            ? await UserAnswers.ReadUserAnswersTimestamp(token, store.Data.ServiceTime)
            : await UserAnswers.ReadUserAnswers(token);
        var failed = responses.FirstOrDefault(response => !IsSuccess(response.ErrorCode));
        if (failed is not null)
        {
            PlatformDebug.VerboseWarning($"UsersAnswersManager: Couldn't read answers from server due to server error: {failed.ErrorCode}");
            throw new AnswersRefusedException(failed.ErrorCode);
        }
        await PopulateServerAnswers(responses, store, asked);
        return responses;
    }

    private static bool IsSuccess(ReadUserAnswersErrorCode code) =>
        code is ReadUserAnswersErrorCode.Success or ReadUserAnswersErrorCode.NoneFound;

    private static bool HaveLocalData(UserAnswerData answers) => answers.LastSyncTime > DateTime.MinValue || answers.Languages.Count > 0;

    private static Task PopulateServerAnswers(
        IEnumerable<ReadUserAnswersResponse>? responses, LearnerStore<UserAnswerData> store, DateTime asked)
    {
        var sent = (responses ?? []).Where(response => response.ErrorCode == ReadUserAnswersErrorCode.Success).ToArray();
        // What another device sends from now on is later than everything here, and comes with the next question.
        store.Data.ServiceTime = sent.Select(response => response.UpdateTime).Append(store.Data.ServiceTime).Max();
        foreach (var response in sent) MergeServerTopic(response, store.Data);
        return State.Value.Uploads[store.Learner].Run(() => SaveAnswers(store, asked));
    }

    private static void MergeServerTopic(ReadUserAnswersResponse response, UserAnswerData answers)
    {
        var language = (Language)response.LanguageEnumCode;
        var activityType = ActivityTypeUtility.Parse(response.ActivityType);
        try
        {
            var sent = Decode(response.SerializedJSON);
            var topicCode = response.TopicCode ?? throw new InvalidDataException("The topic has no code.");
            if (sent.IsValid) answers.MergeFromService(new ActivityKey(language, activityType, topicCode), sent, response.UpdateTime);
        }
        catch (Exception fault)
        {
            PlatformDebug.VerboseWarning(
                $"UserAnswersManager: Skipping answer data from server for language {language}, "
                + $"topic code '{activityType}-{response.TopicCode}' because "
                + $"it failed deserialization with {fault.GetType().Name}: {fault.Message}\r\nSerializedJSON: {response.SerializedJSON}");
        }
    }

    /// <summary>Older versions have sent text.</summary>
    private static UserTopicAnswerData Decode(string? text)
    {
        ArgumentNullException.ThrowIfNull(text);
        if (!text.StartsWith('{')) return UserTopicAnswerData.FromBuffer(Convert.FromBase64String(text));
        var topic = new JsonSerializer().Deserialize<UserTopicAnswerData>(text)!;
        if (topic.Phrases.ContainsValue(null!)) throw new InvalidDataException("A phrase has no answers.");
        topic.UpdateTime = topic.UpdateTime.AsUtc();
        topic.Copy = new ServiceCopy { Seen = topic.UpdateTime };
        return topic;
    }

    /// <summary>Sends the topics that have changed since the last time, and stores everything.</summary>
    private static async Task<bool> SaveAnswers(LearnerStore<UserAnswerData> store, DateTime asked)
    {
        var isSent = false;
        try
        {
            isSent = store.IsCurrent && await Upload(store.Data);
        }
        catch (Exception fault)
        {
            PlatformDebug.LogException(fault);
            PlatformDebug.VerboseError($"UserAnswersManager: Couldn't save answers to server.\n{fault}");
        }
        // Answers given while the service was busy are later than this, and go up with the next ones.
        if (isSent) store.Data.LastSyncTime = asked;
        store.Save();
        return isSent;
    }

    /// <returns>Whether the service has everything now.</returns>
    private static async Task<bool> Upload(UserAnswerData answers)
    {
        var token = UserDataManager.GetToken();
        var sent = answers.ChangedTopics.Select(topic => (topic.Key, topic.Answers, Copy: topic.Answers.ToCopy(answers.ServiceTime))).ToArray();
        if (sent.Length == 0) return true;
        var answer = await SessionCalls.SaveAnswersCall(sent.Select(topic => CreateRequest(token, topic.Key, topic.Copy)));
        if (!answer.ErrorCode.IsSuccess())
        {
            PlatformDebug.VerboseError($"UserAnswersManager: Couldn't save answers to server.\n{answer.ErrorCode}");
            return false;
        }
        foreach (var (_, topic, copy) in sent) topic.NoteSent(copy, answer.UpdateTime.AsUtc());
        return true;
    }

    private static SaveUserAnswersRequest CreateRequest(Guid token, ActivityKey key, byte[] copy) => new()
    {
        Token = token,
        LanguageEnumCode = (long)key.Language,
        ActivityType = key.ActivityType.ToString(),
        TopicCode = key.TopicLongCode,
        SerializedJSON = Convert.ToBase64String(copy),
    };

    private sealed class Synchronisation
    {
        public Synchronisation()
        {
            EventQueue.CreateEventRegistry().RegisterEventHandler<AnswerGivenEvent>(AnswerGivenEventHandler);
        }

        public LearnerStore<UserAnswerData> Store => UserDataManager.GetStore<UserAnswerData>(ANSWERS_FILE);

        /// <summary>By learner.</summary>
        public AutoFillDictionary<Guid, SharedRun<ReadUserAnswersResponse[]>> Reads { get; } = new();

        /// <summary>By learner.</summary>
        public AutoFillDictionary<Guid, SharedRun<bool>> Uploads { get; } = new();
    }
}
