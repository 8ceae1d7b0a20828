namespace Norvi.app.accounts;

/// <summary>A desktop can't look into the system's browser, so there the way back leads over the services host to a link.</summary>
public sealed class FacebookUrlRetrieverFactory : IFactory<IUrlRetriever>
{
    public IUrlRetriever CreateProduct() => new FacebookStandardUrlRetriever(
        LoginPlatform.IsDesktop ? FacebookUtility.CreateWebRedirectURI(SharedUtilities.GetBaseUrl()) : FacebookUtilities.REDIRECT_URL);
}

/// <summary>The web view on a desktop, Facebook's own way on a phone.</summary>
public sealed class FacebookExternalLoginFactory : IFactory<IExternalLogin>
{
    public IExternalLogin CreateProduct() =>
        LoginPlatform.IsDesktop ? new FacebookOSXLogin(SystemManager.Instance.WebView) : new FacebookStandardLogin();
}
