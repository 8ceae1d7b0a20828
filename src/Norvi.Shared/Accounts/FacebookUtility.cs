using System.Net;

namespace Norvi.shared.models;

/// <summary>Builds the address at which a browser build signs in with Facebook.</summary>
public static class FacebookUtility
{
    public const string LoginPath = "/v2.9/dialog/oauth";
    public const string FacebookLoginURL = "https://www.facebook.com" + LoginPath;

    public static string URLEncode(string text) => WebUtility.UrlEncode(text);

    public static string CreateWebRedirectURI(string baseURL) => baseURL + "/Facebook/";

    /// <param name="loginURL">The sign-in page, where the installation has another than the usual one.</param>
    public static string CreateWebLoginURL(string baseURL, string appID, string loginURL = FacebookLoginURL) =>
        $"{loginURL}?client_id={appID}&redirect_uri={URLEncode(CreateWebRedirectURI(baseURL))}";
}
