/*
 * Each type argument T has its own dictionary from key to item, all held by the one Cache in
 * State. Adding and lookup reach theirs through Items, so an asset is found only under the T it
 * was added with: one added as a Sprite is not seen when asked for as an object. The public Remove
 * and Destroy methods end in two private overloads, one searching by asset and one by key, which
 * call Release first when the factory should have the asset back.
 */
namespace Norvi.app.assetmanagement.caches;

// Assets kept in memory, by type and key, for whoever asks again. For the main thread only.
public static partial class CacheManager
{
    public static void Add<T>(string key, T asset, IAssetFactory? factory) where T : class =>
        Add(key, new CacheItem<T>(key, asset, factory));

    /// <exception cref="ArgumentException">There is an asset of that type under the key.</exception>
    public static void Add<T>(string key, CacheItem<T> cacheItem) where T : class => Items<T>().Add(key, cacheItem);

    public static bool Exists<T>(string key) where T : class => Items<T>().ContainsKey(key);

    public static bool TryGet<T>(string key, out T? asset) where T : class
    {
        asset = Items<T>().GetValueOrDefault(key)?.Asset as T;
        return asset is not null;
    }

    public static T? Get<T>(string key) where T : class => TryGet(key, out T? asset) ? asset : null;

    /// <summary>Forgets the asset under all its keys.</summary>
    public static void Remove<T>(T? asset) where T : class => Remove(asset, destroy: false);

    /// <summary>The same, and has its factory release it.</summary>
    public static void Destroy<T>(T? asset) where T : class => Remove(asset, destroy: true);

    /// <summary>Forgets the assets of all types under the key.</summary>
    public static void Remove(string key) => Remove(key, destroy: false);

    public static void Destroy(string key) => Remove(key, destroy: true);

    public static void DestroyAll()
    {
        var caches = State.Value.Items;
        foreach (var items in caches.Values)
        {
            // A factory must not add assets from its Destroy, because the dictionaries are being
            // enumerated here.
            foreach (var item in items.Values) item.Factory?.Destroy(item.Asset);
            items.Clear();
        }
        caches.Clear();
    }

    private static Dictionary<string, ICacheItem> Items<T>()
    {
        // The dictionary is made on the first request for a type, so even a lookup can leave an
        // empty one behind.
        var caches = State.Value.Items;
        if (!caches.TryGetValue(typeof(T), out var items)) caches.Add(typeof(T), items = []);
        return items;
    }

    private static void Remove<T>(T? asset, bool destroy) where T : class
    {
        if (asset is null) return;
        var items = Items<T>();
        // Compares by identity, so an equal but different object stays. ToList finishes the search
        // before the loop starts removing.
        foreach (var (key, item) in items.Where(entry => ReferenceEquals(entry.Value.Asset, asset)).ToList())
        {
            // Releasing comes first: if the factory throws, the entry is still there.
            if (destroy) Release(item, typeof(T));
            items.Remove(key);
        }
    }

    private static void Remove(string key, bool destroy)
    {
        foreach (var items in State.Value.Items.Values)
        {
            if (!items.TryGetValue(key, out var item)) continue;
            // No T is known here, so the log gets the asset's runtime type.
            if (destroy) Release(item, item.Asset.GetType());
            items.Remove(key);
        }
    }

    private static void Release(ICacheItem item, Type type)
    {
        if (item.Factory is null) return;
        PlatformDebug.VerboseLog($"CacheManager.Remove: destroying {type.FullName} with key '{item.Key}'");
        item.Factory.Destroy(item.Asset);
    }

    private sealed class Cache
    {
        public IAssetDataSource DataSource { get; } = new FileSystemAssetDataSource(CacheRoot);
        public Dictionary<Type, Dictionary<string, ICacheItem>> Items { get; } = [];
    }
}
