using System.Collections;

namespace Norvi.app.assetmanagement;

/// <summary>
/// Brings the content of a topic to the device and hands out what is in it. Everything asked for arrives at the handler that
/// was added for its type. So far it reports every topic as one that can't be had.
/// </summary>
public sealed class TopicLoader(IActivityContext context, bool extractBundles)
{
    private readonly Dictionary<Type, Delegate> handlers = [];

    public TopicLoader(IActivityContext context) : this(context, extractBundles: true) { }

    /// <summary>Whether the phrase database is wanted too, not the bundles only.</summary>
    public bool ExtractsBundles { get; } = extractBundles;

    public IActivityContext Context { get; } = TopicLoaderUtility.Validate(context);

    /// <summary>Replaces an earlier handler for the same type.</summary>
    public void AddHandler<T>(AssetCreatedHandler<T> handler) where T : class
    {
        ArgumentNullException.ThrowIfNull(handler);
        handlers[typeof(T)] = handler;
    }

    /// <summary>A routine that loads the topic.</summary>
    public IEnumerator Initialize()
    {
        Find<TopicLoaderError>()?.Invoke(new AssetCreated<TopicLoaderError>("", new NotSupportedException("Topics can't be opened yet.")));
        yield break;
    }

    /// <summary>Whether the topic's bundles are there.</summary>
    public bool BundlesInitialized => false;

    public void CreateTexture(string key, object? state) => Create<Sprite>(key, state);

    public void CreateAudioClip(string key, object? state) => Create<AudioClip>(key, state);

    public void CreateVideo(string key) => Create<VideoAsset>(key, null);

    public void Create<T>(string key, object? state) where T : class =>
        throw new InvalidOperationException($"The bundle is null for asset type {typeof(T).Name} for key: {key}");

    public bool Exists<T>(string key) where T : class => false;

    /// <summary>How the name of a phrase's recording ends, in the voice that the context names.</summary>
    public string GetAudioClipPartialKey(string phraseKey) =>
        $"/audio/{(Context.AudioGender == eAudioGender.female ? "f" : "m")}/{phraseKey}.{Context.AudioFormat}";

    /// <summary>The key under which the recording can be had without a loader; null when the topic has none.</summary>
    public string? GetAudioClipRootedKey(string phraseKey) => null;

    /// <summary>Fetches a single picture or recording, without the topic's bundles.</summary>
    public Task CreateAssetFromWeb<T>(string key, AssetCreatedHandler<T> handler, string? url) where T : class =>
        throw new NotSupportedException("Single assets can't be fetched yet.");

    /// <summary>Drops everything that has not arrived yet.</summary>
    public void Cancel() { }

    /// <summary>Forgets the handlers and releases the bundles.</summary>
    public void Destroy() => handlers.Clear();

    public void Destroy<T>(T? asset) where T : class => AssetManager.Instance.Destroy(asset);

    public void DestroyRange<T>(IEnumerable<T> assets) where T : class
    {
        foreach (var asset in assets) Destroy(asset);
    }

    private AssetCreatedHandler<T>? Find<T>() where T : class => handlers.GetValueOrDefault(typeof(T)) as AssetCreatedHandler<T>;
}
