namespace Norvi.util.web;

/// <summary>What came of a simple download.</summary>
public sealed class WebResponse<T>(HttpTransfer? webRequest, T? downloadHandler) : IDisposable where T : DownloadHandler
{
    public enum ResponseStatus
    {
        URLEmpty = 0,
        Informational = 1,
        Success = 2,
        Redirection = 3,
        ClientError = 4,
        ServerError = 5,
        UnknownError = 6,
    }

    /// <summary>Null when there was no address to ask.</summary>
    public T? DownloadHandler { get; } = downloadHandler;

    /// <summary>The status as the server sent it, 0 when none did, null when none was asked.</summary>
    public long? RawStatus => webRequest?.Status;

    public ResponseStatus Status => Classify(RawStatus);

    public void Dispose() => webRequest?.Dispose();

    internal static ResponseStatus Classify(long? status) => status switch
    {
        null => ResponseStatus.URLEmpty,
        >= 100 and <= 102 => ResponseStatus.Informational,
        >= 200 and <= 226 => ResponseStatus.Success,
        >= 300 and <= 308 => ResponseStatus.Redirection,
        >= 400 and <= 499 => ResponseStatus.ClientError,
        >= 500 and <= 599 => ResponseStatus.ServerError,
        _ => ResponseStatus.UnknownError,
    };
}
