using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.accounts;

/// <summary>Signing in with Apple, through the web view and a link back.</summary>
public sealed class AppleLogin()
    : LoginHandler<AppleLogin>(new AppleDeeplinkUrlRetriever(), new AppleWebViewLogin(SystemManager.Instance.WebView)), IExternalLoginSource
{
    public string EntityProviderID => AppleUtilities.ENTITY_ID;

    public ITranslatable Title => GUIDictionaryKeys.PhraseKey_Login_With_Apple;

    public Task<LoginResult> LogIn(CancellationToken token)
    {
        Log.Message("Apple Login");
        return AppleUtilities.SERVICE_ID.Length == 0 ? FailWithout(nameof(ServiceSettings.AppleServiceId)) : ExternalLogin.LogIn(UrlRetriever, token);
    }
}
