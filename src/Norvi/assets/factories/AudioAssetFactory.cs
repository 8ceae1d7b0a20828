/*
 * Loads sounds through a WebRequestController, whether they lie on the device or on the web,
 * because a local path also becomes a Uri. The short CreateAsync adds a default config and hands
 * over to the generic one, which sends the request. Complete then turns the result into an
 * AssetCreated for the caller's handler. Unsuitable arguments throw at once, whereas a failed load
 * reaches the handler as exceptions inside the AssetCreated.
 */
using Norvi.util.webapi.controllers;
using Norvi.util.webapi.core;
using Norvi.util.webapi.requests;
using Norvi.util.webapi.responses;
using AggregateException = Norvi.util.webapi.core.AggregateException;

namespace Norvi.app.assetmanagement;

public sealed class AudioClipConfig
{
    public bool streamAudio { get; set; }
    public AudioType audioType { get; set; }
}

/// <summary>Makes sounds: of the file on the device when there is one, else of the one on the web.</summary>
public sealed class AudioAssetFactory : IAssetFactoryAsync<AudioClip>
{
    public void CreateAsync(IAssetRequest<AudioClip> assetRequest, AssetCreatedHandler<AudioClip> action)
    {
        var config = new AudioClipConfig { audioType = TopicLoaderUtility.GetSupportedAudioType() };
        CreateAsync(new AssetRequest<AudioClip, AudioClipConfig>(assetRequest, config), action);
    }

    public void CreateAsync<TConfig>(IAssetRequest<AudioClip, TConfig> assetRequest, AssetCreatedHandler<AudioClip> action)
        where TConfig : class
    {
        ArgumentNullException.ThrowIfNull(action);
        // TConfig may be any class, so the type is checked at run time; a null config is refused
        // too.
        if (assetRequest.config is not AudioClipConfig config)
            throw new ArgumentException("Configuration property must be of type AudioClipConfig.", "assetRequest.config");

        var (dataSource, key) = (assetRequest.dataSource, assetRequest.key);
        // With a WebAssetDataSource, for example, this picks the cached copy if it exists and
        // otherwise the web address.
        var url = dataSource.GetPath(key) is { } path && File.Exists(path) ? new Uri(path) : dataSource.GetUrl(key);
        var controller = new WebRequestController { RequestCompleted = (_, result) => action(Complete(assetRequest, result!)) };
        controller.SendRequest(new AudioClipRequest(url, config.audioType, assetRequest)
        {
            CancellationToken = assetRequest.CancellationToken,
            ClipName = key,
            StreamAudio = config.streamAudio,
        });
    }

    /// <summary>Sounds are ordinary memory.</summary>
    public void Destroy(AudioClip? asset) { }

    private static AssetCreated<AudioClip> Complete(IAssetRequest<AudioClip> assetRequest, Result<WebRequest, WebResponse> result)
    {
        // A warning is enough to reject the result, even if a response came with it.
        if (!Result.HasErrors(result, warningsAsErrors: true) && result.Response is AudioClipResponse response)
        {
            // The metrics are written before the clip is checked, so they are set even when the
            // response holds no clip and the code goes on to the failure below.
            var duration = response.ResponseCompleted - result.Request!.RequestStarted;
            assetRequest.Metrics.CreateMilliseconds = duration.TotalMilliseconds;
            assetRequest.Metrics.AssetSize = response.ResponseBody!.Length;
            if (response.AudioClip is { } clip) return new AssetCreated<AudioClip>(assetRequest, clip);
        }

        var faults = new AggregateException($"The sound '{assetRequest.key}' could not be created.");
        // Either side may have no exceptions; the message with the key is then all that the
        // handler learns.
        faults.Add(result.Request!.Exceptions?.InnerExceptions ?? []);
        faults.Add(result.Response?.Exceptions?.InnerExceptions ?? []);
        return new AssetCreated<AudioClip>(assetRequest, faults);
    }
}
