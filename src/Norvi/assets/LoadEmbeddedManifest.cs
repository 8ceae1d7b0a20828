using Norvi.util.webapi.platform;

namespace Norvi.app.assetmanagement;

/// <summary>Reads the index of the shipped bundles once a run; a failed read is tried again by whoever asks next.</summary>
public static class LoadEmbeddedManifest
{
    private static readonly PerRun<CompletionCache<EmbeddedContentManifest?>> State = new(static () =>
        new CompletionCache<EmbeddedContentManifest?>(Read, static manifest => Task.FromResult(manifest is not null)));

    /// <summary>The manifest, or null when it can't be read.</summary>
    public static Task<EmbeddedContentManifest?> GetEmbeddedContentManifest => State.Value.GetCompletion();

    private static async Task<EmbeddedContentManifest?> Read()
    {
        try
        {
            var address = new Uri(Folders.Shipped + "/Content/manifest.json").AbsoluteUri;
            var request = new WebRequest<DownloadHandlerBuffer>(address);
            using var response = await request.Request<DownloadHandlerBuffer>(RootServices.Scheduler.AwaitRequest);
            if (response.Status != WebResponse<DownloadHandlerBuffer>.ResponseStatus.Success)
                throw new DownloadHandlerBufferException(response);
            var document = new JsonSerializer().Deserialize<EmbeddedContentManifest.Document>(response.DownloadHandler!.Text);
            return new EmbeddedContentManifest(document?.Items);
        }
        catch (Exception fault)
        {
            Log.Error("Embedded content manifest failed to download with error: " + fault.Message);
            return null;
        }
    }
}
