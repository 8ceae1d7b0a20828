namespace Norvi.app.topics;

public enum TopicManagerStatus
{
    NotInitialized = 0,
    Loading = 1,
    Initialized = 2,
    Failed = 3,
}

/// <summary>The catalogue: which languages there are, their categories and topics, and what of them is on the device.</summary>
public static partial class TopicManager
{
    private static readonly PerRun<Catalogue> State = new();

    public static TopicManagerStatus Status => State.Value.Status;

    /// <summary>The time stamp of the catalogue in place.</summary>
    public static DateTime CoreDataLastModified => State.Value.LastModified;

    /// <summary>The catalogue's languages in the order in which they are shown.</summary>
    public static IReadOnlyList<Language> allLanguages => Tables.Languages;

    public static IEnumerable<Language> Languages => allLanguages;

    /// <summary>Every topic once, category by category.</summary>
    public static IEnumerable<Topic> Topics => Tables.Topics;

    private static CatalogueTables Tables => State.Value.Tables;

    public static IEnumerable<Topic> GetTopicsInLanguage(Language language) => Tables.GetTopicsInLanguage(language);

    /// <summary>The language's own categories, or those that all others share.</summary>
    public static IEnumerable<Category> GetCategories(Language language) => Tables.GetCategories(language);

    public static Category? GetCategory(Guid categoryGuid, Language language) => Tables.GetCategory(categoryGuid, language);

    /// <summary>A category of the language that the topic stands in: where there are several, the preferred one or else the first.</summary>
    public static Category? FindCategoryOf(Topic topic, Language language, Guid preferred) => Tables.FindCategoryOf(topic, language, preferred);

    /// <summary>Whether the category is one of the language's own.</summary>
    public static bool HasCategory(Guid categoryGuid, Language language) => Tables.HasOwnCategory(language, categoryGuid);

    /// <summary>The topics that the category has for the language, in their order.</summary>
    public static IEnumerable<Topic> GetCategoryTopics(Guid categoryGuid, Language language) => Tables.GetCategoryTopics(categoryGuid, language);

    /// <summary>What the home screen shows of a category.</summary>
    public static IEnumerable<Topic> VisibleTopicsInCategory(Guid categoryGuid, Language language) => GetCategoryTopics(categoryGuid, language);

    /// <summary>Whether the category leads its learner from level to level.</summary>
    public static bool CategoryIsLessonPlan(Guid categoryGuid, Language language) => Tables.IsLessonPlan(categoryGuid, language);

    public static Topic? GetTopic(string? topicCode, eActivityType activityType) => Tables.GetTopic(topicCode, activityType);

    /// <summary>How many topics of a type a language has, once for each category that they stand in. Only picture topics are counted.</summary>
    public static int TopicCountOfType(Language language, eActivityType activityType) => Tables.GetTopicCount(language, activityType);

    /// <summary>Looks up anew which of the language's topics are on the device.</summary>
    public static Task RefreshDownloadedTopicsForLanguage(Language language) => language == Language.Unknown
        ? Task.CompletedTask
        : State.Value.Downloaded.Refresh([KeyValuePair.Create(language, Tables.LanguageTopics.GetValueOrDefault(language) ?? [])]);

    /// <summary>Ends when it is known what is on the device. A page that shows it waits for that.</summary>
    public static Task WhenDownloadsAreKnown() => State.Value.Downloaded.WhenKnown();

    public static bool IsTopicDownloaded(Language language, Topic topic) => State.Value.Downloaded.Contains(language, new TopicKey(topic));

    /// <summary>Whether all of the language's topics are on the device, or any.</summary>
    public static bool IsLanguageDownloaded(Language language, bool wholeLanguage) => State.Value.Downloaded.Contains(language, wholeLanguage);

    /// <summary>Whether the topic came with the application.</summary>
    public static async Task<bool> IsTopicEmbedded(Language language, Topic topic) =>
        await LoadEmbeddedManifest.GetEmbeddedContentManifest is { } manifest
        && manifest.HasBundles(topic.TopicCode ?? "", topic.ActivityType, language);

    /// <summary>Forgets what is on the device, after it was deleted.</summary>
    public static void ClearDownloadedTopics() => State.Value.Downloaded.Clear();

    private sealed partial class Catalogue
    {
        public TopicManagerStatus Status { get; private set; }
        public DateTime LastModified { get; private set; }
        public CatalogueTables Tables { get; private set; } = new();
        public DownloadedTopics Downloaded { get; } = new();
    }
}
