using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.accounts;

/// <summary>Signs in through a second window, where the application runs in a browser. Only closing that window ends it.</summary>
/// <param name="retryInterval">Milliseconds between two looks at the window.</param>
public abstract class WebGLLogin(int retryInterval) : IExternalLogin
{
    public async Task<LoginResult> LogIn(IUrlRetriever urlRetriever, CancellationToken token)
    {
        var window = LoginPlatform.Current.BrowserWindow;
        var isDone = false;
        string? result = null;
        window.OnHide += TakeResult;
        try
        {
            window.OpenWindow(urlRetriever.Url);
            while (!isDone) await TaskUtility.Delay(retryInterval);
        }
        finally
        {
            window.OnHide -= TakeResult;
            window.CloseWindow();
        }
        return string.IsNullOrEmpty(result) ? LoginResult.LoginFailed() : ParseResult(result);

        void TakeResult(string? data) => (result, isDone) = (data, true);
    }

    /// <param name="result">The text that the window's last page left; never empty.</param>
    protected abstract LoginResult ParseResult(string result);
}
