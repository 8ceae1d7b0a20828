namespace Norvi.app.accounts;

/// <summary>The base of an outside party: where its sign-in begins, and the way in which this device goes through it.</summary>
public abstract class LoginHandler<T>(IUrlRetriever urlRetriever, IExternalLogin externalLogin) where T : LoginHandler<T>
{
    public IUrlRetriever UrlRetriever { get; } = urlRetriever;
    public IExternalLogin ExternalLogin { get; } = externalLogin;

    /// <summary>The party would not know which application asks.</summary>
    protected static Task<LoginResult> FailWithout(string setting)
    {
        Log.Warning($"{typeof(T).Name}: {ServiceSettings.FileName} has no {setting}.");
        return Task.FromResult(LoginResult.LoginFailed());
    }
}
