using Norvi.util.webapi.core;
using Norvi.util.webapi.platform;

namespace Norvi.util.webapi.responses;

/// <summary>A downloaded sound.</summary>
public sealed class AudioClipResponse : WebResponse
{
    /// <summary>Null when the download failed or was no sound.</summary>
    public AudioClip? AudioClip { get; private set; }

    protected override void GetHttpResponse(IHttpResponse? httpResponse)
    {
        base.GetHttpResponse(httpResponse);
        AudioClip = httpResponse is EngineWebResponse { AudioClip: { LoadState: not AudioLoadState.Failed } clip } ? clip : null;
    }
}
