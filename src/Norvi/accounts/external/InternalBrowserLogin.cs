using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.accounts;

/// <summary>Shows an outside party's own page, and watches where it leads.</summary>
public abstract class InternalBrowserLogin : IExternalLogin
{
    private const double SecondsBetweenLooks = .25;

    /// <summary>Told the address of the first page.</summary>
    public event Action<string>? OnLoginStart;

    /// <summary>At every look that finds a page of the party.</summary>
    public event Action? OnLoginDomainLoaded;

    public event Action? OnTokenRetrieved;
    public event Action? OnLoginCancelled;

    public abstract string CurrentURL { get; }

    public virtual async Task<LoginResult> LogIn(IUrlRetriever urlRetriever, CancellationToken token)
    {
        var loginUrl = urlRetriever.Url;
        OnLoginStart?.Invoke(loginUrl);
        await GoToLoginUrl(loginUrl, token);
        while (true)
        {
            var (url, goesOn) = (CurrentURL, ContinueLogin(token));
            if (goesOn && IsLoginDomain(url)) OnLoginDomainLoaded?.Invoke();
            // Every link hides the view, which is told a frame after its address has changed. Only one with the tokens is a success.
            var isOver = !goesOn || url.StartsWith(AppleUtilities.DEEPLINK_URL, StringComparison.Ordinal);
            if (RedirectSuccess(url, out var tokens) && (!isOver || !string.IsNullOrEmpty(tokens.Token)))
            {
                OnTokenRetrieved?.Invoke();
                return LoginResult.LoginSuccess(tokens.Token, tokens.Code);
            }
            if (!goesOn)
            {
                OnLoginCancelled?.Invoke();
                return LoginResult.LoginCancelled();
            }
            if (URLConsideredEmpty(url)) await GoToLoginUrl(loginUrl, token);
            var nextLook = Clock.Now + SecondsBetweenLooks;
            await TaskUtility.WaitUntil(() => Clock.Now >= nextLook || !ContinueLogin(token));
        }
    }

    protected virtual bool ContinueLogin(CancellationToken token) => !token.Cancelled;

    protected abstract bool IsLoginDomain(string url);

    protected abstract bool RedirectSuccess(string url, out RedirectTokens tokens);

    /// <summary>Whether the first page is to be shown again.</summary>
    protected abstract bool URLConsideredEmpty(string url);

    /// <summary>Ends when the page is there, or the sign-in is over.</summary>
    protected abstract Task GoToLoginUrl(string loginUrl, CancellationToken token);
}
