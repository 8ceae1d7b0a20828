using Norvi.util.webapi.core;
using AggregateException = Norvi.util.webapi.core.AggregateException;

namespace Norvi.app.assetmanagement;

/// <summary>
/// Makes bundles: of the folder that an earlier extraction left, or else of the zip that the request's data source has stored,
/// which is deleted afterwards.
/// </summary>
public sealed class BundleAssetFactory : IAssetFactoryAsync<Bundle>
{
    public const string BundleManifestFileName = "info.json";

    /// <summary>How many requests work with the zip of each bundle. Whoever leaves a topic and comes back asks for it twice.</summary>
    private static readonly PerRun<Dictionary<string, int>> ZipUsers = new();

    public void CreateAsync(IAssetRequest<Bundle> assetRequest, AssetCreatedHandler<Bundle> action) =>
        throw new NotSupportedException("BundleAssetFactory requires a BundleConfig to create the requested Bundle.");

    public void CreateAsync<TConfig>(IAssetRequest<Bundle, TConfig> assetRequest, AssetCreatedHandler<Bundle> action)
        where TConfig : class
    {
        if (assetRequest.config is not BundleConfig config)
            throw new ArgumentException("Parameter must be of type BundleConfig.", "assetRequest.config");
        Create(assetRequest, config, action).RunWithoutAwait();
    }

    /// <summary>The files stay on the disk.</summary>
    public void Destroy(Bundle? asset) => asset?.BundleItems.Clear();

    private static async Task Create(IAssetRequest<Bundle> request, BundleConfig config, AssetCreatedHandler<Bundle> action)
    {
        var users = ZipUsers.Value;
        users[request.key] = users.GetValueOrDefault(request.key) + 1;
        try
        {
            action(BundleFolder.Open(request.key, config) is { } kept
                ? new AssetCreated<Bundle>(request, kept)
                : await TryExtract(request, config));
        }
        finally
        {
            if (--users[request.key] == 0) DeleteZip(request);
        }
    }

    private static async Task<AssetCreated<Bundle>> TryExtract(IAssetRequest<Bundle> request, BundleConfig config)
    {
        try
        {
            return new AssetCreated<Bundle>(request, await Extract(request, config, await GetZip(request)));
        }
        catch (Exception fault)
        {
            return new AssetCreated<Bundle>(request, Explain(fault));
        }
    }

    /// <summary>The zip that was stored for the request. Nobody has fetched one when there was a folder, but of no use.</summary>
    private static async Task<string> GetZip(IAssetRequest<Bundle> request)
    {
        var path = request.dataSource.GetPath(request.key);
        if (File.Exists(path)) return path;
        if (request.dataSource is FileSystemAssetDataSource)
        {
            throw new InvalidOperationException(
                $"Bundle {request.key} could not be created, stream was null and no source URL was available");
        }
        await AssetDownload.Fetch(request);
        return path!;
    }

    private static async Task<Bundle> Extract(IAssetRequest<Bundle> request, BundleConfig config, string path)
    {
        var progress = 0f;
        var extraction = RootServices.BackgroundActions.Add(() =>
        {
            // Whoever asked for the same bundle a moment before may have extracted it by now.
            if (BundleFolder.Open(request.key, config) is { } bundle) return bundle;
            using var zip = File.OpenRead(path);
            return new ZipforgeBundleExtractor(zip, request.key, config, reached => Volatile.Write(ref progress, reached))
                .ExtractBundle(request.CancellationToken);
        });
        do
        {
            // The bar that shows it may belong to another topic by now.
            if (!request.CancellationToken.Cancelled) request.extractionProgressHandler?.Invoke(Volatile.Read(ref progress));
            await Frame.Next;
        }
        while (!extraction.IsCompleted);
        return await extraction;
    }

    /// <summary>Callers know a disk that is full, or may not be written, by its fault inside a client exception.</summary>
    private static Exception Explain(Exception fault)
    {
        if (fault is not (IOException or UnauthorizedAccessException)) return fault;
        var reason = new ClientException("Exception occurred writing bundle data", fault);
        return new AggregateException("One or more errors occurred extracting the bundle", reason);
    }

    private static void DeleteZip(IAssetRequest<Bundle> request)
    {
        try
        {
            if (request.dataSource.GetPath(request.key) is not { } path || !File.Exists(path)) return;
            File.SetAttributes(path, FileAttributes.Normal);
            File.Delete(path);
        }
        catch (Exception fault)
        {
            Log.Exception(fault, $"deleting the copy of the bundle '{request.key}'");
        }
    }
}
