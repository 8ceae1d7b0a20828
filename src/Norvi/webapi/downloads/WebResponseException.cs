/*
 * Builds the message of a failed download from its response: "No Response" without one, whatever
 * text was passed, otherwise handler type, status class and text, as in "DownloadHandlerBuffer.
 * Status: ClientError". The response is only read for this, so disposing it stays with its owner.
 */
namespace Norvi.util.web;

/// <summary>A simple download that failed, with its status.</summary>
public abstract class WebResponseException<T>(WebResponse<T>? response, Exception? innerException = null, string message = "")
    : Exception(response is null ? "No Response" : $"{typeof(T).Name}. Status: {response.Status}\n{message}", innerException)
    where T : DownloadHandler
{
    protected WebResponseException(WebResponse<T>? response, string message) : this(response, null, message) { }
}

public sealed class DownloadHandlerBufferException(WebResponse<DownloadHandlerBuffer>? response, string message = "")
    : WebResponseException<DownloadHandlerBuffer>(response, message);

public sealed class AssetBundleDownloadException(WebResponse<DownloadHandlerAssetBundle>? response, string message = "")
    : WebResponseException<DownloadHandlerAssetBundle>(response, message);
