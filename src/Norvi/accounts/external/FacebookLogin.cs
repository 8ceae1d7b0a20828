using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.accounts;

/// <summary>Signing in with Facebook, in the way that this device has.</summary>
public sealed class FacebookLogin()
    : LoginHandler<FacebookLogin>(
        Factory.GetProduct<FacebookUrlRetrieverFactory, IUrlRetriever>(), Factory.GetProduct<FacebookExternalLoginFactory, IExternalLogin>()),
    IExternalLoginSource
{
    public string EntityProviderID => FacebookUtilities.ENTITY_ID;

    public ITranslatable Title => GUIDictionaryKeys.PhraseKey_Login_With_Facebook;

    private static IFacebookSdk Sdk => LoginPlatform.Current.FacebookSdk;

    /// <summary>Once, at the start.</summary>
    public static void Initialize()
    {
        if (Device.Facts.Platform == DevicePlatform.Windows) LoginPlatform.Current.EmbeddedBrowserUserAgent = FacebookUtilities.CUSTOM_USER_AGENT;
        if (LoginPlatform.IsDesktop) return;
        if (Sdk.IsInitialized)
        {
            Sdk.ActivateApp();
            return;
        }
        Sdk.Init(() =>
        {
            Log.Message(Sdk.IsInitialized ? "Activate Facebook SDK" : "Failed to Initialize the Facebook SDK");
            if (Sdk.IsInitialized) Sdk.ActivateApp();
        });
    }

    /// <summary>Ends the device's session with Facebook, if there is one. The learner's account has a session of its own.</summary>
    public static void LogOut()
    {
        if (Sdk is { IsInitialized: true, IsLoggedIn: true }) Sdk.LogOut();
    }

    public Task<LoginResult> LogIn(CancellationToken token)
    {
        Log.Message("Facebook Login");
        if (ServiceSettings.Current.FacebookAppId.Length == 0) return FailWithout(nameof(ServiceSettings.FacebookAppId));
        if (Sdk.IsInitialized || LoginPlatform.IsDesktop) return ExternalLogin.LogIn(UrlRetriever, token);
        Log.Message("Facebook No Login Attempted");
        return Task.FromResult(LoginResult.LoginFailed());
    }
}
