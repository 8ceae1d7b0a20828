using System.Collections;

namespace Norvi.app.activities.game;

/// <summary>
/// The base of all games. It brings the topic to the device, explains the game meanwhile, finds the phrases that can be played,
/// and hands over to the game; it reports the answers and the result, and leads to the score screen or back.
/// </summary>
/// <remarks>
/// A game sets its UI and layout in <see cref="Initialise(T, IActivityContext)"/>, prepares itself in <see cref="StartGame"/> and
/// ends that with <see cref="ShowButton"/>. After its last round it calls <see cref="CompleteGame"/> and <see cref="EndGame"/>.
/// </remarks>
public abstract partial class GameActivity<T, U> : Activity<T, U>, IGame
    where T : GameLayout
    where U : class, IActivityUI<T>
{
    public const int MINIMUM_PHRASE_COUNT = 11;
    public const int GAME_PAUSE_DELAY = 1000;
    public const int MAX_SCORE_PERCENTAGE = 100;
    public const string WELLDONE_PHRASE = "wdone";

    public static readonly IReadOnlyList<string> YES_PHRASES = ["yes1", "yes2", "yes3", "yes4"];
    public static readonly IReadOnlyList<string> NO_PHRASES = ["no1", "no2", "no3", "no4"];

    private readonly Lazy<GenderRandomiser> lazyGenderRandomiser = new();

    public abstract GameType GameActivityType { get; }

    /// <summary>Null before the topic is loaded, and after the screen is gone.</summary>
    protected TopicLoader? topicLoader { get; private set; }

    /// <summary>The topic that is played; null while there is no loader.</summary>
    protected internal IActivityContext? Context => topicLoader?.Context;

    protected PhraseDatabase? phraseDatabase { get; private set; }

    /// <summary>The keys of the phrases that can be played, each once, in the order of the topic.</summary>
    protected List<string> phrases { get; private set; } = [];

    /// <summary>The learner has left, in whatever way. From then on nothing of the game happens any more.</summary>
    protected bool goneBack { get; private set; }

    /// <summary>The last round was played.</summary>
    protected bool gameCompleted { get; set; }

    protected GenderRandomiser GenderRandomiser => lazyGenderRandomiser.Value;

    /// <summary>What the navigation bar says.</summary>
    protected virtual GUIPhraseKey? Title => GameHelp.Of(GameActivityType)?.Title;

    public override Task Initialise(T? layout) =>
        throw new InvalidOperationException("The overloaded Initialise method on this class must be called with an IActivityContext.");

    public override async Task Initialise(T? layout, IActivityContext? context)
    {
        ArgumentNullException.ThrowIfNull(context);
        await base.Initialise(layout);
        SystemManager.Instance.ReportTiming($"GameActivity.Initialise: initialised, typeof(GameActivity)={GetType().Name}, context={context}");
        SystemManager.Instance.ReportTiming(null);
        scoreLayout = new(ActivityLayout);
        await LoadAssets(context);
    }

    /// <summary>Another window needs another arrangement, and no other game.</summary>
    public override Task ReInitOnLayoutChange(bool initial) => IsRemoved ? Task.CompletedTask : SharedBehaviour.ReInitUIAfterRefresh(this);

    protected virtual void AddTopicLoaderHandlers(TopicLoader loader)
    {
        loader.AddHandler<PhraseDatabase>(created => PhraseDatabaseCreated(created).RunWithoutAwait());
        loader.AddHandler<AudioClip>(AudioClipCreated);
        loader.AddHandler<Sprite>(TextureCreated);
    }

    /// <summary>The phrases are there: the game prepares its first round.</summary>
    protected abstract void StartGame();

    /// <summary>Says what the start button of the game's help sends.</summary>
    protected void SetStartEvent<TEvent>(TEvent start) where TEvent : QueuedEvent =>
        GameHelp.SetStart(GameActivityType, () => EventQueue.SendEvent(start));

    /// <summary>The game can begin: its help offers the start button.</summary>
    protected void ShowButton()
    {
        if (!goneBack) LayoutManager.CoreLayout?.DisplayHelpButton();
    }

    /// <summary>Builds the game's screen anew, or only lays it out. Nobody waits for it, and no overlay outlasts it.</summary>
    protected internal void LoadLayout(bool fullLoad)
    {
        if (LayoutManager.CoreLayout is { } core)
        {
            core.NavigationBar.SetToolbarMode(ToolBarPanel.ToolBarMode.Game);
            core.NavigationBar.CenterTitle = Title?.Translate() ?? "";
        }
        if (fullLoad)
        {
            ActivityUI.Remove();
            EventQueue.SendEvent(new BackroundPatternUpdatedEvent(ActivityLayout.GameContext.Target));
        }
        RefreshScreen(fullLoad).RunWithoutAwait();
    }

    /// <summary>The learner has pressed the start button: the help goes, and the game runs as soon as its screen is there.</summary>
    protected internal virtual void ShowGame(Action runGame)
    {
        LayoutManager.CoreLayout?.HideGameHelpOverlay();
        // A quick learner may be ahead of the screen.
        WhenBuilt(runGame);
    }

    /// <summary>Does the next step of the game when its screen is there, if the learner still is.</summary>
    protected void WhenBuilt(Action step)
    {
        Run().RunWithoutAwait();

        async Task Run()
        {
            await Refresh.WhenEnded();
            UnlessLeft(step);
        }
    }

    /// <summary>Sets the voice of all recordings that are asked for from now on.</summary>
    protected void Speak(eAudioGender voice) => Context!.AudioGender = voice;

    /// <summary>Tells the statistics which round the learner has reached.</summary>
    protected internal void ReportProgress(string state = "default") => AnalyticsHandler.TrackGameProgress(
        Context!.Language, Context.TopicLongCode, GameActivityType.ToString(), GetRoundNumber(), RoundPriority(), state);

    /// <summary>The learner wants transliterations, and the topic has some.</summary>
    protected bool TransliterationsPresent() => UserDataManager.UserProfileData.TransliterationOn && phrases.Exists(key =>
        !string.IsNullOrEmpty(phraseDatabase?.GetPhraseData(Context!.Language, key)?.Transliteration));

    protected internal void AnswerGiven(string zPhraseKey, bool zCorrect, bool zIsRecording) => AnswerGiven(zPhraseKey, zCorrect, zIsRecording, null);

    protected void AnswerGiven(string zPhraseKey, bool zCorrect, bool zIsRecording, float? zCurrentScore)
    {
        if (Context is not { } topic) return;
        EventQueue.SendEvent(zCurrentScore is { } score
            ? new AnswerGivenEvent(
                topic.Language, topic.ActivityType, topic.TopicLongCode, GameActivityType, zPhraseKey, zCorrect, zIsRecording, score)
            : new AnswerGivenEvent(topic.Language, topic.ActivityType, topic.TopicLongCode, GameActivityType, zPhraseKey, zCorrect, zIsRecording));
    }

    /// <summary>Reports the same answer several times.</summary>
    protected void AnswerGiven(string zPhraseKey, bool zCorrect, bool zIsRecording, int zCount)
    {
        for (var answer = 0; answer < zCount; answer++) AnswerGiven(zPhraseKey, zCorrect, zIsRecording);
    }

    /// <summary>Does the next step of the game after a pause, if the learner is still there.</summary>
    protected void After(int milliseconds, Action step) =>
        FunctionTimerManager.Instance?.AddTimer(new FunctionTimer(milliseconds, () => UnlessLeft(step)));

    /// <summary>A handler for events that mean nothing any more once the learner has left.</summary>
    protected internal QueuedEventHandler<TEvent> WhilePlaying<TEvent>(Action<TEvent> handler) where TEvent : QueuedEvent =>
        sent => UnlessLeft(() => handler(sent));

    private void UnlessLeft(Action step)
    {
        if (!goneBack && !IsRemoved) step();
    }

    private async Task RefreshScreen(bool fullLoad)
    {
        try
        {
            await RefreshComponentsAsync(fullLoad);
        }
        catch when (!goneBack)
        {
            // A screen takes the overlay down with its last step, which this one has not reached.
            EventQueue.SendEvent(new DisplayLoadingEvent(false));
            throw;
        }
    }

    private async Task LoadAssets(IActivityContext context)
    {
        LanguageManager.SelectedLanguage = context.Language;
        await SpriteAssets.LoadUIAsync();
        if (goneBack || IsRemoved) return;
        ShowHelp(context);
        try
        {
            var isLoading = await LoadTopic(context);
            if (goneBack) return;
            if (isLoading) AnalyticsHandler.StartedLoadingGame(context.Language, context.TopicLongCode, GameActivityType.ToString());
            else LeaveAfterFailure();
        }
        catch (Exception fault)
        {
            Log.Exception(fault, $"loading {context}");
            LeaveAfterFailure();
        }
    }

    private void ShowHelp(IActivityContext context) => LayoutManager.CoreLayout?.ShowGameHelpOverlay(
        ActivityUIContext.GameObjectContext, GameActivityType, context.Language, context.TopicLongCode, context.ActivityType);

    /// <returns>Whether the loader did its work. What it loads arrives at its handlers, now or later.</returns>
    private async Task<bool> LoadTopic(IActivityContext context)
    {
        var loader = topicLoader = new TopicLoader(context);
        AddTopicLoaderHandlers(loader);
        loader.AddHandler<TopicLoaderError>(TopicLoaderFailed);
        var hasRun = false;
        await RunRoutine(Load());
        return hasRun;

        // The screen logs what fails in its routines, and does not tell.
        IEnumerator Load()
        {
            yield return loader.Initialize();
            hasRun = true;
        }
    }

    /// <summary>The game is ready, and counts as played from now on.</summary>
    private void EnterGame()
    {
        StartGame();
        AudioManager.Instance.PlaybackController.TellIfUnheard();
        UserDataManager.SaveTempLastPlayedTopic();
        EventQueue.SendEvent(new GameEnteredEvent(Context!, GameActivityType));
    }
}
