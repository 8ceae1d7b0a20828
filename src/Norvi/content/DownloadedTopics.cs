namespace Norvi.app.topics;

/// <summary>
/// Knows which topics can be played without a download. Looking that up takes time: it is done on another thread, and the
/// answers for a language are then put in place as a whole.
/// </summary>
internal sealed class DownloadedTopics
{
    private Dictionary<Language, Dictionary<TopicKey, bool>> tables = [];
    private Task latestLook = Task.CompletedTask;

    /// <summary>Ends with the looks at the disk that are under way. Until then the answers may be those of before, or none.</summary>
    public async Task WhenKnown() => await latestLook.WhenEnded();

    public bool Contains(Language language, TopicKey topic) =>
        tables.TryGetValue(language, out var table) && table.GetValueOrDefault(topic);

    public bool Contains(Language language, bool wholeLanguage)
    {
        if (!tables.TryGetValue(language, out var table) || table.Count == 0) return false;
        return wholeLanguage ? table.Values.All(downloaded => downloaded) : table.ContainsValue(true);
    }

    public void Clear() => tables = [];

    /// <summary>For whoever finds out in another way.</summary>
    public void Put(Language language, Dictionary<TopicKey, bool> table) => tables[language] = table;

    /// <summary>One look ends after the other.</summary>
    public Task Refresh(IReadOnlyCollection<KeyValuePair<Language, HashSet<TopicKey>>> languages) => latestLook = Look(languages);

    private async Task Look(IReadOnlyCollection<KeyValuePair<Language, HashSet<TopicKey>>> languages)
    {
        var current = tables;
        var manifest = await LoadEmbeddedManifest.GetEmbeddedContentManifest;
        var found = await RootServices.BackgroundActions.Add(() =>
        {
            var bundles = new[] { FindShipped(manifest), FindExtracted() };
            return languages.ToDictionary(
                language => language.Key,
                language => language.Value.ToDictionary(topic => topic, topic => bundles.Any(names => HasBoth(names, topic, language.Key))));
        });
        // What was found before the content was deleted says nothing any more.
        if (!ReferenceEquals(current, tables)) return;
        foreach (var (language, table) in found) tables[language] = table;
    }

    private static bool HasBoth(HashSet<string> bundles, TopicKey topic, Language language)
    {
        var (type, format) = (topic.ActivityType.ToString(), TopicLoaderUtility.GetSupportedFormat(topic.ActivityType));
        return bundles.Contains(BundleNames.OfCommon(type, topic.TopicCode))
            && bundles.Contains(BundleNames.OfLanguage(type, topic.TopicCode, language, format));
    }

    /// <summary>The keys of the shipped bundles, without their versions.</summary>
    private static HashSet<string> FindShipped(EmbeddedContentManifest? manifest) =>
    [
        .. (manifest ?? []).Where(item => new FileInfo(item.GetShippedContentURL()) is { Exists: true, Length: > 0 })
            .Select(item => BundleNames.WithoutVersion(item.GetBundleKey())),
    ];

    /// <summary>The keys of the bundles in the cache, without their versions.</summary>
    private static HashSet<string> FindExtracted()
    {
        var folder = new DirectoryInfo(CacheManager.CacheRoot);
        return folder.Exists ? [.. folder.EnumerateDirectories().Select(bundle => BundleNames.WithoutVersion(bundle.Name))] : [];
    }
}
