using Norvi.util.webapi.responses;

namespace Norvi.util.webapi.requests;

/// <summary>Downloads a sound and decodes it.</summary>
public sealed class AudioClipRequest(Uri requestUrl, AudioType audioType, object? state) : WebRequest(requestUrl, state)
{
    public AudioType AudioType { get; } = audioType;

    /// <summary>The name of the clip that comes of it.</summary>
    public string ClipName { get; init; } = requestUrl.AbsolutePath;

    /// <summary>Carried for the caller.</summary>
    public bool StreamAudio { get; set; }

    /// <summary>An <see cref="AudioClipResponse"/>, whichever kind is asked for.</summary>
    public override async Task<TResponse> GetResponse<TResponse>() =>
        (TResponse)(WebResponse)await base.GetResponse<AudioClipResponse>();
}
