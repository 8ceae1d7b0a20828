using System.Collections;

namespace Norvi.app.assetmanagement;

/// <summary>
/// Brings the content of a topic to the device and hands out what is in it: the phrase database when the topic is loaded, then
/// pictures, recordings and videos by the keys of their phrases. Everything arrives at the handler that was added for its type.
/// </summary>
/// <param name="extractBundles">Whether the phrase database is wanted, not the bundles only.</param>
public sealed partial class TopicLoader(IActivityContext context, bool extractBundles)
{
    private readonly Dictionary<Type, Delegate> handlers = [];

    public TopicLoader(IActivityContext context) : this(context, extractBundles: true) { }

    public IActivityContext Context { get; } = TopicLoaderUtility.Validate(context);

    /// <summary>Whether both bundles are there.</summary>
    public bool BundlesInitialized => commonBundle is not null && languageBundle is not null;

    /// <summary>The name of a bundle: of the one that all languages share, unless a language is given.</summary>
    public static string GetBundleKey(IActivityContext context, long version, Language language) =>
        BundleNames.WithVersion(language == Language.Unknown ? BundleNames.OfCommon(context) : BundleNames.OfLanguage(context), version);

    /// <summary>Replaces an earlier handler for the same type.</summary>
    public void AddHandler<T>(AssetCreatedHandler<T> handler) where T : class
    {
        ArgumentNullException.ThrowIfNull(handler);
        handlers[typeof(T)] = handler;
    }

    public void CreateTexture(string key, object? state) => Create<Sprite>(key, state);

    public void CreateAudioClip(string key, object? state) => Create<AudioClip>(key, state);

    /// <summary>The handler is called before this returns.</summary>
    public void CreateVideo(string key) => Create<VideoAsset>(key, null);

    /// <exception cref="InvalidOperationException">Nobody handles the type, or the topic has nothing for the key.</exception>
    public void Create<T>(string key, object? state) where T : class
    {
        TopicLoaderUtility.Validate(Context);
        var type = typeof(T).Name;
        var handler = Find<T>() ?? throw new InvalidOperationException($"No callback handler defined for type of {type}");
        var bundle = GetBundle<T>()
            ?? throw new InvalidOperationException($"The bundle is null for asset type {type} for key: {key}");
        var item = FindItem<T>(key) ?? throw new InvalidOperationException(
            $"No item of type {type} found in bundle '{bundle.BundleName}' for key: {key}");
        AssetManager.Instance.Create(bundle.GetRootedKey(item), handler, state);
    }

    /// <summary>Whether the topic has something of that type for the key.</summary>
    public bool Exists<T>(string key) where T : class =>
        FindItem<T>(key) is { } item && AssetManager.Instance.Exists<T>(GetBundle<T>()!.GetRootedKey(item), null);

    /// <summary>How the name of a phrase's recording ends, in the voice that the context names.</summary>
    public string GetAudioClipPartialKey(string phraseKey) =>
        $"/audio/{(Context.AudioGender == eAudioGender.female ? "f" : "m")}/{phraseKey}.{Context.AudioFormat}";

    /// <summary>The key under which the recording can be had without a loader; null when the topic has none.</summary>
    public string? GetAudioClipRootedKey(string phraseKey) =>
        FindItem<AudioClip>(phraseKey) is { } item ? languageBundle!.GetRootedKey(item) : null;

    /// <summary>Fetches one picture or recording without the topic's bundles. The task ends when it has been asked for.</summary>
    public Task CreateAssetFromWeb<T>(string key, AssetCreatedHandler<T> handler, string? url) where T : class =>
        new SingleAsset(Context, key, isAudio: typeof(T) == typeof(AudioClip)).Create(handler, url);

    /// <summary>Forgets the handlers and releases the bundles.</summary>
    public void Destroy()
    {
        handlers.Clear();
        AssetManager.Instance.Destroy(commonBundle);
        AssetManager.Instance.Destroy(languageBundle);
        (commonBundle, languageBundle) = (null, null);
    }

    public void Destroy<T>(T? asset) where T : class
    {
        if (asset is IEnumerable)
        {
            throw new ArgumentException(
                "asset parameter is IEnumerable: you probably wanted to call DestroyRange<TAsset>", nameof(asset));
        }
        AssetManager.Instance.Destroy(asset);
    }

    public void DestroyRange<T>(IEnumerable<T> assets) where T : class
    {
        foreach (var asset in assets) AssetManager.Instance.Destroy(asset);
    }

    private AssetCreatedHandler<T>? Find<T>() where T : class => handlers.GetValueOrDefault(typeof(T)) as AssetCreatedHandler<T>;

    private Bundle? GetBundle<T>() =>
        typeof(T) == typeof(AudioClip) || typeof(T) == typeof(VideoAsset) ? languageBundle : commonBundle;

    /// <summary>Recordings are told apart by their folders, everything else by the names of the files. Of several the first counts.</summary>
    private BundleItem? FindItem<T>(string key)
    {
        var recording = typeof(T) == typeof(AudioClip) ? GetAudioClipPartialKey(key) : null;
        return GetBundle<T>()?.BundleItems.Find(item => recording is null
            ? item.KeyName.Equals(key, StringComparison.OrdinalIgnoreCase)
            : item.AssetName.EndsWith(recording, StringComparison.OrdinalIgnoreCase));
    }
}
