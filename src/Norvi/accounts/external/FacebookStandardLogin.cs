using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.accounts;

/// <summary>Facebook's own way to sign in on a phone. It needs no address and can't be cancelled.</summary>
public sealed class FacebookStandardLogin : IExternalLogin
{
    public Task<LoginResult> LogIn(IUrlRetriever urlRetriever, CancellationToken token)
    {
        var sdk = LoginPlatform.Current.FacebookSdk;
        var promise = new TaskCompletionSource<LoginResult>();
        sdk.LogInWithReadPermissions(FacebookUtilities.READ_PERMISSIONS, accessToken =>
            promise.TrySetResult(sdk.IsLoggedIn && accessToken is not null ? LoginResult.LoginSuccess(accessToken) : LoginResult.LoginFailed()));
        return promise.Task;
    }
}
