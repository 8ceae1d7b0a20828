using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.accounts;

/// <summary>The native way of Apple's devices; the web view on those that are too old for it.</summary>
public sealed class AppleStandardLogin : IExternalLogin
{
    public async Task<LoginResult> LogIn(IUrlRetriever urlRetriever, CancellationToken token)
    {
        var (status, user) = await SignInWithApple.Login();
        switch (status)
        {
            case LoginCallbackStatus.Success:
                return LoginResult.LoginSuccess(user.idToken, user.code);
            case LoginCallbackStatus.Error:
                Log.Error(user.error ?? "");
                return LoginResult.LoginFailed();
            default:
                return await new AppleWebViewLogin(SystemManager.Instance.WebView).LogIn(urlRetriever, token);
        }
    }
}
