namespace Norvi.app.accounts;

/// <summary>Facebook's page in a browser window, which leaves nothing but the token.</summary>
public sealed class FacebookWebGLLogin(int retryInterval) : WebGLLogin(retryInterval)
{
    protected override LoginResult ParseResult(string result) => LoginResult.LoginSuccess(result);
}
