using System.Net;

namespace Norvi.shared.models;

/// <summary>Builds the address at which a browser build signs in with Facebook.</summary>
public static class FacebookUtility
{
    public const string FacebookLoginURL = "https://www.facebook.com/v2.9/dialog/oauth";

    public static string URLEncode(string text) => WebUtility.UrlEncode(text);

    public static string CreateWebRedirectURI(string baseURL) => baseURL + "/Facebook/";

    public static string CreateWebLoginURL(string baseURL, string appID) =>
        $"{FacebookLoginURL}?client_id={appID}&redirect_uri={URLEncode(CreateWebRedirectURI(baseURL))}";
}
