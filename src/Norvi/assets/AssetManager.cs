using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.assetmanagement;

/// <summary>
/// Turns keys into assets: bundles, phrase databases, pictures, sounds and videos. What is not on the device is fetched first.
/// Whatever comes of a request is told to its action; only of a cancelled one nothing is heard.
/// </summary>
public sealed class AssetManager
{
    private AssetManager() { }

    public static AssetManager Instance { get; } = new();

    /// <summary>Makes an asset of a file in the cache.</summary>
    public CancellationToken Create<T>(string key, AssetCreatedHandler<T> action, object? state) where T : class =>
        Create(key, null, action, state);

    public CancellationToken Create<T>(
        string key, IAssetDataSource? dataSource, AssetCreatedHandler<T> action, object? state) where T : class =>
        Create<T, object>(key, null, dataSource, action, null, null, state);

    /// <summary>Calls the action at once when the asset is at hand or quickly made, else in a later frame.</summary>
    /// <param name="config">Settings for the factory; null for the usual ones.</param>
    /// <param name="state">Handed back with the result.</param>
    /// <returns>Cancels the request.</returns>
    /// <exception cref="FactoryNotSupportedException">Nobody makes assets of that type.</exception>
    public CancellationToken Create<T, TConfig>(
        string key,
        TConfig? config,
        IAssetDataSource? dataSource,
        AssetCreatedHandler<T> action,
        ProgressHandler? progressHandler,
        ProgressHandler? extractProgressHandler,
        object? state)
        where T : class
        where TConfig : class
    {
        if (CacheManager.TryGet(key, out T? cached))
        {
            action(new AssetCreated<T>(key, state, cached));
            return CancellationToken.None;
        }

        var request = new AssetRequest<T, TConfig>
        {
            dataSource = dataSource ?? CacheManager.DataSource,
            factory = FactoryManager.GetFactory<T>() ?? throw new FactoryNotSupportedException(typeof(T)),
            key = key,
            config = config,
            state = state,
            action = action,
            progressHandler = progressHandler,
            extractionProgressHandler = extractProgressHandler,
            downloadGzipped = key.EndsWith(".gz", StringComparison.Ordinal),
        };
        if (Exists<T>(key, request.dataSource))
        {
            request.Metrics.AssetSize = AssetDataSource.GetSize(request.dataSource, key);
            progressHandler?.Invoke(1);
            CreateFromLocalData(request);
        }
        else
        {
            Download(request).RunWithoutAwait();
        }
        return request.CancellationToken;
    }

    /// <summary>Whether the asset can be had without a download.</summary>
    public bool Exists<T>(string key, IAssetDataSource? dataSource) where T : class =>
        CacheManager.Exists<T>(key) || (dataSource ?? CacheManager.DataSource).Exists(key);

    public void Destroy<T>(T? asset) where T : class
    {
        if (asset is null) return;
        CacheManager.Remove(asset);
        FactoryManager.Destroy(asset);
    }

    private static async Task Download<T, TConfig>(AssetRequest<T, TConfig> request) where T : class where TConfig : class
    {
        try
        {
            await AssetDownload.Fetch(request);
        }
        catch (Exception fault)
        {
            Deliver(request, new AssetCreated<T>(request, fault));
            return;
        }
        CreateFromLocalData(request);
    }

    private static void CreateFromLocalData<T, TConfig>(AssetRequest<T, TConfig> request) where T : class where TConfig : class
    {
        if (request.factory is IAssetFactoryAsync<T> factory)
        {
            StartFactory(factory, request);
            return;
        }

        var started = Clock.Now;
        var result = RunFactory((IAssetFactory<T>)request.factory, request);
        request.Metrics.CreateMilliseconds = (Clock.Now - started) * 1000;
        Deliver(request, result);
    }

    private static AssetCreated<T> RunFactory<T, TConfig>(IAssetFactory<T> factory, AssetRequest<T, TConfig> request)
        where T : class
        where TConfig : class
    {
        try
        {
            return request.config is null ? factory.Create((IAssetRequest<T>)request) : factory.Create<TConfig>(request);
        }
        catch (Exception fault)
        {
            return new AssetCreated<T>(request, fault);
        }
    }

    private static void StartFactory<T, TConfig>(IAssetFactoryAsync<T> factory, AssetRequest<T, TConfig> request)
        where T : class
        where TConfig : class
    {
        try
        {
            if (request.config is null) factory.CreateAsync((IAssetRequest<T>)request, result => Deliver(request, result));
            else factory.CreateAsync<TConfig>(request, result => Deliver(request, result));
        }
        catch (Exception fault)
        {
            Deliver(request, new AssetCreated<T>(request, fault));
        }
    }

    private static void Deliver<T>(AssetRequest<T> request, AssetCreated<T> result) where T : class
    {
        if (request.CancellationToken.Cancelled) return;
        if (request.addToCache && result.Asset is { } asset) CacheManager.Add(request.key, asset, request.factory);
        request.action?.Invoke(result);
    }
}
