using Norvi.util.webapi.platform;

namespace Norvi.Service.Content;

/// <summary>Everything that the content folder held when the service started: the catalogue and the bundles, with their phrases.</summary>
internal sealed class ContentLibrary
{
    private const string CatalogueFile = "Embedded Core Data.json";

    private readonly Dictionary<string, Bundle> bundles = new(StringComparer.Ordinal);
    private readonly Dictionary<(string Activity, string Topic, long? Language, string Format), Bundle> newest = [];
    private Lazy<PhraseIndex> phrases = new(() => new PhraseIndex([]));

    private ContentLibrary()
    {
    }

    /// <summary>Null when the folder holds none.</summary>
    public GetCoreDataAndTopicsResponse? Catalogue { get; private set; }

    /// <summary>Read for the first search: the application waits for the catalogue at its start, and seldom searches.</summary>
    public PhraseIndex Phrases => phrases.Value;

    /// <summary>Reads the folder, at any depth. A file that can't be used is named in the log and left out.</summary>
    public static ContentLibrary Load(string? folder, Action<string> log)
    {
        var library = new ContentLibrary();
        if (folder is null || !Directory.Exists(folder)) return library;
        var files = Directory.EnumerateFiles(folder, "*", new EnumerationOptions { RecurseSubdirectories = true })
            .Order(StringComparer.Ordinal).ToList();
        if (files.Find(path => Path.GetFileName(path) == CatalogueFile) is { } catalogue)
            library.Catalogue = Try(catalogue, log, ReadCatalogue);

        var found = files.Where(path => path.EndsWith(".zip", StringComparison.Ordinal)).AsParallel().AsOrdered()
            .Select(path => Try(path, log, Bundle.Open)).OfType<Bundle>().ToList();
        foreach (var bundle in found) library.Add(bundle);

        // Whoever finds a phrase wants to hear it, and those of a video have no recordings of their own.
        // It belongs to the first topic that has it: to a quiz only where no other does.
        var quizzes = library.Catalogue?.Categories.Values.SelectMany(categories => categories).SelectMany(category => category.Topics)
            .Where(topic => Topic.IsQuiz(topic.PhraseCode)).Select(topic => topic.TopicCode).ToHashSet() ?? [];
        var withPhrases = library.newest.Values
            .Where(bundle => bundle is { Language: null, Activity: not nameof(eActivityType.vpa) } && bundle.Has(PhraseFile.Name))
            .OrderBy(bundle => quizzes.Contains(bundle.Topic));
        library.phrases = new(() => new PhraseIndex(
            [.. withPhrases.AsParallel().AsOrdered().SelectMany(bundle => Try(bundle.Path, log, _ => PhraseFile.Read(bundle)) ?? [])]));
        return library;
    }

    public Bundle? Get(string key) => bundles.GetValueOrDefault(key);

    /// <summary>The newest version of a topic's common bundle.</summary>
    public Bundle? FindCommon(string activity, string topic) => newest.GetValueOrDefault((activity, topic, null, "common"));

    /// <summary>The newest version of a topic's bundle for a language.</summary>
    public Bundle? Find(string activity, string topic, long language, string format) =>
        newest.GetValueOrDefault((activity, topic, language, format));

    private static GetCoreDataAndTopicsResponse? ReadCatalogue(string path) =>
        new JsonSerializer().Deserialize<GetCoreDataAndTopicsResponse>(File.ReadAllText(path));

    private void Add(Bundle bundle)
    {
        if (!bundles.TryAdd(bundle.Key, bundle)) return;
        var kind = (bundle.Activity, bundle.Topic, bundle.Language, bundle.Format);
        if (!newest.TryGetValue(kind, out var other) || other.Version < bundle.Version) newest[kind] = bundle;
    }

    private static T? Try<T>(string path, Action<string> log, Func<string, T?> read) where T : class
    {
        try
        {
            return read(path);
        }
        catch (Exception fault)
        {
            log($"{path} is left out, for it can't be read: {fault.Message}");
            return null;
        }
    }
}
