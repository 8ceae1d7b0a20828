namespace Norvi.app.assetmanagement.caches;

/// <summary>An asset that is kept in memory, with the factory that can release it.</summary>
public interface ICacheItem
{
    string Key { get; }
    object Asset { get; }
    IAssetFactory? Factory { get; }
}

public sealed record CacheItem<T>(string Key, T Asset, IAssetFactory? Factory) : ICacheItem where T : class
{
    object ICacheItem.Asset => Asset;
}
