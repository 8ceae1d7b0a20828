namespace Norvi.util.web;

/// <summary>A single download that does not wait in the queue of the web client.</summary>
/// <param name="timeoutDuration">Seconds.</param>
public sealed class WebRequest<T>(string? fetchUrl, int timeoutDuration = 60) where T : DownloadHandler
{
    /// <param name="wait">Turns the transfer into a task.</param>
    public Task<WebResponse<T>> Request<U>(Func<IWaitable, Task> wait) where U : T, new() => Request(wait, static () => new U());

    /// <summary>The response, whatever its status. It belongs to the caller, who disposes it.</summary>
    public async Task<WebResponse<T>> Request(Func<IWaitable, Task> wait, Func<T> createHandler)
    {
        if (string.IsNullOrEmpty(fetchUrl)) return new WebResponse<T>(null, null);
        var handler = createHandler();
        var transfer = new HttpTransfer("GET", new Uri(fetchUrl))
        {
            TimeLimit = TimeSpan.FromSeconds(timeoutDuration),
            LengthLimit = handler.LongestContent,
        };
        try
        {
            _ = transfer.Send();
            await wait(transfer);
        }
        catch
        {
            transfer.Dispose();
            throw;
        }
        handler.Data = transfer.Content;
        return new WebResponse<T>(transfer, handler);
    }

    public override string ToString() => $"WebRequest: URL: {fetchUrl}\nTimeout: {timeoutDuration}";
}
