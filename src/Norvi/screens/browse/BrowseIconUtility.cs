/*
 * Supplies the home screen with icons, and takes back those that are pooled. SetupPools, or its
 * two halves, makes one pool for languages and four for topics. The methods that add or create
 * icons then take one, give it a press handler and a name, and, but for CreateBrowserIcon, hang it
 * under a parent. The Clear methods return what is in use before a page is filled anew. Icons of
 * games and of the download button are not pooled, but made through the context that the caller
 * passes in. The pools themselves are kept in State for the length of a run.
 */
using ActivityKey = Norvi.app.assetmanagement.ActivityKey;
using Topic = Norvi.app.topics.Topic;

namespace Norvi.app.activities.browse;

/// <summary>Makes and fills the icons of the home screen. Those of languages and topics come from pools, and go back there.</summary>
public static class BrowseIconUtility
{
    /// <summary>
    /// How many icons are made ahead. Only the count for languages can be replaced by the caller.
    /// </summary>
    private const int LANGUAGE_POOL_ROUGH_INITIALSIZE = 150;
    private const int TOPIC_POOL_INITIALSIZE = 175;
    private const int VIDEOTOPIC_POOL_INITIALSIZE = 20;
    private const int TOPIC_PATH_POOL_INITIALSIZE = 20;
    private const int VIDEOTOPIC_PATH_POOL_INITIALSIZE = 10;
    private const float LoadFactor = 1.25f;
    /// <summary>
    /// The phrase code of the topic that IsNext points out to a learner who has not played anything
    /// yet.
    /// </summary>
    private const string FirstTopic = "pk_topic_starterwords";

    private static readonly PerRun<Pools> State = new();

    /// <summary>The pool of the languages' icons; null until <see cref="SetupLanguagePool"/>.</summary>
    public static ElementPool<BrowserIconLanguage>? LanguageButtonPool => State.Value.languageButtonPool;

    public static Task SetupLanguagePool(int languageCount = LANGUAGE_POOL_ROUGH_INITIALSIZE)
    {
        var state = State.Value;
        // The pool is made once. Later calls keep it and only reserve again, with the count that
        // they bring.
        state.languageButtonPool ??= Create<BrowserIconLanguage>(BrowseIconTemplates.LanguagePath, "Browse Language Buttons Pool");
        return state.languageButtonPool.Reserve(ThrottleTaskPriority.High, languageCount);
    }

    /// <summary>Makes icons ahead of need, a few in each frame.</summary>
    public static async Task SetupPools()
    {
        // The languages come first and with the higher priority. The topics begin only when their
        // reserve is complete.
        await SetupLanguagePool();
        await LoadTopicPool();
    }

    /// <summary>Sets up the pools of topics. Whoever asks while that is under way waits for the same.</summary>
    public static Task LoadTopicPool()
    {
        var state = State.Value;
        // Once a set-up has ended, well or not, the next call starts another. That one makes only
        // the pools that are still null, so asking again is cheap.
        if (state.topicPoolSetup is { IsCompleted: false } running) return running;
        // The set-up is known before its first step, in which somebody else may ask for the pools.
        var begin = new TaskCompletionSource();
        var setup = state.topicPoolSetup = SetupTopicPools(begin.Task);
        begin.SetResult();
        return setup;
    }

    public static void ClearLanguagePool()
    {
        // Does nothing before the pool exists.
        if (LanguageButtonPool is { } pool) Clear(pool);
    }

    public static void ClearTopicButtonPools()
    {
        foreach (var pool in State.Value.TopicPools) Clear(pool);
    }

    /// <summary>The pool of icons for a grid, or for the lesson path.</summary>
    public static ElementPool<BrowserIconTopic> TopicButtonPoolForActivityType(eActivityType activityType, bool lessonPlan)
    {
        var state = State.Value;
        // Video topics have the activity type vpa. Such a topic gives the video path pool on a
        // lesson path, and the video pool in a grid.
        var isVideo = activityType == eActivityType.vpa;
        var pool = (lessonPlan, isVideo) switch
        {
            (true, true) => state.videoTopicPathButtonPool,
            (true, false) => state.topicPathButtonPool,
            (false, true) => state.videoTopicButtonPool,
            _ => state.topicButtonPool,
        };
        // The pools appear one after another during the set-up, so wait for LoadTopicPool before
        // asking here.
        return pool ?? throw new InvalidOperationException("The pools of topics were not set up.");
    }

    /// <summary>Takes an icon for the topic and puts it under the parent. Null for a topic without a name.</summary>
    public static BrowserIconTopic? AddTopicButton(
        SceneObject parent, ElementPool<BrowserIconTopic> pool, Topic topic, Language language, BrowseLayout layout)
    {
        // Looked up before an icon is taken, so that a topic that is skipped leaves nothing to
        // give back to the pool.
        if (!GUIPhraseKey.FromString(topic.PhraseCode ?? "").TryGetTranslation(out var label))
        {
            Log.Warning($"missing topic name translation for topic {topic.PhraseCode}, skipping button");
            return null;
        }
        // Tells SetText which language the label is in: the selected one for a topic that belongs
        // to a country, and otherwise that of the interface.
        var labelLanguage = topic.IsCountrySpecificTopic ? layout.SelectedLanguage : GUILang.CurrentLanguage;
        var icon = AddTopicButton(pool, topic, parent, label, labelLanguage);
        if (topic.IsQuiz) icon.SetIcon(GetTopicSprite(topic));
        else icon.SetPhoto(GetTopicSprite(topic));
        icon.SetProgress(LessonPlanPath.GetProgress(topic, language), zDisplayTick: true);
        // IsNext looks at the first of the recently played topics: if they are [B, A], only B is
        // highlighted. With an empty list it is the topic whose phrase code is FirstTopic. A
        // lesson path highlights none of its icons this way.
        icon.EnableHighlightAnimation(layout.BrowseState != BrowseActivity.eBrowseState.LessonPlan && IsNext(topic, layout));
        icon.SetDownloadState(TopicManager.IsTopicDownloaded(language, topic)
            ? BrowserIconWithPhoto.DownloadState.Downloaded
            : BrowserIconWithPhoto.DownloadState.NotDownloaded);
        return icon;
    }

    public static BrowserIconTopic AddTopicButton(
        ElementPool<BrowserIconTopic> pool, Topic topic, SceneObject parent, string label, Language labelLanguage)
    {
        var icon = pool.Get();
        // The handler is added and does not replace others. So an icon must leave the pool without
        // the handler of its last use, or one press would open two topics.
        icon.Button.Clicked += () => SendActivityButtonEvent(topic);
        icon.SetText(label, labelLanguage);
        LayoutButton(icon.Object, parent);
        return icon;
    }

    /// <summary>What the topic's icon is called in the scene.</summary>
    public static string NameOf(Topic topic) => $"topic-{topic.TopicCode}-{topic.ActivityType}";

    /// <summary>
    /// Null when there is no sprite at the path. AddTopicButton hands that on to the icon as it is.
    /// </summary>
    public static Sprite? GetTopicSprite(Topic zTopic) => Resources.Load<Sprite>(zTopic.GetIconResourcesPath());

    public static void LayoutButton(SceneObject newButton, SceneObject parent) =>
        LayoutManager.CoreLayout!.AttachGameObjectToParent(parent, newButton);

    /// <summary>
    /// Opens the dialog for the topic through BrowsePanel, so that an icon needs no reference to
    /// the screen.
    /// </summary>
    public static void SendActivityButtonEvent(Topic topic)
    {
        AudioManager.PlayInterfaceSound(AudioPlaybackController.ButtonTap);
        BrowsePanel.ShowGameLaunchModal(topic);
    }

    public static BrowserIconActivity AddGameButton(
        IGameObjectContext factory, SceneObject parent, Action action, string label, ButtonThrottleToken buttonThrottle)
    {
        // The icon belongs to the caller's context, not to a pool, so the Clear methods don't
        // reach it.
        var icon = factory.CreatePrefab<BrowserIconActivity>(BrowseIconTemplates.GamePath);
        InitializeNewBrowserIcon(icon, action, label, GUILang.CurrentLanguage, buttonThrottle);
        LayoutButton(icon.Object, parent);
        return icon;
    }

    public static BrowserIcon AddDownloadTopicButton(
        IGameObjectContext factory, string templatePath, SceneObject zParent, Action zAction, string zLabel, Language zLabelLanguage)
    {
        var icon = factory.CreatePrefab<BrowserIcon>(templatePath, "downloadButton");
        icon.Button.Clicked += zAction;
        icon.SetText(zLabel, zLabelLanguage);
        LayoutButton(icon.Object, zParent);
        return icon;
    }

    /// <summary>Takes an icon from the pool. Of its presses the token lets through only some.</summary>
    public static T CreateBrowserIcon<T>(
        ElementPool<T> zPool, Action zAction, string zLabel, Language zLabelLanguage, ButtonThrottleToken zButtonThrottle)
        where T : BrowserIcon
    {
        // The icon is not yet in the scene's layout. The caller has to put it under a parent, for
        // instance with LayoutButton.
        var icon = zPool.Get();
        InitializeNewBrowserIcon(icon, zAction, zLabel, zLabelLanguage, zButtonThrottle);
        return icon;
    }

    private static void InitializeNewBrowserIcon(
        BrowserIcon zNewButton, Action zAction, string zLabel, Language zLabelLanguage, ButtonThrottleToken zButtonThrottle)
    {
        zNewButton.Button.AddOnClickThrottled(zAction, zButtonThrottle);
        zNewButton.SetText(zLabel, zLabelLanguage);
    }

    /// <summary>Whether the topic is the one to go on with: the last one played, or the first of all.</summary>
    private static bool IsNext(Topic topic, BrowseLayout layout) =>
        layout.RecentlyPlayedTopics is [var latest, ..] ? latest.Equals(topic) : topic.PhraseCode == FirstTopic;

    private static async Task SetupTopicPools(Task begin)
    {
        // Stops here until LoadTopicPool has stored this very task. The rest may then run on the
        // caller's stack, and a request for the pools from within it finds a set-up that is still
        // running.
        await begin;
        const ThrottleTaskPriority priority = ThrottleTaskPriority.Medium;
        var state = State.Value;
        // Each pool is stored before its icons are reserved, so it can already be used while it
        // fills. The null checks let a repeated set-up pass over whatever exists.
        if (state.topicButtonPool is null)
        {
            state.topicButtonPool = Create<BrowserIconTopic>(BrowseIconTemplates.TopicPath, "BrowseUI Topic Button Pool");
            await state.topicButtonPool.Reserve(priority, TOPIC_POOL_INITIALSIZE);
        }
        if (state.videoTopicButtonPool is null)
        {
            state.videoTopicButtonPool = Create<BrowserIconTopic>(BrowseIconTemplates.VideoTopicPath, "BrowseUI Video Topic Button Pool");
            await state.videoTopicButtonPool.Reserve(priority, VIDEOTOPIC_POOL_INITIALSIZE);
        }
        if (state.topicPathButtonPool is null)
        {
            state.topicPathButtonPool = Create<BrowserIconTopic>(BrowseIconTemplates.PathTopicPath, "BrowseUI Topic Path Pool");
            await state.topicPathButtonPool.Reserve(priority, TOPIC_PATH_POOL_INITIALSIZE);
        }
        if (state.videoTopicPathButtonPool is null)
        {
            state.videoTopicPathButtonPool = Create<BrowserIconTopic>(BrowseIconTemplates.PathVideoTopicPath, "BrowseUI Topic Path Pool");
            await state.videoTopicPathButtonPool.Reserve(priority, VIDEOTOPIC_PATH_POOL_INITIALSIZE);
        }
    }

    private static ElementPool<T> Create<T>(string path, string name) where T : Component
    {
        // The template comes from the context of the run, as the pool goes on needing it after the
        // screen that asked first is gone. It is made inactive so that it does not show up as an
        // icon itself.
        var template = State.Value.Widgets.CreatePrefab<T>(path);
        template.Object.ActiveSelf = false;
        return new ElementPool<T>(template, name, LoadFactor);
    }

    private static void Clear<T>(ElementPool<T> pool) where T : BrowserIconWithPhoto
    {
        foreach (var icon in pool.GetActiveElements())
        {
            // An icon may have been destroyed together with the page that held it. It is still
            // handed back, so that the pool no longer counts it as in use, but it is not touched.
            if (icon.Alive) icon.Neutralise();
            pool.Return(icon);
        }
    }

    private sealed class Pools
    {
        /// <summary>Ends with the run, not with a screen.</summary>
        public IGameObjectContext Widgets { get; } = GameObjectUtils.CreateContext();

        /// <summary>
        /// Null until the set-up reaches it, as are the four pools of topics.
        /// </summary>
        public ElementPool<BrowserIconLanguage>? languageButtonPool { get; set; }
        public ElementPool<BrowserIconTopic>? topicButtonPool { get; set; }
        public ElementPool<BrowserIconTopic>? videoTopicButtonPool { get; set; }
        public ElementPool<BrowserIconTopic>? topicPathButtonPool { get; set; }
        public ElementPool<BrowserIconTopic>? videoTopicPathButtonPool { get; set; }
        /// <summary>
        /// The latest set-up, running or ended. LoadTopicPool shares it only while it runs.
        /// </summary>
        public Task? topicPoolSetup { get; set; }

        /// <summary>
        /// OfType leaves out the pools that are still null, so this can be read before or during
        /// the set-up.
        /// </summary>
        public IEnumerable<ElementPool<BrowserIconTopic>> TopicPools =>
            new[] { topicButtonPool, videoTopicButtonPool, topicPathButtonPool, videoTopicPathButtonPool }
                .OfType<ElementPool<BrowserIconTopic>>();
    }
}
