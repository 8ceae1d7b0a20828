namespace Norvi.app.accounts;

/// <summary>The address of Apple's sign-in page.</summary>
/// <param name="responseMode">How the page hands the token on.</param>
public class AppleStandardUrlRetriever(string responseMode) : IUrlRetriever
{
    public string BaseUrl => GetBaseUrl();

    public string Url => GetUrl();

    protected virtual string GetUrl() => $"{SharedUtilities.SiteOf(ServiceSettings.Current.AppleIdSite)}/auth/authorize" + new URLArguments(
    [
        new("client_id", AppleUtilities.SERVICE_ID),
        new("redirect_uri", GetRedirectUrl()),
        new("response_type", AppleUtilities.RESPONSE_TYPE),
        new("response_mode", responseMode),
    ]);

    protected virtual string GetBaseUrl() => SharedUtilities.GetBaseUrl();

    protected virtual string GetRedirectUrl() => AppleUtilities.REDIRECT_URL;
}

/// <summary>Has the page post the token to the services host, which answers with a link to the application.</summary>
public sealed class AppleDeeplinkUrlRetriever() : AppleStandardUrlRetriever(AppleUtilities.RESPONSE_MODE_FORM_POST)
{
    protected override string GetRedirectUrl() => $"{GetBaseUrl()}/Apple";
}
