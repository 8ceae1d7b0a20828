namespace Norvi.util.web;

/// <summary>The legal pages that the settings and the sign-up lead to.</summary>
public static class URLs
{
    public static string TERMS_URL => ServiceSettings.Current.TERMS_URL ?? SupportPage("terms");

    public static string PRIVACY_URL => ServiceSettings.Current.PRIVACY_URL ?? SupportPage("privacy");

    /// <summary>Opens the address in the system's browser.</summary>
    public static void OpenURL(string address) => OpenUrl.Open(address);

    private static string SupportPage(string name) => $"{ServerConfiguration.GetEndpoint(ServiceSettings.Current.SupportHost)}{name}";
}
