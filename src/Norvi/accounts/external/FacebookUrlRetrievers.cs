using static Norvi.app.accounts.FacebookUtilities;

namespace Norvi.app.accounts;

/// <summary>The address of Facebook's sign-in page.</summary>
/// <param name="redirectUrl">Where the page leads with the token.</param>
public sealed class FacebookStandardUrlRetriever(string redirectUrl) : IUrlRetriever
{
    public string BaseUrl => Url;

    public string Url => SharedUtilities.SiteOf(ServiceSettings.Current.FacebookMobileSite) + FacebookUtility.LoginPath + new URLArguments(
    [
        new("client_id", ServiceSettings.Current.FacebookAppId),
        new("redirect_uri", redirectUrl),
        new("response_type", RESPONSE_TYPE),
        new("display", "popup"),
        new("scope", string.Join(',', READ_PERMISSIONS)),
    ]);
}

/// <summary>The same for an application that runs in a browser.</summary>
public sealed class FacebookWebGlUrlRetriever : IUrlRetriever
{
    public string BaseUrl => SharedUtilities.GetBaseUrl();

    public string Url
    {
        get
        {
            var loginUrl = SharedUtilities.SiteOf(ServiceSettings.Current.FacebookMainSite) + FacebookUtility.LoginPath;
            var page = FacebookUtility.CreateWebLoginURL(BaseUrl, ServiceSettings.Current.FacebookAppId, loginUrl);
            var url = $"{page}&display=popup&scope={string.Join(',', READ_PERMISSIONS)}";
            Log.Message($"Facebook URL: {url}");
            return url;
        }
    }
}
