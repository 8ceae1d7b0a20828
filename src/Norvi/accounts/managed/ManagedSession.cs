using Topic = Norvi.app.topics.Topic;

namespace Norvi.util.aicc;

/// <summary>
/// One lesson that a learning-management system has sent the learner to. It opens the lesson's kiosk, reports every game that is
/// finished there, and ends the attempt. While one is current, the application is in kiosk mode.
/// </summary>
public sealed class ManagedSession : IDisposable
{
    private static readonly TimeSpan LongestExit = TimeSpan.FromSeconds(8);
    private static readonly PerRun<Holder> State = new();

    private readonly Client client;
    private readonly IDisposableEventRegister eventRegistry = EventQueue.CreateEventRegistry();
    private SessionActivity lesson;
    private LessonScores? scores;
    private ManagedPath? path;
    private Task posting = Task.CompletedTask;
    private bool hasUnreportedScores;
    private bool hasLostReport;
    private Task? ending;

    private ManagedSession(string baseURL, string? proxyForwardingURL, string sessionID)
    {
        Log.Message($"created AICC context (base URL: {new Uri(baseURL).GetComponents(UriComponents.SchemeAndServer | UriComponents.Path, UriFormat.UriEscaped)})");
        client = new Client(baseURL, proxyForwardingURL, sessionID);
    }

    /// <summary>The kiosk of the lesson was opened.</summary>
    public event Action<Language, Topic>? OnSwitchToTopic;

    /// <summary>The session has ended. One that makes way for another launch does so in silence.</summary>
    public event Action<ExitKind>? OnExit;

    public static ManagedSession? Current => State.Value.Session;

    /// <summary>
    /// Follows a launch, and ends on its kiosk or on the screen that says that there is none. The session before it is ended first,
    /// unless the launch names that very one.
    /// </summary>
    /// <param name="baseURL">An absolute http or https address.</param>
    public static async Task<ManagedSession> Create(string baseURL, string? proxyForwardingURL, string sessionID)
    {
        if (Current is { ending: null } present && present.client.Serves(baseURL, sessionID))
        {
            await present.path!.SwitchToKiosk(null);
            return present;
        }
        var session = new ManagedSession(baseURL, proxyForwardingURL, sessionID);
        // Either screen that this leads to takes it down.
        EventQueue.SendEvent(new DisplayLoadingEvent());
        if (Current is { } older) await (older.ending ??= older.End(null));
        await session.HandleParameters(await session.client.Initialize());
        return session;
    }

    /// <summary>Tells the system what it has not heard yet, and that the attempt is over. It waits 8 s at most, and never fails.</summary>
    public Task Exit(ExitKind kind) => ending ??= End(kind);

    public bool TryGetScore(GameType gameType, out float score)
    {
        score = 0;
        return scores?.TryGet(gameType, out score) == true;
    }

    public void Dispose()
    {
        eventRegistry.Dispose();
        if (Current == this) State.Value.Session = null;
    }

    /// <summary>Before the kiosk is built, which would otherwise speak the old one until the next start.</summary>
    private static Task SwitchInterfaceLanguage(Language language)
    {
        GUILang.LoadLanguage(language);
        EventQueue.SendEvent(new SourceLanguageChangedEvent(language));
        return TaskUtility.WaitUntil(() => GUILang.Ready || GUILang.Failed);
    }

    /// <summary>A reply with an error may still name a lesson.</summary>
    private async Task HandleParameters(Command reply)
    {
        Log.Message($"received new AICC params:\n{await INI.Serialize(reply.Fields.Keys.Select(key => KeyValuePair.Create(key, "")))}");
        await TaskUtility.WaitUntil(() => TopicManager.Status != TopicManagerStatus.Loading);
        if (TopicManager.Status != TopicManagerStatus.Initialized
            || !reply.TryGetField("core_vendor.dest", out var destination)
            || SessionActivity.Parse(destination) is not { } wanted)
        {
            Log.Error("failed to get dest topic/lang from GetParam response");
            await Exit(ExitKind.Error);
            await ManagedPath.SwitchToFailure();
            return;
        }

        lesson = wanted;
        scores = new LessonScores(lesson, reply.Fields.GetValueOrDefault(LessonScores.GameStatusField, ""));
        path = new ManagedPath(this, lesson.Destination, lesson.Topic);
        eventRegistry.RegisterEventHandler<GameEnteredEvent>(entered => CheckStatus(entered).RunWithoutAwait());
        eventRegistry.RegisterEventHandler<GameFinishedEvent>(GameFinishedEventHandler);
        eventRegistry.RegisterEventHandler<AnswerGivenEvent>(AnswerGivenEventHandler);
        State.Value.Session = this;
        if (lesson.Source != Language.Unknown) await SwitchInterfaceLanguage(lesson.Source);
        await path.SwitchToKiosk(OnSwitchToTopic);
    }

    /// <summary>The learner may play on in a session that is over, but is told so.</summary>
    private async Task CheckStatus(GameEnteredEvent entered)
    {
        if (!lesson.Covers(entered.ActivityKey)) return;
        await client.CheckSessionStatus();
        if (client.Status == ClientStatus.Initialized || ending is not null) return;
        await ModalManager.SendNotificationModalRequest(
            GUIDictionaryKeys.PhraseKey_ErrorTitle, GUIDictionaryKeys.PhraseKey_SessionEnded, showSupportLinkButton: false, null, eModalIcon.Exclamation);
    }

    /// <summary>Games that grade themselves answer by answer count as finished after each.</summary>
    private void AnswerGivenEventHandler(AnswerGivenEvent answer)
    {
        if (answer.CurrentScore is { } score && lesson.Covers(answer))
            EventQueue.SendEvent(new GameFinishedEvent(answer, answer.GameTypeID, completed: true, ScoreSheet.GetSheet(score)));
    }

    private void GameFinishedEventHandler(GameFinishedEvent finished)
    {
        if (!lesson.Covers(finished.ActivityKey)) return;
        Log.Message($"Game Finished: {finished}");
        if (!finished.Completed)
        {
            Log.Message("skipping sending AICC score update after game, game was aborted");
            return;
        }
        scores!.Add(finished.GameTypeID, finished.ScoreSheet.Score);
        hasUnreportedScores = true;
        if (posting.IsCompleted) (posting = PostScores()).RunWithoutAwait();
    }

    /// <summary>One report at a time, or an older one might arrive last. What changes meanwhile goes with the next.</summary>
    private async Task PostScores()
    {
        while (hasUnreportedScores)
        {
            hasUnreportedScores = false;
            hasLostReport = (await client.PutData(scores!.Report())).Error is not null;
        }
    }

    /// <param name="kind">Null when another launch takes over.</param>
    private async Task End(ExitKind? kind)
    {
        // No report may follow the end of the attempt.
        eventRegistry.Dispose();
        try
        {
            await EndAttempt().WaitAsync(LongestExit, Clock.Provider);
        }
        catch (Exception fault)
        {
            Log.Exception(fault, "the end of the learning-management session");
        }
        Dispose();
        if (kind is { } reason) Guard.Tell(OnExit, handler => handler(reason), nameof(OnExit));
    }

    private async Task EndAttempt()
    {
        await posting.WhenEnded();
        // No other game will make up for it.
        if (hasLostReport) await client.PutData(scores!.Report());
        if (client.Status == ClientStatus.Initialized) await client.Exit();
    }

    private sealed class Holder
    {
        public ManagedSession? Session { get; set; }
    }
}
