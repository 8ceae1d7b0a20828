using Topic = Norvi.app.topics.Topic;

namespace Norvi.app.activities.browse;

/// <summary>Downloads topics one after the other and keeps the device awake meanwhile. It belongs to no screen, and shows nothing itself.</summary>
public sealed class TopicBatch
{
    public const float BytesPerMegabyte = 1 << 20;

    private static readonly PerRun<Latest> State = new();

    private readonly Language language;
    private readonly IReadOnlyList<Topic> topics;
    private readonly float bytes;
    private int progress;
    private (Sprite? Icon, string Title, Language Language) currentTopic = (null, "", GUILang.CurrentLanguage);

    private TopicBatch(Language language, IReadOnlyList<Topic> topics, float bytes) =>
        (this.language, this.topics, this.bytes) = (language, topics, bytes);

    /// <summary>There is one at a time.</summary>
    public static TopicBatch? Running => State.Value.Batch is { HasEnded: false } batch ? batch : null;

    public int Count => topics.Count;
    public bool HasEnded { get; private set; }
    public bool IsCancelled { get; private set; }

    /// <summary>What has ended it before its last topic.</summary>
    public Exception? Failure { get; private set; }

    /// <param name="language">The language that is learned.</param>
    /// <param name="topics">In the order in which they are fetched.</param>
    /// <param name="bytes">What all of them come to.</param>
    public static TopicBatch Start(Language language, IReadOnlyList<Topic> topics, float bytes)
    {
        var batch = State.Value.Batch = new TopicBatch(language, topics, bytes);
        batch.Run().RunWithoutAwait();
        return batch;
    }

    /// <summary>The topic that is on its way still arrives.</summary>
    public void Cancel() => IsCancelled = true;

    public void ShowIn(DownloadModal dialog)
    {
        dialog.SetProgress(progress, Count, bytes / BytesPerMegabyte, 0);
        dialog.SetCurrentItem(currentTopic.Icon, currentTopic.Title, currentTopic.Language);
    }

    private async Task Run()
    {
        using var awake = ScreenSleep.KeepAwake();
        try
        {
            foreach (var topic in topics.TakeWhile(_ => !IsCancelled))
            {
                await Download(topic);
                progress++;
            }
        }
        catch (Exception fault)
        {
            Log.Exception(Failure = fault, $"downloading the topics of {language}");
        }
        await TopicManager.RefreshDownloadedTopicsForLanguage(language).WhenEnded();
        HasEnded = true;
    }

    private async Task Download(Topic topic)
    {
        currentTopic = (
            BrowseIconUtility.GetTopicSprite(topic),
            GUIPhraseKey.FromString(topic.PhraseCode ?? "").Translate(),
            topic.IsLanguageDependent ? Languages.LanguageForMixedText(GUILang.CurrentLanguage, language) : GUILang.CurrentLanguage);
        var loader = new TopicLoader(new TopicContext(topic.ActivityType, topic.TopicCode ?? "", language), extractBundles: false);
        Exception? failure = null;
        loader.AddHandler<Bundle>(_ => { });
        loader.AddHandler<TopicLoaderError>(error => failure = error.Exception);
        try
        {
            await RootServices.Scheduler.Run(loader.Initialize());
            await TaskUtility.WaitUntil(() => loader.BundlesInitialized || failure is not null);
            if (failure is not null) throw failure;
        }
        finally
        {
            loader.Cancel();
            loader.Destroy();
        }
    }

    private sealed class Latest
    {
        public TopicBatch? Batch { get; set; }
    }
}
