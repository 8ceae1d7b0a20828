using System.Collections;
using static Norvi.shared.models.AuthenticateTokenResponse;
using static Norvi.shared.models.AuthenticateUserResponse;
using CancellationToken = Norvi.util.webapi.requests.CancellationToken;
using Topic = Norvi.app.topics.Topic;
using TopicKey = Norvi.app.topics.TopicKey;

namespace Norvi.util.video;

/// <summary>The review tool's own catalogue: the service's, or the one that it kept from an earlier run. None is shipped for it.</summary>
public sealed class VideoPhraseToolTopicManager : ICoreComponent
{
    private const string FileName = "coredata.json";

    private static readonly PerRun<Newest> State = new();

    private readonly IDisposableEventRegister events = EventQueue.CreateEventRegistry();
    private readonly DownloadedTopics downloadedTopics = new();
    private CatalogueTables tables = new();
    private CancellationToken? loadingCoreData;

    public VideoPhraseToolTopicManager()
    {
        State.Value.Manager = this;
        events.RegisterEventHandler<LogoutResponseEvent>(OnLogout);
        events.RegisterEventHandler<LogoutErrorEvent>(OnLogout);
        events.RegisterEventHandler<TopicBundleLoadedEvent>(loaded => RefreshDownloadedTopicsForLanguage(loaded.TopicLoader.Context.Language));
        events.RegisterEventHandler<LoginResponseEvent>(login =>
        {
            if (login.ErrorCode is AuthenticateUserErrorCode.Success or AuthenticateUserErrorCode.SuccessButUserNotVerified)
                LoadCoreData(login.Identifier, login.Token);
        });
        events.RegisterEventHandler<TokenLoginResponseEvent>(answer =>
        {
            if (answer.ErrorCode != AuthenticateTokenErrorCode.Success) LoadForNobody();
        });
        events.RegisterEventHandler<TokenLoginErrorEvent>(_ => LoadForNobody());
    }

    /// <summary>The one that was made last.</summary>
    public static VideoPhraseToolTopicManager Instance => State.Value.Manager ?? throw new InvalidOperationException("There is no catalogue loader yet.");

    /// <summary>The last load has put a catalogue in place.</summary>
    public bool Initialized { get; private set; }

    /// <summary>A load that <see cref="LoadCoreData()"/> began is under way.</summary>
    public bool Loading => loadingCoreData is not null;

    /// <summary>In the order in which they are shown.</summary>
    public IReadOnlyList<Language> allLanguages => tables.Languages;

    public IEnumerable<Language> Languages => allLanguages;

    /// <summary>Every topic once, category by category.</summary>
    public IEnumerable<Topic> Topics => tables.Topics;

    /// <summary>Loads the catalogue, unless somebody is signed in: a sign-in does that by itself.</summary>
    public void Initialize()
    {
        if (UserDataManager.GetIdentifier() == Guid.Empty) LoadCoreData();
    }

    public void LoadCoreData() => LoadCoreData(UserDataManager.GetIdentifier(), UserDataManager.GetToken());

    /// <summary>Begins a load in place of one that is under way.</summary>
    public void LoadCoreData(Guid userID, Guid userToken)
    {
        loadingCoreData?.Cancel();
        loadingCoreData = new CancellationToken();
        RootServices.Scheduler.Run(LoadCoreDataRoutine(loadingCoreData, userID, userToken)).RunWithoutAwait();
    }

    /// <summary>One load. It ends with an event, unless it is cancelled.</summary>
    public IEnumerator LoadCoreDataRoutine(CancellationToken cancelToken, Guid userID, Guid userToken)
    {
        yield return TaskUtility.RunTask(Load(cancelToken, userID, userToken), ExceptionHandling.IGNORE);
    }

    public IEnumerable<Topic> GetTopicsInLanguage(Language language) => tables.GetTopicsInLanguage(language);

    public List<Topic> GetVideoTopicsForLanguage(Language language) =>
        [.. GetTopicsInLanguage(language).Where(topic => topic.ActivityType == eActivityType.vpa)];

    /// <summary>The language's own categories, or those that all others share.</summary>
    public IEnumerable<Category> GetCategories(Language language) => tables.GetCategories(language);

    public Category? GetCategory(Guid categoryGuid, Language language) => tables.GetCategory(categoryGuid, language);

    public IEnumerable<Topic> GetCategoryTopics(Guid categoryGuid, Language language) => tables.GetCategoryTopics(categoryGuid, language);

    public bool CategoryIsLessonPlan(Guid categoryGuid, Language language) => tables.IsLessonPlan(categoryGuid, language);

    /// <summary>Whether the category is one of the language's own.</summary>
    public bool HasCategory(Guid categoryGuid, Language language) => tables.HasOwnCategory(language, categoryGuid);

    public Topic? GetTopic(string topicCode, eActivityType activityType) => tables.GetTopic(topicCode, activityType);

    /// <summary>Whether all of the language's topics were on the device when that was last looked up, or any.</summary>
    public bool IsLanguageDownloaded(Language language, bool wholeLanguage) => downloadedTopics.Contains(language, wholeLanguage);

    public bool IsTopicDownloaded(Language language, Topic topic) => downloadedTopics.Contains(language, new TopicKey(topic));

    public void RefreshDownloadedTopicsForLanguage(Language language)
    {
        if (language == Language.Unknown) return;
        downloadedTopics.Put(language, GetTopicsInLanguage(language).ToDictionary(topic => new TopicKey(topic), IsOnDevice));

        bool IsOnDevice(Topic topic) =>
            topic is { TopicCode: { Length: > 0 } code, ActivityType: not eActivityType.unknown }
            && new TopicLoader(new TopicContext(topic.ActivityType, code, language)).VerifyBundleFiles();
    }

    /// <summary>A routine that looks up one language in each frame.</summary>
    public IEnumerator RefreshDownloadedTopics()
    {
        ClearDownloadedTopics();
        // The list never changes, but a load may put another one in its place.
        foreach (var language in allLanguages.Where(language => allLanguages.Contains(language)))
        {
            RefreshDownloadedTopicsForLanguage(language);
            yield return null;
        }
    }

    public void ClearDownloadedTopics() => downloadedTopics.Clear();

    private static async Task<CoreDataStoredData?> ReadStored(Guid userID)
    {
        var reading = LocalDataHelper.LoadLocalDataAsync<CoreDataStoredData>(FileName, userID);
        await reading.WhenEnded();
        if (!reading.IsCompletedSuccessfully) return null;
        if (reading.Result.Validate()) return reading.Result;
        Log.Warning("got local data but it was invalid, requesting new data");
        return null;
    }

    /// <summary>Null without a reply. The web client has logged why.</summary>
    private static async Task<GetCoreDataAndTopicsResponse?> AskService(Guid userToken, DateTime ifModifiedSince, CancellationToken cancelToken)
    {
        var call = TopicCalls.GetCoreDataAndTopics(userToken, ifModifiedSince, cancelToken);
        await TaskUtility.WaitUntil(() => call.IsCompleted || cancelToken.Cancelled);
        return call.IsCompletedSuccessfully ? call.Result : null;
    }

    /// <summary>The reply's catalogue, which is kept for the next run; null when it can't serve.</summary>
    private static async Task<CoreDataStoredData?> Keep(GetCoreDataAndTopicsResponse reply, Guid userID)
    {
        var received = new CoreDataStoredData(reply);
        if (!received.Validate())
        {
            Log.Error("got new core data from server but data was invalid");
            return null;
        }
        await LocalDataHelper.StoreLocalDataAsync(FileName, received, userID).WhenEnded();
        Log.Message($"received new core data with timestamp {received.Timestamp:o}");
        return received;
    }

    private static bool IsInterrupted(CancellationToken cancelToken, string when)
    {
        if (cancelToken.Cancelled) Log.Warning($"LoadCoreData was interrupted {when} web request");
        return cancelToken.Cancelled;
    }

    private void OnLogout(LogoutEvent logout)
    {
        if (!logout.IsOvertaken) LoadForNobody();
    }

    private void LoadForNobody() => LoadCoreData(Guid.Empty, Guid.Empty);

    private async Task Load(CancellationToken cancelToken, Guid userID, Guid userToken)
    {
        if (!cancelToken.Cancelled) Initialized = false;
        var stored = await ReadStored(userID);
        if (IsInterrupted(cancelToken, "before")) return;
        var reply = await AskService(userToken, stored?.Timestamp ?? DateTime.MinValue, cancelToken);
        if (IsInterrupted(cancelToken, "after")) return;
        var received = reply?.ErrorCode == GetCoreDataStatus.Success ? await Keep(reply, userID) : null;
        if (IsInterrupted(cancelToken, "after")) return;

        if (received is null && stored is not null)
        {
            Log.Message(reply?.ErrorCode == GetCoreDataStatus.NotModified
                ? $"local stored core data with timestamp {stored.Timestamp:o} was up to date"
                : $"core data request failed but local data with timestamp {stored.Timestamp:o} was available");
        }
        Initialized = (received ?? stored) is { } catalogue
            && Guard.Run(() => tables = new CatalogueTables(catalogue, GUILang.LanguageOrder, sortsTopics: false), "the review tool's catalogue");
        if (loadingCoreData == cancelToken) loadingCoreData = null;
        if (Initialized) EventQueue.SendEvent(new CoreTopicDataReceivedEvent());
        else EventQueue.SendEvent(new CoreTopicDataErrorEvent(reply is null));
    }

    private sealed class Newest
    {
        public VideoPhraseToolTopicManager? Manager;
    }
}
