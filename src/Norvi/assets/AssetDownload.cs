/*
 * Downloads the data of a request and writes it to the path that the request's data source names.
 * Fetch awaits Send, which turns the web controller's completion callback into a task, then checks
 * the result and lets Store write the file as a background action. Failures after the request was
 * sent are gathered in one exception, while cancellation has its own type. AssetManager creates
 * the asset from the local file once Fetch has returned.
 */
using System.IO.Compression;
using Norvi.util.webapi.controllers;
using Norvi.util.webapi.core;
using Norvi.util.webapi.requests;
using Norvi.util.webapi.responses;
using AggregateException = Norvi.util.webapi.core.AggregateException;
using CompressionMode = System.IO.Compression.CompressionMode;

namespace Norvi.app.assetmanagement;

/// <summary>Fetches the data of a request and puts it where its data source keeps it.</summary>
internal static class AssetDownload
{
    private const string Origin = "AssetManager.DownloadCompletedHandler: ";

    /// <exception cref="OperationCanceledException">The request was cancelled.</exception>
    /// <exception cref="AggregateException">Everything that went wrong.</exception>
    public static async Task Fetch<T>(IAssetRequest<T> request) where T : class
    {
        var result = await Send(request);
        // Checked before the response, so that a cancelled request isn't reported as a failed one.
        if (result.Request!.Cancelled)
        {
            PlatformDebug.VerboseWarning(Origin + "Request was cancelled");
            throw new OperationCanceledException();
        }

        // Filled before the checks, so that whichever of them throws also passes on what the
        // request and the response recorded. If the checks succeed, these exceptions alone don't
        // make the fetch fail.
        var faults = new AggregateException("One or more errors occurred processing the WebResult");
        faults.Add(result.Request.Exceptions?.InnerExceptions ?? []);
        faults.Add(result.Response?.Exceptions?.InnerExceptions ?? []);
        if (result.Response is not { } response)
        {
            PlatformDebug.VerboseError(Origin + "Response is null");
            throw faults;
        }
        if (!response.IsSuccessStatusCode)
        {
            PlatformDebug.VerboseWarning($"{Origin}Response.StatusCode is {(int)response.StatusCode}: {response.StatusCode}");
            throw faults;
        }
        if (response.ResponseBody is not { Length: > 0 } body)
        {
            PlatformDebug.VerboseWarning(Origin + "Response contained no data");
            faults.Add(new ClientException("Response returned no data."));
            throw faults;
        }

        request.Metrics.DownloadMilliseconds = (response.ResponseCompleted - result.Request.RequestStarted).TotalMilliseconds;
        request.Metrics.AssetSize = body.Length;
        try
        {
            // Awaited because the caller reads the file as soon as Fetch returns.
            await RootServices.BackgroundActions.Add(() => Store(request, response));
        }
        catch (Exception fault)
        {
            PlatformDebug.VerboseWarning(
                $"{Origin}{fault.GetType().FullName} occurred writing response data for {typeof(T).FullName} "
                + $"with key '{request.key}' to local storage");
            faults.Add(new ClientException("Exception occurred writing response data", fault));
            throw faults;
        }
    }

    private static Task<Result<WebRequest, WebResponse>> Send<T>(IAssetRequest<T> request) where T : class
    {
        var completion = new TaskCompletionSource<Result<WebRequest, WebResponse>>();
        // The callback is set before the request is sent, so that an early completion isn't
        // missed. It may run only once, as a second SetResult would throw.
        var controller = new WebRequestController
        {
            CancellationToken = request.CancellationToken,
            ProgressHandler = request.progressHandler,
            ExtractionProgressHandler = request.extractionProgressHandler,
            RequestCompleted = (_, result) => completion.SetResult(result!),
        };
        controller.SendRequest(request.dataSource.GetUrl(request.key), request);
        return completion.Task;
    }

    /// <summary>Puts the data under its name when it is whole.</summary>
    private static void Store<T>(IAssetRequest<T> request, WebResponse response) where T : class
    {
        var started = Clock.Now;
        var path = request.dataSource.GetPath(request.key)
            ?? throw new InvalidOperationException($"There is no place for '{request.key}'.");
        var folder = Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // Has to happen before the new file is written, or it would be deleted too. It removes all
        // files directly in the folder, whatever their names, but no subfolders.
        if (request.key == GUILang.LocalizationDbAssetName) DeleteEarlierVersions(folder);

        // The data is first written beside its target, "a.zip" as "a.zip.part", and renamed when
        // complete, so that a broken copy doesn't pass for a finished file. The inner block closes
        // both streams before the move.
        var part = path + ".part";
        try
        {
            using (var content = Open(request, response))
            using (var file = new FileStream(part, FileMode.Create, FileAccess.Write, FileShare.None))
                content.CopyTo(file, 32_768);
            File.Move(part, path, overwrite: true);
        }
        catch
        {
            // Removes the incomplete copy and lets the first exception go on to Fetch, which wraps
            // it.
            File.Delete(part);
            throw;
        }
        // The clock counts in seconds: 0.25 becomes 250.
        request.Metrics.WriteMilliseconds = (Clock.Now - started) * 1000;
    }

    private static void DeleteEarlierVersions(DirectoryInfo folder)
    {
        foreach (var file in folder.GetFiles()) file.Delete();
    }

    private static Stream Open<T>(IAssetRequest<T> request, WebResponse response) where T : class
    {
        // With downloadGzipped the file holds unpacked data, though its key keeps its ending.
        // Disposing the GZipStream closes the body as well.
        var body = response.OpenResponse()!;
        return request.downloadGzipped ? new GZipStream(body, CompressionMode.Decompress) : body;
    }
}
