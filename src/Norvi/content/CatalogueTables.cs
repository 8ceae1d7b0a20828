using System.Runtime.InteropServices;

namespace Norvi.app.topics;

/// <summary>
/// The catalogue in the form that questions are answered from. It is made whole and never changes, so that other threads may
/// read it, and a record that can't be used leaves the one before it in place.
/// </summary>
internal sealed class CatalogueTables
{
    private readonly Dictionary<Language, List<Guid>> languageCategories = [];
    private readonly Dictionary<Guid, Category> categories = [];
    private readonly OrderedDictionary<Guid, List<Topic>> categoryTopics = [];
    private readonly Dictionary<Guid, TopicKey[]> categoryKeys = [];
    private readonly Dictionary<Language, HashSet<TopicKey>> languageTopics = [];
    private readonly Dictionary<(Language, eActivityType), int> topicCounts = [];

    /// <summary>No catalogue.</summary>
    public CatalogueTables() { }

    /// <param name="catalogue">A record that validates.</param>
    /// <param name="order">The order in which languages are shown.</param>
    /// <param name="sortsTopics">Whether a category's topics go by their sort order, or stay as they are listed.</param>
    public CatalogueTables(CoreDataStoredData catalogue, IComparer<Language> order, bool sortsTopics = true)
    {
        // A language that this version does not know has neither name nor icon.
        Languages = [.. catalogue.Languages!.Keys.Select(Norvi.shared.models.Languages.GetLanguage).Where(language => language != Language.Unknown).Order(order)];
        foreach (var (language, list) in catalogue.Categories!)
        {
            languageCategories[(Language)language] = [.. list.Select(category => category.CategoryGuid).Distinct()];
            foreach (var category in list) AddCategory(category, sortsTopics);
        }

        Topics = [.. categoryTopics.Values.SelectMany(topics => topics).Distinct(Topic.KeyEquality)!];
        // Most languages have the same topics: each key is made once.
        var known = new Dictionary<Norvi.shared.models.TopicKey, TopicKey>();
        foreach (var (language, record) in catalogue.Languages) AddLanguage((Language)language, record, known);
    }

    /// <summary>All languages in the order in which they are shown.</summary>
    public IReadOnlyList<Language> Languages { get; } = [];

    /// <summary>Every topic once.</summary>
    public IReadOnlyList<Topic> Topics { get; } = [];

    /// <summary>The topics of each language.</summary>
    public IReadOnlyDictionary<Language, HashSet<TopicKey>> LanguageTopics => languageTopics;

    /// <summary>The language's own categories, or those that all others share.</summary>
    public IEnumerable<Category> GetCategories(Language language)
    {
        if (GetCategoriesOf(language) is { } guids) return guids.Select(guid => categories[guid]);
        Log.Error($"no categories for language {language}");
        return [];
    }

    public Category? GetCategory(Guid category, Language language) => GetCategories(language).FirstOrDefault(known => known.Guid == category);

    /// <summary>A category of the language that the topic stands in: where there are several, the preferred one or else the first.</summary>
    public Category? FindCategoryOf(Topic topic, Language language, Guid preferred)
    {
        var key = new TopicKey(topic);
        if (!languageTopics.TryGetValue(language, out var keys) || !keys.Contains(key)) return null;
        return GetCategories(language).Where(category => categoryKeys[category.Guid].Contains(key)).MaxBy(category => category.Guid == preferred);
    }

    public bool HasOwnCategory(Language language, Guid category) =>
        languageCategories.TryGetValue(language, out var own) && own.Contains(category);

    public IEnumerable<Topic> GetTopicsInLanguage(Language language)
    {
        if (languageTopics.TryGetValue(language, out var keys)) return Topics.Where(topic => keys.Contains(new TopicKey(topic)));
        Log.Error($"topics not loaded for language {language}");
        return [];
    }

    /// <summary>The topics that the category has for the language, in their order.</summary>
    public IEnumerable<Topic> GetCategoryTopics(Guid category, Language language)
    {
        if (!categoryTopics.TryGetValue(category, out var topics))
        {
            Log.Error($"no category for guid {category}");
            return [];
        }

        if (languageTopics.TryGetValue(language, out var keys)) return topics.Where(topic => keys.Contains(new TopicKey(topic)));
        Log.Error($"no data for language {language}");
        return [];
    }

    public bool IsLessonPlan(Guid category, Language language) => GetCategoryTopics(category, language).Any(topic => topic.Grouping is not null);

    public Topic? GetTopic(string? topicCode, eActivityType activityType) =>
        Topics.FirstOrDefault(topic => topic.TopicCode == topicCode && topic.ActivityType == activityType);

    public int GetTopicCount(Language language, eActivityType activityType) => topicCounts.GetValueOrDefault((language, activityType));

    private List<Guid>? GetCategoriesOf(Language language) =>
        languageCategories.GetValueOrDefault(language) ?? languageCategories.GetValueOrDefault(Language.Unknown);

    /// <summary>Where several languages list a category, the first one defines it.</summary>
    private void AddCategory(CoreDataCategory category, bool sortsTopics)
    {
        if (!categories.TryAdd(category.CategoryGuid, new Category(category.CategoryPhraseCode, category.CategoryGuid))) return;
        var listed = category.Topics.Select(topic => new Topic(topic));
        List<Topic> topics = [.. sortsTopics ? listed.Order(Topic.SortOrderComparer) : listed.Distinct()];
        categoryTopics.Add(category.CategoryGuid, topics);
        categoryKeys.Add(category.CategoryGuid, [.. topics.Select(topic => new TopicKey(topic))]);
    }

    private void AddLanguage(Language language, CoreDataLanguage record, Dictionary<Norvi.shared.models.TopicKey, TopicKey> known)
    {
        var enabled = new HashSet<TopicKey>(record.EnabledTopics?.Count ?? 0);
        foreach (var key in record.EnabledTopics ?? [])
        {
            ref var topic = ref CollectionsMarshal.GetValueRefOrAddDefault(known, key, out var isKnown);
            if (!isKnown) topic = new TopicKey(key);
            enabled.Add(topic);
        }

        var keys = new HashSet<TopicKey>(enabled.Count);
        foreach (var key in GetCategoriesOf(language)!.SelectMany(guid => categoryKeys[guid]).Where(enabled.Contains))
        {
            keys.Add(key);
            if (key.ActivityType == eActivityType.va) topicCounts[(language, key.ActivityType)] = GetTopicCount(language, key.ActivityType) + 1;
        }
        languageTopics[language] = keys;
    }
}
