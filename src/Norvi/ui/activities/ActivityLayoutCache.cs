namespace Norvi.app.activities;

/// <summary>The states of screens that were left, one for each exact type.</summary>
public sealed class ActivityLayoutCache
{
    private readonly Dictionary<Type, IActivityLayout> cache = [];

    public void CacheLayout(IActivityLayout? layout)
    {
        if (layout is not null) cache[layout.GetType()] = layout;
    }

    public T? CachedLayoutOrDefault<T>() where T : class => cache.GetValueOrDefault(typeof(T)) as T;

    public void ClearCachedLayout<T>() => cache.Remove(typeof(T));

    public void ClearAll() => cache.Clear();
}
